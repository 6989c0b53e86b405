/*
 * Plays the game by what the screen shows: pins, arrows, badges, prices, labels and buttons. Act
 * takes one step. It first lets Notice find out whether anything has happened, then takes the
 * first deed that fits, from a pointing finger and open windows through loot and missing goods to
 * walking on in GoOn. AskWhere turns a tapped price into an _errand, a place that goes before the
 * pins until it has served or proved useless. The longer nothing changes, the more he tries, and
 * _tries picks what comes next.
 */
#include "tests/shell/newcomer.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/camera.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/loot/currency_loot_ep.h"
#include "presentation/markers/marker_views.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/trajectories/trajectory_ep.h"
#include "ui/crafting/craft_views.h"
#include "ui/currencies/currency_source_detector.h"
#include "ui/currencies/required_currencies_view.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/tutorials/tutorial_window.h"

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float Patience = 1.5f;  // before he tries something else

// Leaves out the height, so that pins, panels and things above the ground compare by where they
// stand.
float FlatDistance(Vector3 a, Vector3 b) {
  return Vector2{a.x - b.x, a.z - b.z}.Magnitude();
}

std::optional<Vector3> Nearest(const std::vector<Vector3>& places, Vector3 here) {
  const auto nearest = std::ranges::min_element(
      places, {}, [here](Vector3 place) { return FlatDistance(place, here); });
  return nearest == places.end() ? std::nullopt : std::optional(*nearest);
}

bool IsOneOf(const std::vector<Vector3>& places, Vector3 place) {
  // Places are worked out anew from the screen or from moving things, so equal ones may differ a
  // little.
  return std::ranges::any_of(places,
                             [place](Vector3 other) { return FlatDistance(other, place) < 0.05f; });
}

bool IsFaded(const engine::Component& element) {
  // Goes up to the root, because a group fades everything below it.
  for (const engine::SceneObject* at = &element.Owner(); at; at = at->Parent()) {
    const auto* group = at->GetComponent<engine::CanvasGroup>();
    if (group && group->Alpha() < 0.2f) return true;
  }
  return false;
}

}  // namespace

// ---- eyes ----

Vector3 Newcomer::GroundAt(Vector2 screen) {
  const engine::Ray ray = engine::Camera::Main()->ScreenRay(screen);
  // As high as where he stands.
  const float depth = Place().y - ray.origin.y;
  // How far along the ray his height is reached: from 10 above him with a direction of -0.8 it is
  // -10 / -0.8 = 12.5. A ray that hardly falls or rises would divide by nearly zero or meet the
  // ground behind the camera, so it stays at its start.
  const float distance = ray.direction.y < -0.01f ? depth / ray.direction.y : 0;
  return ray.At(distance);
}

Vector2 Newcomer::OnScreen(Vector3 place) {
  const Vector3 screen = engine::Camera::Main()->WorldToScreen(place);
  return {screen.x, screen.y};
}

std::vector<Vector3> Newcomer::FindPins() {
  std::vector<Vector3> pins;
  for (const auto* marker : FindAll<presentation::MarkerItemUiView>()) {
    // It ends at its place, or it is an arrow.
    const engine::SceneObject* pin = marker->Owner().Find("Pin");
    if (!pin || !pin->ActiveInHierarchy()) continue;
    if (engine::RectOf(*pin).AnchoredPosition() == Vector2()) continue;
    // A position on the screen, which is why it goes through GroundAt to become a place.
    const Vector3 tip = marker->Transform().Position();
    pins.push_back(GroundAt({tip.x, tip.y}));
  }
  return pins;
}

std::optional<Vector3> Newcomer::FindArrowAtFeet() {
  for (const auto* arrow : FindAll<presentation::TrajectoryEp>()) {
    if (arrow->arrowGo->ActiveInHierarchy()) return arrow->arrowTransform->Forward();
  }
  return std::nullopt;
}

// Takes any visible pin for an arrow without looking at its offset. That holds as long as it is
// asked only when FindPins has found nothing, as GoOn does.
std::optional<Vector3> Newcomer::FindArrowAtBorder() {
  const float yaw = engine::Camera::Main()->Transform().EulerAngles().y;
  for (const auto* marker : FindAll<presentation::MarkerItemUiView>()) {
    const engine::SceneObject* pin = marker->Owner().Find("Pin");
    if (!pin || !pin->ActiveInHierarchy()) continue;
    const Vector3 way = marker->Transform().Rotation() * Vector3{0, -1, 0};
    // The arrow points down when it isn't turned. Up on the screen is ahead of the camera, so x
    // and y become x and z and are turned by its yaw. With no turn at all the result is (0, 0,
    // -1), towards the viewer.
    return engine::Quaternion::Euler(0, yaw, 0) * Vector3{way.x, 0, way.y};
  }
  return std::nullopt;
}

std::vector<const ui::RequiredPriceUiView*> Newcomer::FindBadges() {
  std::vector<const ui::RequiredPriceUiView*> badges;
  for (const auto* badge : FindAll<ui::RequiredPriceUiView>()) {
    if (!badge->IsZero() && CanTap(*badge->pingCurrencyBtn)) badges.push_back(badge);
  }
  return badges;
}

const ui::PriceUiView* Newcomer::FindRedPrice() {
  for (const auto* price : FindAll<ui::UiCurrencySourceDetector>()) {
    if (CanTouch(*price)) return price->priceView.Get();
  }
  return nullptr;
}

// Gives the nearest visible plate within 1 of him, or within 6 when he is lost; nothing if there
// is none.
std::optional<Vector3> Newcomer::FindPlate() {
  // Who is lost goes and tries the next best.
  const float beside = IsLost() ? 6 : 1;
  std::vector<Vector3> plates;
  for (const auto* zone : FindAll<presentation::CurrencyDropPlaceEp>()) {
    const engine::SceneObject* plate = zone->Owner().Find("Ground");
    const bool isSeen = plate && plate->ActiveInHierarchy() &&
                        FlatDistance(zone->Transform().Position(), Place()) < beside;
    if (isSeen) plates.push_back(zone->Transform().Position());
  }
  return Nearest(plates, Place());
}

// Panels and plates elsewhere don't matter to him; the HUD does.
bool Newcomer::IsBeside(const engine::Component& element) {
  const auto* canvas = element.Owner().GetComponentInParent<engine::Canvas>();
  if (!canvas || IsFaded(element)) return false;
  const Vector3 middle = engine::RectOf(element).WorldBounds().center;
  if (canvas->InWorld()) return FlatDistance(middle, Place()) < 2.5f;
  // What lies on the screen and doesn't float over a thing is the HUD, and counts wherever he is.
  if (!element.Owner().GetComponentInParent<presentation::FloatingUiView>()) return true;
  constexpr float Near = 320;
  const Vector2 way = Vector2{middle.x, middle.y} - OnScreen(Place());
  // Scaled with the canvas, so the reach looks the same on every screen: at a scale of 1.5 it is
  // 480 pixels.
  return way.Magnitude() < Near * engine::RectOf(*canvas).WorldScale().x;
}

bool Newcomer::HasChanged(const void* element, std::string shown) {
  // The first sight is only remembered and is no change. A label that reads 3, 3 and 2 in turn
  // gives false, false and true. The text is copied here because it is still needed below.
  const auto [at, isNew] = _seen.try_emplace(element, shown);
  if (isNew || at->second == shown) return false;
  at->second = std::move(shown);
  return true;
}

void Newcomer::Notice() {
  bool isBusy = false;
  for (const auto* label : FindAll<engine::Label>()) {
    const bool isNumber = label->Text().find_first_of("0123456789") != std::string::npos;
    // Words alone don't count, only numbers, which show that something is paid, made or earned.
    // The |= calls HasChanged even if he is busy already, so that each label is remembered as it
    // is now.
    if (isNumber && IsBeside(*label)) isBusy |= HasChanged(label, label->Text());
  }
  for (const auto* bar : FindAll<engine::Image>()) {
    // Whole percents, so that a bar has to move visibly: 0.501 and 0.504 are both 50.
    const int percent = static_cast<int>(std::lround(100 * bar->FillAmount()));
    if (IsBeside(*bar)) isBusy |= HasChanged(bar, engine::ToText(percent));
  }
  if (const auto* strip = FindShown<ui::MissionView>()) {
    const std::string& mission = strip->textCaption->Text();
    // A new mission makes the old errand, pin, questions and refusal worthless, and keeping them
    // would lead him to the wrong place.
    if (strip->textCaption->IsActive() && mission != _mission) {
      _mission = mission;
      _errand.reset();
      _pin.reset();
      _asked.clear();
      _refusedUntil = 0;
      isBusy = true;
    }
  }
  // Set by real changes only, while _quietSince below is also renewed by walking and working. So
  // walking alone keeps him from being lost for no more than 30 seconds.
  if (isBusy) _changedAt = Time();
  // Whoever only walks to and fro, or strikes in vain, is lost as well.
  constexpr float Step = 2, LongestWay = 30;
  const bool isWalking =
      FlatDistance(Place(), _quietPlace) > Step && Time() - _changedAt < LongestWay;
  if (!isBusy && !isWalking && !IsWorking()) return;
  _quietSince = Time();
  _quietPlace = Place();
  _tries = 0;
}

std::string Newcomer::ReadScreen() {
  std::string words;
  for (const auto* label : FindAll<engine::Label>()) {
    const auto* canvas = label->Owner().GetComponentInParent<engine::Canvas>();
    if (label->Text().empty() || !canvas || IsFaded(*label)) continue;
    // Labels on the screen are read wherever he is, those in the world only when he is beside
    // them.
    if (canvas->InWorld() && !IsBeside(*label)) continue;
    words += (words.empty() ? "" : " | ") + label->Text();
  }
  return words;
}

// ---- deeds ----

void Newcomer::Act() {
  _doing.clear();
  Notice();
  // The first that takes the turn ends it. UseWindow does so whenever he can't steer, so
  // everything after it can count on his being free to walk.
  if (FollowFinger() || UseWindow() || PickUp()) return;
  if (Tap({"Unpack", "Take"})) return;
  if (AskForMissing()) return;
  GoOn();
}

bool Newcomer::FollowFinger() {
  const auto* tutorial = FindShown<ui::TutorialView>();
  if (!tutorial || !tutorial->rootFinger->Owner().ActiveInHierarchy()) return false;
  _doing = "tap where the finger points";
  const Vector3 tip = tutorial->rootFinger->Position();
  Tap({tip.x, tip.y});
  Wait(0.4f);
  return true;
}

bool Newcomer::UseWindow() {
  // Not being able to steer is the sign that a window is open.
  if (CanSteer()) return false;
  _doing = "look at a window";
  if (Tap({"OK", "Take", "Claim", "Hurry"})) return true;
  if (FindShown<ui::CraftUiView>()) return Craft();
  if (FindShown<ui::DecorUiView>()) return Choose();
  // Comes after the workbench and the furniture, which would otherwise be closed before he has
  // used them. If there is nothing to tap, he waits, so that time goes on.
  if (!Tap({"Close", "Background"})) Wait(0.25f);
  return true;
}

// What is wanted has an orange rim.
bool Newcomer::Craft() {
  _doing = "at the workbench";
  bool isMaking = false;
  for (const auto& item : *FindShown<ui::CraftUiView>()->craftItemViewCollection) {
    if (!item->IsActive()) continue;
    if (item->IsRequired() && CanTap(*item->buttonCraft)) {
      Tap(*item->buttonCraft);
      return true;
    }
    // An item without its button is taken as being made, and he stays for it.
    isMaking |= !item->buttonCraft->IsActive();
  }
  if (isMaking) {
    Wait(0.5f);
    return true;
  }
  LeaveWindow();
  return true;
}

bool Newcomer::Choose() {
  _doing = "choose furniture";
  if (Tap({"Order", "Buy now"})) return true;
  LeaveWindow();
  return true;
}

void Newcomer::LeaveWindow() {
  // A price he can't pay is worth asking about before he goes. Only if that shows no place does he
  // close the window, and he then leaves offers alone for 10 seconds, or TapOffer would open the
  // same panel again at once.
  const ui::PriceUiView* missing = FindRedPrice();
  if (missing && AskWhere(*missing)) return;
  _refusedUntil = Time() + 10;
  if (!Tap({"Close", "Background"})) Wait(0.25f);
}

bool Newcomer::PickUp() {
  constexpr float Near = 5, Height = 0.6f;
  std::vector<Vector3> lying, near;
  for (const auto* loot : FindAll<presentation::CurrencyLootEp>()) {
    const Vector3 place = loot->Transform().Position();
    // What is higher is still in the air, and what is farther away doesn't tempt him.
    if (place.y > Height || FlatDistance(place, Place()) > Near) continue;
    lying.push_back(place);
    // What moves flies to somebody.
    if (IsOneOf(_lying, place) && !IsOneOf(_leftLying, place)) near.push_back(place);
  }
  // Kept before the return below, since the next call compares with it even if he picks up nothing
  // now.
  _lying = std::move(lying);
  const std::optional<Vector3> nearest = Nearest(near, Place());
  if (!nearest || IsWorking()) return false;
  _doing = "pick up what lies there";
  for (int second = 0; second < 4 && !WalkTo(*nearest, 0.8f); ++second) Notice();
  Wait(0.3f);
  // Noted even if it still lies there, or he would come back for it again and again.
  _leftLying.push_back(*nearest);
  return true;
}

bool Newcomer::AskForMissing() {
  if (!asks) return false;
  const auto badges = FindBadges();
  const auto isMissing = [&badges](foundation::GlobalId goods) {
    return std::ranges::any_of(badges,
                               [goods](const auto* badge) { return badge->CurrencyId() == goods; });
  };
  const bool hasGoods = _errand && _errand->goods != foundation::GlobalId::Empty;
  // The badge is gone, so he has enough of these goods and needs to go there no longer. Any other
  // errand is finished before he asks for the next.
  if (hasGoods && !isMissing(_errand->goods)) _errand.reset();
  if (_errand) return false;
  for (const ui::RequiredPriceUiView* badge : badges) {
    // Once he knows, but for when that didn't help.
    const bool isKnown = std::ranges::count(_asked, badge->CurrencyId());
    if (isKnown && LostSeconds() < Patience) continue;
    // Noted before he asks, so goods for which no place is shown also have to wait until he is
    // stuck again.
    _asked.push_back(badge->CurrencyId());
    if (!AskWhere(*badge)) continue;
    // AskWhere has just set the errand, so it is there. It doesn't know the goods, which are added
    // here.
    _errand->goods = badge->CurrencyId();
    return true;
  }
  return false;
}

bool Newcomer::AskWhere(const ui::PriceUiView& price) {
  _doing = "tap what is missing: " + price.priceAmountTxt->Text();
  // Taken before the tap, to tell the pin that answers from those that were there already.
  const std::vector<Vector3> before = FindPins();
  const Vector3 middle = engine::RectOf(price).WorldBounds().center;
  const float began = Time();
  Tap({middle.x, middle.y});

  // The camera goes there and comes back.
  constexpr float LongestLook = 6, Still = 0.4f;
  std::optional<Vector3> shown;
  float nearest = std::numeric_limits<float>::max(), movedAt = Time();
  Vector3 from = engine::Camera::Main()->Transform().Position();
  const Vector3 home = from;
  while (Time() - began < LongestLook) {
    Wait(0.1f);
    const Vector3 eye = engine::Camera::Main()->Transform().Position();
    // The distance from home matters as well: without it, a camera resting at the far end would
    // pass for one that has come back.
    if (Distance(eye, from) > 0.02f || Distance(eye, home) > 1) movedAt = Time();
    from = eye;
    const Vector2 screen = engine::Application::Current().ScreenSize();
    for (const Vector3 pin : FindPins()) {
      const bool isOld = IsOneOf(before, pin);
      // The pin that comes closest to the middle of the screen at any moment is the one he is
      // shown. An old pin counts as a whole screen height farther: at a height of 1000, one at 100
      // loses to a new one at 900.
      const float distance = (OnScreen(pin) - screen / 2).Magnitude() + (isOld ? screen.y : 0);
      if (distance >= nearest) continue;
      nearest = distance;
      shown = pin;
    }
    // Ends when the camera is back and still, but not within the first second, as it may not have
    // set off yet.
    if (Time() - movedAt > Still && Time() - began > 1) break;
  }
  // Looking is not being lost.
  _quietSince += Time() - began;
  _changedAt += Time() - began;
  if (!shown) return false;
  // Replaces the whole errand, so the time stood at the last one isn't carried over.
  _errand = {*shown};
  return true;
}

void Newcomer::GoOn() {
  std::optional<Vector3> goal = _errand ? _errand->place : Nearest(FindPins(), Place());
  // The straight way has led to nothing, so he tries to reach the goal from another side.
  if (goal && IsLost() && FlatDistance(*goal, Place()) > 1) return GoAround(*goal);
  // Beside the pin he needs no arrow any more. It goes when he has come to a panel.
  constexpr float Beside = 1.5f, Served = 2.5f;
  // Kept for when the pin vanishes as he gets to a panel: the branch below then taps what is
  // offered or keeps him at that spot.
  if (goal && !_errand) _pin = goal;
  const std::optional<Vector3> border = goal ? std::nullopt : FindArrowAtBorder();
  if (!goal && !border && _pin && FlatDistance(*_pin, Place()) < Served) {
    if (TapOffer()) return;
    goal = _pin;
  }
  std::optional<Vector3> way;
  // An arrow goes before the straight way to a pin, but an errand goes before both, since the
  // arrow doesn't lead there.
  if (!_errand && !(goal && FlatDistance(*goal, Place()) < Beside)) way = FindArrowAtFeet();
  if (!goal && !way) way = border;
  if (way) {
    _doing = "follow the arrow";
    const Vector3 from = Place();
    Steer(*way);
    Wait(0.15f);
    // Less than this in 0.15 seconds means that something blocks him.
    if (FlatDistance(from, Place()) > 0.02f) return;
    // Round a chair.
    const float side = ++_tries % 4 < 2 ? 90 : -90;
    Steer(engine::Quaternion::Euler(0, side, 0) * *way);
    return Wait(0.4f);
  }
  if (!goal) {
    _doing = "stand where no sign leads on";
    StopSteering();
    return TryAt(Place());
  }
  _doing = _errand ? "go where the missing goods are" : "go to the pin";
  // Missing goods need him at the exact spot. A pin may stand in something solid, and Approach is
  // content to stop in front of it.
  if (!(_errand ? WalkTo(*goal, 0.25f) : Approach(*goal))) return;
  _doing += ", and stand there";
  const float arrived = Time();
  Wait(0.4f);
  Notice();
  // Something has happened since he came, so the errand has served its purpose.
  if (LostSeconds() == 0) {
    _errand.reset();
    return;
  }
  // Whoever sees the tool in his hand lets it fall.
  if (!IsStriking() && LostSeconds() > 0.5f) TryAt(*goal);
  // Tested again because Notice or TryAt may have dropped or replaced the errand. The time stood
  // adds up over several steps, and after too much of it he gives the place up.
  if (_errand && (_errand->stood += Time() - arrived) > 2 * Lost) _errand.reset();
}

// Walks for about a second at most, seven steps of 0.15, and then returns false so that Act can
// look around before he goes on. True means that he stands there, or as near as the thing itself
// lets him.
bool Newcomer::Approach(Vector3 place) {
  constexpr float There = 0.25f, Beside = 1.3f, Step = 0.15f;
  for (float seconds = 0; seconds < 1; seconds += Step) {
    const Vector3 from = Place();
    const float distance = FlatDistance(from, place);
    if (distance > There) {
      Steer(place - from);
      Wait(Step);
      if (FlatDistance(from, Place()) > 0.02f) continue;
      // Something is in the way, and it isn't what he came for.
      if (distance > Beside) return WalkTo(place, There);
    }
    StopSteering();
    return true;
  }
  return false;
}

void Newcomer::GoAround(Vector3 place) {
  _doing = "look for another way to the pin";
  // Eight tries go round all eight directions without trying neighbours in turn: 135, 270, 45,
  // 180, 315, 90, 225 and 0.
  const float yaw = 135.0f * static_cast<float>(++_tries);
  const Vector3 beside = place + engine::Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, 1.3f};
  // Notice runs between the stretches, so what happens on a long way isn't missed.
  for (int second = 0; second < 12 && !WalkTo(beside, 0.25f); ++second) Notice();
  Wait(0.4f);
}

bool Newcomer::TapOffer() {
  // The time is tested first, so nothing is tapped while he still refuses.
  return Time() > _refusedUntil && Tap({"Craft", "Choose", "Upgrade", "Trade"});
}

void Newcomer::TryAt(Vector3 place) {
  if (TapOffer()) return;
  // At first he only pushes against the place for a moment and waits for an effect. The other
  // attempts begin after 1.5 seconds without any.
  if (LostSeconds() < Patience) {
    // What is in the way has to go.
    Steer(place - Place());
    Wait(0.1f);
    StopSteering();
    return Wait(0.4f);
  }
  if (const auto* missing = IsLost() && _tries % 3 == 0 ? FindRedPrice() : nullptr) {
    // Counted before he asks: if that shows nothing, the remainder is 1 and the plate below still
    // gets its turn.
    ++_tries;
    if (AskWhere(*missing)) return;
  }
  // Plates get two tries of three. The third goes to looking around, which counts on as well, so
  // he doesn't stay with one attempt.
  if (const std::optional<Vector3> plate = FindPlate(); plate && _tries % 3 < 2) {
    ++_tries;
    _doing += ", step on the plate";
    WalkTo(*plate, 0.25f);
    return Wait(0.7f);
  }
  _doing += ", look around";
  // A short step in a new direction each time, enough to get him off a spot where nothing happens.
  const float yaw = 135.0f * static_cast<float>(++_tries);
  Steer(engine::Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, 1});
  Wait(0.25f);
  StopSteering();
  Wait(0.4f);
}
