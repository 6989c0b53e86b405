/*
 * Runs a task as a list of stages, one call of a stage in each step. The stage's answer moves the
 * character's State, which is all that says where it is, so one task object can serve many
 * characters. Leaving a task sets State back and drops its cache, so the next task starts at stage
 * 0.
 */
#include "world/ai/task.h"

#include "world/ai/ai_entity_operations.h"

namespace world {

using ecs::AiEntity;
using ecs::GameEntity;

void ATask::OnExecute(GameEntity& gameEntity, AiEntity& aiEntity) {
  // Built here because a constructor can't reach a derived class's GetStages.
  if (_stages.empty()) _stages = GetStages();
  const auto stage = static_cast<size_t>(aiEntity.State()->Value);
  const EExecuteState state =
      stage < _stages.size() ? _stages[stage](gameEntity, aiEntity) : OnComplete();
  // In place: nobody needs to hear of every stage.
  if (state == EExecuteState::Next) ++aiEntity.State()->Value;
  if (state == EExecuteState::Reset) ResetState(aiEntity);
}

void ATask::OnExit(GameEntity&, AiEntity& aiEntity) {
  ResetState(aiEntity);
  ResetTaskCache(aiEntity);
}

EExecuteState ATask::CompleteTask(GameEntity&, AiEntity& aiEntity) {
  aiEntity.IsTaskCompleted(true);
  // State stays at this stage, so the flag is set again in each step until the task is left.
  return EExecuteState::Repeat;
}

void ASequentialTask::ChangeTask(AiEntity& aiEntity, ETaskType taskType) {
  // Only notes the wish: SequentialTaskProcessor sees the new type after the step and does the
  // exit and the enter.
  aiEntity.ReplaceTaskType(taskType);
  ResetState(aiEntity);
}

}  // namespace world
