/*
 * Walks characters along paths and puts them on and off action places. CalculatePath stores the
 * points in the Ai entity, and each call of IsPathComplete sends the agent to the next one once it
 * has finished with the last. An action place is stored as its owner's uid and an index and looked
 * up anew each time, so one that has vanished is noticed. BeginUseActionPlace and
 * EndUseActionPlace belong together: the first may switch the nav mesh off, the second switches it
 * on again and forgets the place.
 */
#include "world/ai/task_utils.h"

#include "engine/animator.h"
#include "engine/transform.h"
#include "foundation/nav_mesh_utility.h"
#include "foundation/vectors.h"
#include "runtime/di/binding.h"
#include "world/ai/ai_entity_operations.h"
#include "world/ai/way_points_graph.h"
#include "world/entity_operations.h"
#include "world/entity_queries.h"

namespace world {

using ecs::AiEntity;
using ecs::GameEntity;
using engine::Vector3;

namespace {

constexpr float Arrived = 0.1f;

void Animate(const GameEntity& character, const ActionPlaceValues& place, bool isUsing) {
  if (!character.HasAnimator() || place.animationBoolValue.empty()) return;
  character.Animator()->Value->SetBool(place.animationBoolValue, isUsing);
}

}  // namespace

void TaskUtils::CalculatePath(const GameEntity& gameEntity, AiEntity& aiEntity, Vector3 endPoint,
                              float timeoutS, EPathCountdownAction action) {
  SetPath(aiEntity, _wayPointsGraph.CalculatePath(gameEntity.Position()->Value, endPoint), timeoutS,
          action);
}

bool TaskUtils::IsPathComplete(GameEntity& gameEntity, AiEntity& aiEntity) {
  // Without an agent or a path there is nothing to wait for, so a task doesn't hang.
  if (!gameEntity.HasNavMeshAgent() || !aiEntity.HasPathPoints()) return true;
  engine::NavMeshAgent& agent = *gameEntity.NavMeshAgent()->Value;
  if (foundation::IsWaitPathComplete(agent, Arrived)) return false;
  const auto path = aiEntity.PathPoints();
  const int next = path->VisitedIndex + 1;
  if (next < path->Value.Length()) {
    // The index moves only if the agent took the destination; otherwise the same point is tried in
    // the next step. With 2 points it goes from -1 to 0 to 1, and then 2 is no longer below the
    // length and the way is done.
    if (agent.SetDestination(path->Value[static_cast<size_t>(next)])) path->VisitedIndex = next;
    return false;
  }
  aiEntity.RemovePathPoints();
  // The countdown goes with the path, or it would run on after the arrival.
  aiEntity.TryRemovePathCountdown();
  return true;
}

void TaskUtils::BeginUseActionPlace(GameEntity& gameEntity, AiEntity& aiEntity) {
  if (aiEntity.IsUseActionPlace()) return;
  // Set even if the place turns out to be gone, so that EndUseActionPlace still does its part and
  // clears the choice.
  aiEntity.IsUseActionPlace(true);
  const GameEntity* place = GetActionPlace(aiEntity);
  if (!place || !place->HasActionPlace()) return;
  const ActionPlaceValues& values = *place->ActionPlace()->Value;
  Animate(gameEntity, values, true);
  if (!values.subPoint) return;
  // Off before the character is put on the subPoint, and on again only after EndUseActionPlace has
  // moved it back.
  SetNavMeshEnabled(gameEntity, false);
  SetPositionAndRotation(gameEntity, values.subPoint->Position(), values.subPoint->Rotation());
}

void TaskUtils::EndUseActionPlace(GameEntity& gameEntity, AiEntity& aiEntity) {
  if (!aiEntity.IsUseActionPlace()) return;
  // Looked up before ResetActionPlace, which removes the owner's uid that the search needs.
  const GameEntity* place = GetActionPlace(aiEntity);
  if (place && place->HasActionPlace()) {
    const ActionPlaceValues& values = *place->ActionPlace()->Value;
    Animate(gameEntity, values, false);
    if (values.subPoint) {
      const Vector3 position = place->Transform()->Value->Position();
      Vector3 away = position - values.subPoint->Position();
      // Levelled, so that the character stays upright: a place at (2, 0, 0) with its subPoint at
      // (1, 0.5, 0) gives (1, -0.5, 0), and it looks along (1, 0, 0).
      away.y = 0;
      SetPositionAndRotation(gameEntity, position, engine::Quaternion::LookRotation(away));
    }
  }
  // Outside the check above: a character whose place has vanished must be able to walk again, too.
  SetNavMeshEnabled(gameEntity, true);
  ResetActionPlace(aiEntity);
}

GameEntity* TaskUtils::GetActionPlace(const AiEntity& aiEntity) {
  const GameEntity* owner = GetActionPlaceOwner(aiEntity);
  if (!owner || !aiEntity.HasActionPlaceIndexSerializable()) return nullptr;
  const int index = aiEntity.ActionPlaceIndexSerializable()->Value;
  // The index is unique only among the places of one owner, so the search stays within what that
  // owner has.
  const EntityList places = FindOwnedEntities(_game, *owner, [index](const GameEntity& entity) {
    return IsActionPlace(entity) && entity.Index()->Value == index;
  });
  return places.begin() == places.end() ? nullptr : *places.begin();
}

GameEntity* TaskUtils::GetActionPlaceOwner(const AiEntity& aiEntity) {
  if (!aiEntity.HasActionPlaceSerializable()) return nullptr;
  GameEntity* owner = GetEntityWithUid(_game, aiEntity.ActionPlaceSerializable()->Uid);
  return owner && !owner->IsDestroyed() ? owner : nullptr;
}

bool TaskUtils::IsSingleUserOfActionPlace(const AiEntity& aiEntity) {
  const GameEntity* owner = GetActionPlaceOwner(aiEntity);
  if (!owner) return false;
  for (const AiEntity& user : GetEntitiesWithActionPlaceSerializable(_ai, owner->Uid()->Value)) {
    // The character's own entry doesn't count, so the answer is the same before and after it has
    // chosen.
    if (&user != &aiEntity) return false;
  }
  return true;
}

BOUND_AS(TaskUtils, ITaskUtils)

}  // namespace world
