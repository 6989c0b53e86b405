/*
 * Plays the game through touch events alone, while what he knows is read straight from entities,
 * scenes and screen elements. Game time moves in fixed frames, so a touch does nothing until a
 * Wait lets the app take it from the finger's queue. Tapping and walking share one finger: a tap
 * first ends the steering, and the next step puts the finger down on the joystick again. Walking
 * plans a path, turns its next corner into a push on the joystick and repeats this frame by frame.
 */
#include "tests/shell/person.h"

#include <algorithm>
#include <cstdlib>

#include "economy/currency_service.h"
#include "engine/camera.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/joystick.h"
#include "engine/ui/rect_transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "tests/shell/start_game.h"
#include "ui/widgets/ui_smart_button.h"

using ecs::GameEntity;
using engine::Vector2;
using engine::Vector3;
using foundation::GlobalId;

namespace {

constexpr float Frame = 0.05f;

float FlatDistance(Vector3 a, Vector3 b) {
  return Vector2{a.x - b.x, a.z - b.z}.Magnitude();
}

}  // namespace

// Text that is no number gives seed 0, and no SEED at all gives 1.
unsigned FirstSeed() {
  const char* text = std::getenv("SEED");
  return text ? static_cast<unsigned>(std::strtoul(text, nullptr, 10)) : 1;
}

// ---- finger ----

Finger::Finger() : _events(std::make_shared<std::vector<engine::InputEvent>>()) {
  // The source shares the queue, so it stays valid even if the engine asks after the finger is
  // gone. Clearing it hands over each event once.
  engine::Input::Source([mine = _events](std::vector<engine::InputEvent>& events) {
    events.insert(events.end(), mine->begin(), mine->end());
    mine->clear();
  });
}

void Finger::Touch(Vector2 place) {
  _place = place;
  // A finger that is already down can only move. Whoever wants a new touch has to lift it first.
  Tell(_isDown ? engine::InputEvent::Type::TouchMove : engine::InputEvent::Type::TouchDown);
  _isDown = true;
}

void Finger::Lift() {
  if (_isDown) Tell(engine::InputEvent::Type::TouchUp);
  _isDown = false;
}

void Finger::Tell(engine::InputEvent::Type type) {
  engine::InputEvent event;
  event.type = type;
  event.position = _place;
  event.id = 1;
  _events->push_back(event);
}

// ---- eyes ----

Person::Person(const std::filesystem::path& dataFolder, Vector2 screen)
    : _app({.dataFolder = dataFolder}) {
  _app.ScreenSize(screen);
  StartGameIn("Yard");
  // Gives up after 600 frames, which are 30 seconds. They are stepped directly and don't count in
  // Time().
  for (int i = 0; i < 600 && !(log.Has("game_start") && !engine::FindScene("Splash")); ++i) {
    _app.Step(Frame);
  }
  Wait(1);
}

void Person::Wait(float seconds) {
  // Repeated subtraction of 0.05 leaves a rounding crumb. Without the tolerance it could add a
  // 21st frame to a second.
  for (; seconds > 0.001f; seconds -= Frame) {
    _app.Step(Frame);
    _time += Frame;
  }
}

GameEntity& Person::Self() {
  return *Contexts().Game().PlayerEntity();
}
Vector3 Person::Place() {
  return Self().Transform()->Value->Position();
}
int64_t Person::Held(GlobalId goods) {
  return Get<economy::ICurrencyService>().PlayerGet(goods);
}
int64_t Person::HeldBy(const GameEntity& building, GlobalId goods) {
  return Get<economy::ICurrencyService>().Get(building.Uid()->Value, goods);
}

bool Person::CanTap(const engine::Button& button) {
  return button.IsActive() && button.IsInteractable() && CanTouch(button);
}

// Judges by the middle alone. What lies on top there may be the element itself or something inside
// it, such as a label, hence the climb through the parents. Where nothing is hit, the answer is
// no.
bool Person::CanTouch(const engine::Component& element) {
  const Vector3 middle = engine::RectOf(element).WorldBounds().center;
  const engine::RectTransform* top = engine::ElementAt({middle.x, middle.y});
  for (const engine::SceneObject* at = top ? &top->Owner() : nullptr; at; at = at->Parent()) {
    if (at == &element.Owner()) return true;
  }
  return false;
}

std::vector<engine::Button*> Person::FindButtons(std::string_view caption) {
  std::vector<engine::Button*> found;
  for (engine::Button* button : FindAll<engine::Button>()) {
    // The caption is the name of the button's object, not the text on it.
    const bool isMeant = caption.empty() || button->Owner().Name() == caption;
    if (isMeant && CanTap(*button) && !button->Owner().GetComponent<ui::UiRewardedSmartButton>()) {
      found.push_back(button);
    }
  }
  return found;
}

engine::Button* Person::FindButton(std::string_view caption) {
  const std::vector<engine::Button*> found = FindButtons(caption);
  return found.empty() ? nullptr : found.front();
}

bool Person::IsStriking() {
  return std::ranges::any_of(GetEntitiesWithOwner(Contexts().Weapon(), Self().Uid()->Value),
                             [](const ecs::WeaponEntity& tool) { return tool.IsAttacking(); });
}

float Person::IdleSeconds() {
  constexpr float Step = 1;  // less is standing about
  // The place is renewed only when he counts as busy, so short steps add up: 0.4 per call passes
  // the limit at the third, with 1.2. Time is taken at the call, so it has to be asked regularly.
  if (IsStriking() || FlatDistance(Place(), _busyPlace) > Step) {
    _busyAt = _time;
    _busyPlace = Place();
  }
  return _time - _busyAt;
}

// ---- hand ----

void Person::Tap(Vector2 place) {
  // The lift needs a frame of its own, and without it the touch below would be a move of the
  // steering finger.
  if (_finger.IsDown()) {
    _finger.Lift();
    Wait(Frame);
  }
  _finger.Touch(place);
  Wait(2 * Frame);
  _finger.Lift();
  Wait(2 * Frame);
}

void Person::Tap(const engine::Button& button) {
  const Vector3 middle = engine::RectOf(button).WorldBounds().center;
  Tap({middle.x, middle.y});
  // Windows come and go.
  Wait(0.4f);
}

bool Person::Tap(std::initializer_list<std::string_view> captions) {
  // The order of the captions is their priority.
  for (const std::string_view caption : captions) {
    if (const engine::Button* button = FindButton(caption)) {
      Tap(*button);
      return true;
    }
  }
  return false;
}

std::optional<Vector2> Person::FindRest() {
  const Vector2 screen = _app.ScreenSize();
  // Tries seven places, as fractions of the screen, for one where the joystick is on top. It also
  // sets the reach for Steer, in screen units and a tenth short of the joystick's radius.
  for (const Vector2 part : {Vector2{0.5f, 0.25f},
                             {0.3f, 0.2f},
                             {0.7f, 0.2f},
                             {0.5f, 0.4f},
                             {0.25f, 0.4f},
                             {0.75f, 0.4f},
                             {0.5f, 0.6f}}) {
    const Vector2 place{part.x * screen.x, part.y * screen.y};
    const engine::RectTransform* top = engine::ElementAt(place);
    const auto* stick = top ? top->Owner().GetComponentInParent<engine::Joystick>() : nullptr;
    if (!stick) continue;
    _reach = 0.9f * stick->Radius() * engine::RectOf(*stick).WorldScale().x;
    return place;
  }
  return std::nullopt;
}

void Person::Steer(Vector3 way) {
  if (!_finger.IsDown()) {
    const std::optional<Vector2> rest = FindRest();
    if (!rest) return;
    _rest = *rest;
    _finger.Touch(_rest);
    Wait(Frame);
  }
  const float yaw = engine::Camera::Main()->Transform().EulerAngles().y;
  // Turns the way from the world into the camera's view: a way straight ahead of the camera
  // becomes a push along the screen's y.
  const Vector3 seen = engine::Quaternion::Euler(0, -yaw, 0) * Vector3{way.x, 0, way.z};
  // A way of 0.1 gets the least push, 0.3 of the reach, one of 0.4 gets 0.8 and from 0.5 on it is
  // full. Zero moves nothing, which also avoids dividing by it.
  const float length = seen.Magnitude();
  // The last steps are small ones.
  const float push = _reach * std::clamp(length / 0.5f, 0.3f, 1.0f);
  if (length > 0) _finger.Touch(_rest + Vector2{seen.x, seen.z} * (push / length));
}

// Plans anew in each frame. When the second is over it returns false with the finger still down,
// so that the next call walks on smoothly. Whoever doesn't go on must call StopSteering.
bool Person::WalkTo(Vector3 place, float near) {
  constexpr float Pace = 0.12f;
  const uint32_t ground = engine::NavMesh::MaskOf(0);
  for (float seconds = 0; seconds < 1; seconds += Frame) {
    const Vector3 here = Place();
    Vector3 next = place;
    engine::NavMeshPath path;
    // Moves the goal to walkable ground within 2.5 of it. If there is none, he heads straight for
    // the place.
    if (engine::NavMesh::SamplePosition(place, 2.5f, ground, next) &&
        engine::NavMesh::CalculatePath(here, next, ground, path)) {
      const auto& corners = path.Corners();
      // Corners closer than Pace, such as the one he stands on, are passed over. If that holds for
      // the whole path, the last one remains and counts as arrival below.
      next = corners.back();
      for (const Vector3 corner : corners) {
        if (FlatDistance(corner, here) < Pace) continue;
        next = corner;
        break;
      }
    }
    // The second condition ends the walk where the ground does: for a place behind a fence he
    // stops at the nearest point and still gets true.
    if (FlatDistance(here, place) <= near || FlatDistance(here, next) < Pace) {
      _finger.Lift();
      Wait(Frame);
      return true;
    }
    Steer(next - here);
    Wait(Frame);
  }
  return false;
}
