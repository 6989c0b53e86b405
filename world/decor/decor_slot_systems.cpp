/*
 * Takes furniture from order to placement, with the state held on the slot's entity. A BlueprintId
 * names the order, Countdown holds the time left, Progress mirrors it as a share from 0 to 1, and
 * Complete says that the parcel was unpacked. Initialization rebuilds the countdown from the saved
 * progress; after that, commands shorten the wait or unpack, and reactive systems follow the
 * changes. Orders are looked up afresh in the tables at each step, so the steps have to cope with
 * a blueprint that is no longer there.
 */
#include "world/decor/decor_slot_systems.h"

#include <algorithm>

#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "engine/log.h"
#include "engine/timers.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "world/decor/decor_slot_view.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"
#include "world/player/step_aside.h"

namespace world {

using config::BlueprintVo;
using ecs::GameEntity;
using services::ECraftAction;

namespace {

constexpr double AdvertisementDelay = 2;
constexpr float HalfWidth = 0.9f;  // of what stands there

// Null without an order, or when the tables have lost what was ordered.
const BlueprintVo* OrderOf(const GameEntity& slot, const config::IBlueprintBase& blueprintBase) {
  // Callers must test the result, since a slot can carry an id that the tables don't know.
  return slot.HasBlueprintId() ? blueprintBase.TryGet(slot.BlueprintId()->Value) : nullptr;
}

// Commands bring a bare id, which might belong to no entity or to one of another kind; both give
// null.
GameEntity* FindSlot(ecs::GameContext& game, foundation::GlobalId id) {
  GameEntity* slot = GetEntityWithPrimaryGlobalId(game, id);
  return slot && slot->IsDecorSlotPresent() ? slot : nullptr;
}

}  // namespace

// Sends nothing when the place or the order is missing from the tables, so callers needn't check
// first.
void ReportDecor(const GameEntity& slot, ECraftAction action,
                 const config::IDecorSlotBase& decorSlotBase,
                 const config::IBlueprintBase& blueprintBase) {
  const config::DecorSlotVo* place = decorSlotBase.TryGet(slot.PrimaryGlobalId()->Value);
  const BlueprintVo* order = OrderOf(slot, blueprintBase);
  if (place && order) services::AnalyticEvents::DecorInteraction(place->name, action, order->name);
}

void InitializeDecorSlotSystem::Initialize() {
  for (IDecorSlotView* view : _locationViewHolder.Value()->All<IDecorSlotView>()) {
    const foundation::GlobalId id = view->DecorSlotId();
    const config::DecorSlotVo* place = _decorSlotBase.TryGet(id);
    if (!place) {
      engine::LogError(
          engine::Format("[{0}] No decor slot with id: {1}", "InitializeDecorSlotSystem", id),
          &view->Present());
      continue;
    }
    GameEntity* saved = GetEntityWithPrimaryGlobalId(_game, id);
    GameEntity& slot = saved ? *saved : _game.CreateEntity();
    // The state is put right before the view is bound, so the view doesn't meet an order that is
    // about to be dropped.
    Restore(slot);
    const auto choice = _blueprintBase.GetByBlueprintType(place->blueprintType);
    // The first blueprint of the slot's type lends its icon; with no blueprint of that type the
    // view isn't told a kind.
    if (!choice.empty()) view->ShowKind(_blueprintBase.Get(choice[0]).icon);
    core::Initialize(view->Present(), slot, _game);
  }
}

// Leaves a slot either complete, with a running order, or locked without one. A newly created slot
// takes the last way too, as it has no order.
void InitializeDecorSlotSystem::Restore(GameEntity& slot) const {
  if (!slot.IsComplete()) {
    if (const BlueprintVo* order = OrderOf(slot, _blueprintBase)) {
      const float progress = slot.HasProgress() ? slot.Progress()->Value : 0;
      // The time left is worked out from the share done: an order of 600 seconds at progress 0.25
      // gets 450. Without saved progress it starts with the full time, and at progress 1 with 0.
      slot.ReplaceCountdown(order->orderTimeS * (1 - progress));
    } else {
      if (slot.HasBlueprintId()) {
        // Its saved record keeps it.
        engine::LogError(engine::Format("[{0}] An order waits for its unknown blueprint: {1}",
                                        "InitializeDecorSlotSystem", slot.BlueprintId()->Value));
        slot.RemoveBlueprintId();
      }
      slot.TryRemoveCountdown();
      slot.TryRemoveProgress();
      slot.IsLocked(true);
    }
  }
  // Slots start closed to interaction; UnlockDecorSlotSystem opens a free one when its lock goes.
  slot.IsIgnoreInteracting(true);
}

void CountdownRemovedDecorSlotSystem::Execute(const ecs::Entities<GameEntity>& slots) {
  for (GameEntity& slot : slots) {
    // The last computed share may fall short of 1. Setting it here lets Restore arrive at a
    // countdown of 0 for a parcel that was ready, and not at a leftover wait.
    slot.ReplaceProgress(1);
    ReportDecor(slot, ECraftAction::time_skipped, _decorSlotBase, _blueprintBase);
  }
}

void ProgressDecorSlotSystem::Execute(const ecs::Entities<GameEntity>& slots) {
  for (GameEntity& slot : slots) {
    const BlueprintVo* order = OrderOf(slot, _blueprintBase);
    if (!order) continue;
    // What is there at once takes no time.
    const float share =
        order->orderTimeS > 0 ? slot.Countdown()->Seconds / order->orderTimeS : 0.0f;
    // With 150 of 600 seconds left the share is 0.25 and the progress 0.75. An order time of 0
    // skips the division and gives progress 1.
    slot.ReplaceProgress(1 - share);
  }
}

void SetBlueprintDecorSlotSystem::Execute(const ecs::Entities<GameEntity>& slots) {
  for (GameEntity& slot : slots) {
    slot.IsIgnoreInteracting(true);
    if (slot.HasTransform()) StepAside(_game, slot.Transform()->Value->Position(), HalfWidth);
  }
  // One update after the loop serves the whole batch.
  _navigationService.UpdatePlayerNavMesh();
}

// Commands for an unknown slot, a lost order or a slot without a countdown are passed over.
// Several for one slot add up, as each reads what the one before has left: 700 seconds with two
// cuts of 300 become 100.
void SpeedUpDecorSlotCommandSystem::Execute(std::span<core::DecorSlotSpeedUpCmd> commands) {
  const bool isTutorial = _missions.IsTutorialActive();
  for (const core::DecorSlotSpeedUpCmd& command : commands) {
    GameEntity* slot = FindSlot(_game, command.Id);
    const BlueprintVo* order = slot ? OrderOf(*slot, _blueprintBase) : nullptr;
    if (!order || !slot->HasCountdown()) continue;
    const float left = slot->Countdown()->Seconds - order->reduceTimePerAdS;
    // A cut larger than the rest stops at 0: 100 seconds less 300 gives 0, not -200. During the
    // tutorial one command ends the wait, whatever the table's cut is.
    slot->ReplaceCountdown(isTutorial ? 0 : std::max(left, 0.0f));
  }
}

void UnpackDecorSlotCommandSystem::Execute(std::span<core::DecorSlotUnpackCmd> commands) {
  for (const core::DecorSlotUnpackCmd& command : commands) {
    GameEntity* slot = FindSlot(_game, command.Id);
    const BlueprintVo* order = slot ? OrderOf(*slot, _blueprintBase) : nullptr;
    // Complete is set further down in the same pass, so a second command for this slot stops here
    // and the reward is given once.
    if (!order || slot->IsComplete()) continue;
    _reward.Give(*slot, order->rewardAmounts);
    slot->IsComplete(true);
    if (slot->HasTransform()) StepAside(_game, slot->Transform()->Value->Position(), HalfWidth);
    ReportDecor(*slot, ECraftAction::claimed, _decorSlotBase, _blueprintBase);
  }
  // An advertisement still pending stands for later unpackings too, so quick ones don't each bring
  // their own.
  if (_advertisement.IsActive()) return;
  _advertisement = engine::After(AdvertisementDelay, [this] {
    _adsService.ShowInterstitial(services::AdPlaces::DECOR_SET_INTER);
  });
}

void CompleteDecorSlotSystem::Execute(const ecs::Entities<GameEntity>& slots) {
  for (GameEntity& slot : slots) {
    const BlueprintVo* order = OrderOf(slot, _blueprintBase);
    auto* view = core::GetLinkableAs<IDecorSlotView>(slot);
    // The nav mesh is updated after this loop, so that it takes in the furniture just placed.
    if (order && view) view->Place(order->visualId);
  }
  _navigationService.UpdatePlayerNavMesh();
}

BOUND_AS(InitializeDecorSlotSystem, ecs::ISystem)
BOUND_AS(CountdownRemovedDecorSlotSystem, ecs::ISystem)
BOUND_AS(ProgressDecorSlotSystem, ecs::ISystem)
BOUND_AS(SetBlueprintDecorSlotSystem, ecs::ISystem)
BOUND_AS(SpeedUpDecorSlotCommandSystem, ecs::ISystem)
BOUND_AS(UnlockDecorSlotSystem, ecs::ISystem)
BOUND_AS(UnpackDecorSlotCommandSystem, ecs::ISystem)
BOUND_AS(CompleteDecorSlotSystem, ecs::ISystem)

}  // namespace world
