/*
 * Chooses one deed at a time from the state of the game, as a player would who looks at the
 * screen. Act deals with open windows first, then loot, then the price of something seen in the
 * shop, and last the mission; the first that applies ends the turn. Walking, steering and tapping
 * come from Person, and the next step service tells where goods are to be had. Longer plans live
 * in _shopping, _crafting and _attempts between turns, so the methods may return early and count
 * on being called again.
 */
#include "tests/shell/story_player.h"

#include <algorithm>

#include "config/blueprint_base.h"
#include "config/construction_type.h"
#include "config/decor_slot_base.h"
#include "config/design_text.h"
#include "config/factories_base.h"
#include "economy/sources/next_step_service.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/slider.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "ui/crafting/craft_views.h"
#include "ui/decor/decor_ui_view.h"

using ecs::GameEntity;
using engine::Vector3;
using foundation::GlobalId;

namespace {

Vector3 PlaceOf(const GameEntity& thing) {
  return thing.Transform()->Value->Position();
}

bool IsMoney(GlobalId goods) {
  return goods == config::IdNamed("money");
}

}  // namespace

ecs::MissionEntity* StoryPlayer::Mission() {
  return Contexts().Mission().CurrentEntity();
}

template <class TMatch>
GameEntity* StoryPlayer::FindOwned(const GameEntity& owner, TMatch match) {
  // Gives the first match, in whatever order the owner's entities come.
  for (GameEntity& owned : GetEntitiesWithOwner(Contexts().Game(), owner.Uid()->Value)) {
    if (match(owned)) return &owned;
  }
  return nullptr;
}

// Where its price is paid. Null when it has none, or not yet.
GameEntity* StoryPlayer::FindPayZone(const GameEntity& thing) {
  if (!thing.HasPrice()) return nullptr;
  return FindOwned(thing, [](const GameEntity& owned) {
    return owned.IsCurrencyDropPlacePresent() && owned.IsCurrencyDropActive();
  });
}

void StoryPlayer::Act() {
  // Emptied on each turn because several methods append to it, so a nested deed reads as one line,
  // such as what is fetched and then where he stands for it.
  _doing.clear();
  if (Tap({"OK", "Take", "Unpack", "Claim"})) return;
  if (auto* bench = FindShown<ui::CraftUiView>()) return Order(*bench);
  if (auto* shop = FindShown<ui::DecorUiView>()) return Order(*shop);
  // Some window that has nothing to offer.
  if (!CanSteer() && Tap({"Close", "Background"})) return;
  if (!isCareless && PickUp()) return;
  ecs::MissionEntity* mission = Mission();
  if (!mission || mission->IsComplete() || !mission->IsInitialized()) {
    _shopping.clear();
    return Wait(0.25f);
  }
  // Comes before the mission, so he gathers the whole price before he is led back to the shop.
  // Once he holds it all this returns false, and the mission takes him there.
  if (FetchMissing(_shopping)) return;
  FollowMission(*mission);
}

bool StoryPlayer::PickUp() {
  constexpr float Near = 7;
  if (IsStriking()) return false;
  const GameEntity* nearest = nullptr;
  for (const GameEntity& loot :
       Contexts().Game().GetGroup(ecs::GameMatcher::CurrencyLoot()).GetEntities()) {
    if (!loot.HasTransform() || loot.IsIgnoreInteracting() ||
        std::ranges::count(_leftLying, loot.Uid()->Value)) {
      continue;
    }
    const auto distance = [&](const GameEntity& pile) { return Distance(PlaceOf(pile), Place()); };
    // The first pile has to be nearer than Near, each later one nearer than the best so far.
    if (distance(loot) < (nearest ? distance(*nearest) : Near)) nearest = &loot;
  }
  if (!nearest) return false;
  // Kept by value, since the entity may be gone once he has walked there. It is looked up again by
  // this id afterwards.
  const core::Uid uid = nearest->Uid()->Value;
  _doing = "pick up";
  // Not to and fro between this and other work.
  const Vector3 place = PlaceOf(*nearest);
  for (int second = 0; second < 5 && !WalkTo(place, 1); ++second) continue;
  Wait(0.2f);
  const GameEntity* left = GetEntityWithUid(Contexts().Game(), uid);
  // What still lies there after the walk is remembered and passed over from now on, or he would
  // turn back to it on every turn.
  if (left && !left->IsIgnoreInteracting()) _leftLying.push_back(uid);
  return true;
}

void StoryPlayer::FollowMission(ecs::MissionEntity& mission) {
  ecs::GameContext& game = Contexts().Game();
  // A payment goes first: he fetches what the payee doesn't hold yet, then stands where it is
  // paid. Without a payee or an active zone he goes on to the mission's target.
  if (const auto required = mission.RequiredCurrencies()) {
    const GameEntity* payee = GetEntityWithUid(game, required->TargetWalletUid);
    if (FetchMissing(required->Currencies, payee)) return;
    if (const GameEntity* zone = payee ? FindPayZone(*payee) : nullptr) return StandOn(*zone);
  }
  GameEntity* target =
      mission.HasTargetUid() ? GetEntityWithUid(game, mission.TargetUid()->Value) : nullptr;
  if (!target || !target->HasTransform()) {
    _doing = "look around";
    // With no target to act on he walks to where the mission points, and waits when he is there or
    // when it points nowhere.
    if (!mission.HasTargetTransform() || !mission.TargetTransform()->Value ||
        WalkTo(mission.TargetTransform()->Value->Position(), 0.5f)) {
      Wait(0.5f);
    }
    return;
  }
  if (target->IsStockPresent()) {
    GameEntity& building = *GetEntityWithUid(game, target->Owner()->Uid);
    const auto* factory = Get<config::IFactoriesBase>().TryGet(building.PrimaryGlobalId()->Value);
    // Serving a stock counts as earning only if its building turns goods into money.
    _isEarning = factory && IsMoney(factory->outCurrencyAmount.id);
    StandOn(Get<economy::INextStepService>().GetNextStepAt(Self(), building,
                                                           mission.Mission()->Value->Wanted()));
    return;
  }
  if (target->IsOutsideGarbagePresent() || target->HasConstructionType()) return WorkOn(*target);
  Use(*target);
}

void StoryPlayer::WorkOn(const GameEntity& thing) {
  _isEarning = false;
  _doing += " work on " + thing.Transform()->Value->Owner().ScenePath();
  // It may be gone before this ends.
  const Vector3 place = PlaceOf(thing);
  Vector3 stand = place;
  const bool isWall = thing.HasConstructionType() &&
                      thing.ConstructionType()->Value == config::EConstructionType::Wall;
  // A wall is struck from the side its forward axis points away from, 0.7 off its middle.
  if (isWall) stand = place - thing.Transform()->Value->Forward() * 0.7f;
  // After a miss he tries another place around the first: attempt 1 is at 135 degrees and 1.4
  // away, attempt 2 at 270 and 0.8, attempt 3 at 405, which is 45, and 1.4 again. Eight attempts
  // go through all eight directions.
  if (_attempts > 0) {
    // Near walls one holds other tools than in the middle of a room.
    const float yaw = 135.0f * static_cast<float>(_attempts);
    const Vector3 beside =
        stand + engine::Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, _attempts % 2 ? 1.4f : 0.8f};
    // In a room, not on the other side of its walls.
    const uint32_t ground = engine::NavMesh::MaskOf(0);
    const bool isInside = thing.HasConstructionType();
    // A hit of the ray means that something lies between the two places, so he keeps to the first
    // one.
    if (!isInside || !engine::NavMesh::Raycast(stand, beside, ground)) stand = beside;
  }
  if (!WalkTo(stand, isWall || _attempts > 0 ? 0.3f : 1.1f)) return;
  if (!IsStriking()) {
    // Two frames of steering turn him towards the work with hardly a step.
    Steer(place - Place());
    Wait(2 * 0.05f);
    StopSteering();
  }
  Wait(0.6f);
  // A hit starts the count again, and a miss moves him on next time. A walk that didn't arrive
  // returned above and leaves it as it was.
  _attempts = IsStriking() ? 0 : _attempts + 1;
}

void StoryPlayer::StandOn(const GameEntity& zone) {
  _doing += " stand at " + zone.Transform()->Value->Owner().ScenePath();
  if (WalkTo(PlaceOf(zone), 0.25f)) Wait(0.5f);
}

void StoryPlayer::Use(const GameEntity& building) {
  _doing += " use " + building.Transform()->Value->Owner().Name();
  // Between two places for furniture he would choose for the wrong one.
  if (!WalkTo(PlaceOf(building), building.IsDecorSlotPresent() ? 0.3f : 0.9f)) return;
  _isEarning = false;
  Wait(0.3f);
  if (const auto* slider = FindShown<engine::Slider>(); slider && FindButton("Trade")) {
    // As much as possible.
    const engine::Bounds bar = engine::RectOf(*slider).WorldBounds();
    // A tap near the right end of the bar: with its centre at 100 and a half width of 50 it lands
    // at 148.5, just inside.
    Person::Tap({bar.center.x + bar.extents.x * 0.97f, bar.center.y});
  }
  Tap({"Upgrade", "Choose", "Craft", "Trade"});
}

// Looks after one kind of goods at a time, the first that is short. With a price of 10, 4 of them
// paid and 5 in hand, 6 are missing, and Fetch is told to bring him to 6. True means that the turn
// is used up.
bool StoryPlayer::FetchMissing(std::span<const Goods> price, const GameEntity* payee) {
  for (const Goods& goods : price) {
    const int64_t paid = payee ? HeldBy(*payee, goods.id) : 0;
    const int64_t missing = goods.value - paid;
    if (Held(goods.id) >= missing) continue;
    // Set before Fetch because WorkOn and Use clear it again. It stays only when fetching money
    // ends in standing somewhere.
    _isEarning = IsMoney(goods.id);
    Fetch({goods.id, missing});
    return true;
  }
  return false;
}

void StoryPlayer::Fetch(const Goods& goods) {
  _doing +=
      engine::Format(" {0} of {1} {2}:", Held(goods.id), goods.value, config::NameOfId(goods.id));
  // Remembered for a later turn: Use only opens the bench, and Order then has to know what to make
  // there.
  _crafting = goods;
  GameEntity* step =
      Get<economy::INextStepService>().GetNextStep(Self(), goods.id, goods.value - Held(goods.id));
  if (!step) {
    _doing += " nobody has any";
    return Wait(0.5f);
  }
  if (step->IsOutsideGarbagePresent()) return WorkOn(*step);
  if (step->IsStationPresent() || step->IsConverterPresent()) return Use(*step);
  StandOn(*step);
}

void StoryPlayer::Order(ui::CraftUiView& bench) {
  _doing = "at the work bench";
  bool isWaiting = false;
  for (const auto& item : *bench.craftItemViewCollection) {
    if (!item->IsActive()) continue;
    const GlobalId made = item->priceUiViewResult->CurrencyId();
    // Besides what the bench itself marks as required, he makes what he came for until he holds
    // enough. A wasteful player makes anything.
    const bool isWanted =
        isWasteful || item->IsRequired() || (made == _crafting.id && Held(made) < _crafting.value);
    if (isWanted && CanTap(*item->buttonCraft)) return Tap(*item->buttonCraft);
    // An inactive button means that the item can't be ordered at the moment, so he stays and waits
    // instead of closing the bench.
    isWaiting |= !item->buttonCraft->IsActive();
  }
  if (isWaiting || !Tap({"Close"})) Wait(0.5f);
}

void StoryPlayer::Order(ui::DecorUiView& shop) {
  _doing = "choose furniture";
  const ecs::MissionEntity* mission = Mission();
  const GameEntity* slot = mission && mission->HasTargetUid()
                               ? GetEntityWithUid(Contexts().Game(), mission->TargetUid()->Value)
                               : nullptr;
  // The shop may be open without the mission asking for furniture, and then he just leaves it.
  if (!slot || !slot->IsDecorSlotPresent()) return Tap(*shop.buttonBackgroundClose);
  // Once it is bought the noted price is dropped, or he would go on gathering for it.
  if (Tap({"Order", "Buy now"})) return _shopping.clear();
  // The first one is chosen already.
  const auto& places = Get<config::IDecorSlotBase>();
  const auto& furniture = Get<config::IBlueprintBase>();
  // He couldn't pay, so he notes the price of the first blueprint of the slot's type and closes
  // the shop. The next turns fetch it through _shopping.
  const auto type = places.Get(slot->PrimaryGlobalId()->Value).blueprintType;
  const auto& price = furniture.Get(furniture.GetByBlueprintType(type)[0]).costAmounts;
  _shopping.assign(price.begin(), price.end());
  Tap(*shop.buttonBackgroundClose);
}
