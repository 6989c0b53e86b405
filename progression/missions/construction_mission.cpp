/*
 * Leads the player through the parts of one construction until the construction itself reports
 * that it is clean or complete. Initialize picks the list of parts by the goal and points at the
 * nearest open one, or at the construction while it is locked or unpaid. Execute then counts
 * finished parts, reports changes and moves the target on.
 */
#include "progression/missions/construction_mission.h"

#include <algorithm>
#include <utility>

#include "progression/missions/mission_operations.h"
#include "runtime/core/game_entity_linkable.h"
#include "world/entity_queries.h"

namespace progression {

using ecs::GameEntity;

bool ConstructionMission::IsDone(const GameEntity& construction) const {
  return _goal == EConstructionGoal::Clean ? construction.IsClean() : construction.IsComplete();
}

void ConstructionMission::Initialize() {
  GameEntity* construction = GetEntityWithPrimaryGlobalId(_game, Id());
  const auto* view =
      construction ? core::GetLinkableAs<world::IConstructionView>(*construction) : nullptr;
  if (!view) throw MissionInitializationException("No construction entity");
  if (IsDone(*construction)) return Complete();
  const bool isClean = _goal == EConstructionGoal::Clean;
  _construction = ecs::EntityRef(*construction);
  _parts = isClean ? view->DirtyParts() : view->FinishParts();

  // Cleaning waits for the lock to go, installing for the price to be paid; the price is shown for
  // installing alone.
  const bool isWaiting = isClean ? construction->IsLocked() : construction->HasPrice();
  if (isWaiting && !isClean) {
    Mission().ReplaceRequiredCurrencies(construction->Uid()->Value, construction->Price()->Value);
  }
  if (!isWaiting) TargetNearest();
  // Until there are parts to work on, the player has to go there, and perhaps to pay.
  if (!Mission().HasTargetUid()) SetTarget(_game, Mission(), *construction);
  UpdateProgress(Mission(), 0, static_cast<int>(_parts.size()));
}

void ConstructionMission::Execute() {
  const int required = static_cast<int>(_parts.size());
  const GameEntity* construction = _construction.Get();
  if (_goal == EConstructionGoal::Install) {
    if (construction && construction->HasPrice()) return;
    Mission().TryRemoveRequiredCurrencies();
  }
  // The construction decides, not the count: with 5 of 5 parts complete the mission still waits
  // until IsDone holds. One that has vanished counts as done.
  if (!construction || IsDone(*construction)) {
    UpdateProgress(Mission(), required, required);
    return Complete();
  }

  const int completed = static_cast<int>(std::ranges::count_if(_parts, [](const auto& part) {
    const GameEntity* entity = part ? part->Entity() : nullptr;
    return entity && entity->IsComplete();
  }));
  // As _completed starts at -1, the first count is news even when it is 0. Going from 2 to 3 is
  // reported once; the next Execute with 3 stays silent.
  const bool isNews = std::exchange(_completed, completed) != completed;
  if (isNews) UpdateProgress(Mission(), completed, required);
  // There are no parts before the player has come to begin.
  const bool isAtPart =
      Mission().HasTargetUid() && Mission().TargetUid()->Value != construction->Uid()->Value;
  // While the target is still the construction, this looks for parts on each call, so they are
  // found as soon as they exist.
  if (isNews || !isAtPart) TargetNearest();
}

// Also when a part beside the player is done: the rest may lie anywhere.
void ConstructionMission::TargetNearest() {
  world::EntityList left;
  for (const auto& part : _parts) {
    GameEntity* entity = part ? part->Entity() : nullptr;
    if (entity && !entity->IsComplete()) left->push_back(entity);
  }
  // Without a nearest part the old target stays.
  if (const GameEntity* nearest = GetNearestEntity(_game, *left)) {
    SetTarget(_game, Mission(), *nearest);
  }
}

}  // namespace progression
