/*
 * Edits a character's Ai entity by adding, replacing and removing components: its queue, action
 * place, countdown, path and task stage. Setting an action place or a countdown clears the flag
 * beside it, so nothing left from the previous one counts for the new one. TaskUtils walks the
 * path that SetPath stores, and ATask uses the two resets at the end of a task.
 */
#include "world/ai/ai_entity_operations.h"

#include "runtime/contexts/game_context.h"

namespace world {

using ecs::AiEntity;

void ResetSequence(AiEntity& entity) {
  entity.TryRemoveSequenceUidSerializable();
  entity.TryRemoveIndexInSequenceSerializable();
}

void SetActionPlace(AiEntity& entity, const ecs::GameEntity& actionPlace) {
  entity.ReplaceActionPlaceSerializable(actionPlace.Owner()->Uid);
  entity.ReplaceActionPlaceIndexSerializable(actionPlace.Index()->Value);
  entity.IsUseActionPlace(false);
}

void ResetActionPlace(AiEntity& entity) {
  entity.TryRemoveActionPlaceSerializable();
  entity.TryRemoveIndexInSequenceSerializable();
  entity.IsUseActionPlace(false);
}

bool IsCountdownElapsed(const AiEntity& entity) {
  // False, too, when no countdown was set, so a task can't take a missing one for one that ran
  // out.
  return entity.HasCountdownSerializableTaskCache() && entity.IsCountdownElapsedTaskCache();
}

void SetCountdown(AiEntity& entity, float seconds) {
  entity.ReplaceCountdownSerializableTaskCache(seconds);
  entity.IsCountdownElapsedTaskCache(false);
}

void ResetCountdown(AiEntity& entity) {
  entity.TryRemoveCountdownSerializableTaskCache();
  entity.IsCountdownElapsedTaskCache(false);
}

core::Uid GetTargetUidSerializable(const AiEntity& entity) {
  return entity.HasTargetUidSerializable() ? entity.TargetUidSerializable()->Value : core::Uid();
}

void SetPath(AiEntity& entity, const foundation::ArrayRef<engine::Vector3>& points, float timeoutS,
             EPathCountdownAction action) {
  // -1 stands before the first point: IsPathComplete adds 1 and so heads for point 0 first.
  entity.ReplacePathPoints(points, -1);
  entity.ReplacePathCountdown(action, timeoutS);
}

void ResetState(AiEntity& entity) {
  entity.State()->Value = 0;
}

void ResetTaskCache(AiEntity& entity) {
  for (int i = 0; i < entity.TotalComponents(); ++i) {
    // Components are picked by their base class: deriving a new one from ITaskCacheComponent is
    // enough to have it dropped here.
    if (entity.HasComponent(i) &&
        dynamic_cast<const ecs::ITaskCacheComponent*>(&entity.GetComponent(i))) {
      entity.RemoveComponent(i);
    }
  }
}

AiEntity* FindFirstUnit(ecs::AiContext& ai, core::Uid queueOwner) {
  for (AiEntity& unit : GetEntitiesWithSequenceUidSerializable(ai, queueOwner)) {
    // Members who lost their index through ResetActionPlace are still found by the owner's uid, so
    // it is checked before it is read.
    if (unit.HasIndexInSequenceSerializable() && unit.IndexInSequenceSerializable()->Value == 0) {
      return &unit;
    }
  }
  return nullptr;
}

}  // namespace world
