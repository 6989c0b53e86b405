/*
 * Has the player destroy the pieces of one garbage group. Initialize finds the group by its action
 * id and keeps its list of pieces; Execute counts how many still have an unbroken entity, reports
 * the difference and leads to the nearest one left. The mission ends when no piece is left or when
 * the group itself is gone.
 */
#include "progression/missions/garbage_group_mission.h"

#include <algorithm>

#include "combat/weapons/fuel.h"
#include "economy/currency_service.h"
#include "progression/actions/action_service.h"
#include "progression/missions/mission_operations.h"
#include "runtime/contexts/game_context.h"
#include "world/garbage/garbage_group.h"
#include "world/garbage/outside_garbage_view.h"

namespace progression {
namespace {

// Null from the moment it is broken; its pieces still fly then.
ecs::GameEntity* EntityOf(const engine::Ref<engine::SceneObject>& piece) {
  auto* view = piece ? piece->GetComponent<world::IOutsideGarbageView>() : nullptr;
  ecs::GameEntity* entity = view ? view->Present().Entity() : nullptr;
  return entity && !entity->IsComplete() ? entity : nullptr;
}

}  // namespace

// An id already completed among the actions has to be checked first, or the search below would
// throw for a group that did its part.
void DestroyGarbageGroupMission::Initialize() {
  // Its group is gone then.
  if (_actions.HasGlobalIdSet() && IsCompleted(_actions, Id())) return Complete();
  const auto groups = _location.Value()->All<world::GarbageGroup>();
  const auto found = std::ranges::find_if(groups, [this](const world::GarbageGroup* group) {
    // A group about to be destroyed could still be listed, but would vanish under the mission.
    return group->actionId == Id() && !group->IsDestroyPending();
  });
  if (found == groups.end()) throw MissionInitializationException("No garbage group");
  _group = (*found)->Owner();
  _pieces = (*found)->outsideGarbages;
  world::EntityList left = FindLeft();
  TargetNearest(*left);
}

void DestroyGarbageGroupMission::OnTargetShown() {
  // The group may have gone before the target is shown.
  if (_group) _group->GetComponent<world::GarbageGroup>()->OnHighlighted();
}

void DestroyGarbageGroupMission::Execute() {
  const int required = static_cast<int>(_pieces.size());
  world::EntityList left = FindLeft();
  // The total stays fixed because broken pieces keep their place in the list: of 8 pieces with 3
  // left, 5 are destroyed.
  const int destroyed = required - static_cast<int>(left->size());
  // The group also goes when its rule is content with less.
  if (destroyed >= required || !_group) {
    UpdateProgress(Mission(), required, required);
    return Complete();
  }
  // Asked on each call, even when no piece has broken since, because the fuel the player holds
  // changes in between.
  AskForFuel(*left);
  // From here on it is about news alone, so the target stays put until another piece breaks.
  if (destroyed == _destroyed) return;
  _destroyed = destroyed;
  UpdateProgress(Mission(), destroyed, required);
  TargetNearest(*left);
}

void DestroyGarbageGroupMission::AskForFuel(Pieces left) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  // Reckoned for the pieces that are left, so the demand follows the work that remains.
  const combat::Fuel fuel = combat::FuelFor(left, player->Uid()->Value, _weapons, _attributes);
  AskForSupplies(Mission(), {.portion = fuel.perHit,
                             .rest = fuel.all,
                             .held = _currencyService.PlayerGet(fuel.perHit.id)});
}

world::EntityList DestroyGarbageGroupMission::FindLeft() const {
  world::EntityList left;
  for (const auto& piece : _pieces) {
    // Pieces without a live entity drop out here, which is what makes them count as destroyed in
    // Execute.
    if (ecs::GameEntity* entity = EntityOf(piece)) left->push_back(entity);
  }
  return left;
}

void DestroyGarbageGroupMission::TargetNearest(Pieces left) {
  // With nothing near to go to, the old target stays.
  if (const auto* nearest = GetNearestEntity(_game, left)) SetTarget(_game, Mission(), *nearest);
}

}  // namespace progression
