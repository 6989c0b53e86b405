// What tasks and systems change about a computer-steered character.
#pragma once

#include "foundation/array_ref.h"
#include "runtime/contexts/ai_context.h"
#include "world/ai/task.h"

namespace ecs {
class GameEntity;
}

namespace world {

// Leaves the queue.
void ResetSequence(ecs::AiEntity& entity);
void SetActionPlace(ecs::AiEntity& entity, const ecs::GameEntity& actionPlace);
// Loses its place in a queue, too, but stays a member of it.
void ResetActionPlace(ecs::AiEntity& entity);

bool IsCountdownElapsed(const ecs::AiEntity& entity);
void SetCountdown(ecs::AiEntity& entity, float seconds);
void ResetCountdown(ecs::AiEntity& entity);

// Empty when there is none.
core::Uid GetTargetUidSerializable(const ecs::AiEntity& entity);
void SetPath(ecs::AiEntity& entity, const foundation::ArrayRef<engine::Vector3>& points,
             float timeoutS, EPathCountdownAction action);

// Back to the task's first stage. Silent.
void ResetState(ecs::AiEntity& entity);
// Drops what belonged to the current task.
void ResetTaskCache(ecs::AiEntity& entity);

// Who is first in the queue before this owner, there or still on the way. May be null.
ecs::AiEntity* FindFirstUnit(ecs::AiContext& ai, core::Uid queueOwner);

}  // namespace world
