/*
 * Decides which task a character is at and runs it. Both processors keep the choice in the Ai
 * entity's TaskType and enter a first task when there is none yet. The sequential one executes
 * first and then looks whether the task named another; the state machine weighs its transitions
 * first and then executes whatever task won. In both, the old task's OnExit comes before the new
 * one's OnEnter, since ATask's OnExit would wipe what OnEnter has just prepared.
 */
#include "world/ai/task_processors.h"

#include "foundation/heap_sort.h"
#include "runtime/contexts/ai_context.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/temporary_list.h"

namespace world {

using ecs::AiEntity;
using ecs::GameEntity;

TaskBase::TaskBase(const std::vector<ITask*>& tasks) {
  for (ITask* task : tasks) _tasks.Add(task->Type(), task);
}

SequentialTaskProcessor& SequentialTaskProcessor::Add(ETaskType taskType) {
  _tasks.push_back(taskType);
  return *this;
}

void SequentialTaskProcessor::Execute(GameEntity& gameEntity, AiEntity& aiEntity) {
  if (_tasks.empty()) return;
  if (!aiEntity.HasTaskType()) {
    _taskBase.GetTask(_tasks.front()).OnEnter(gameEntity, aiEntity);
    aiEntity.ReplaceTaskType(_tasks.front());
  }
  // Read before the step, as the task may replace it through ChangeTask.
  const ETaskType current = aiEntity.TaskType()->Value;
  ITask& task = _taskBase.GetTask(current);
  task.OnExecute(gameEntity, aiEntity);
  const ETaskType next = aiEntity.TaskType()->Value;
  if (next == current) return;
  task.OnExit(gameEntity, aiEntity);
  // The new task is only entered here; its first OnExecute comes with the next step.
  _taskBase.GetTask(next).OnEnter(gameEntity, aiEntity);
}

FsmTaskProcessor& FsmTaskProcessor::SetInitial(ETaskType type) {
  _initTaskType = type;
  return *this;
}

FsmTaskProcessor& FsmTaskProcessor::AddTransition(ETaskType fromTask, ETaskType toTask,
                                                  ITaskTransition& transition) {
  _transitions.push_back({fromTask, toTask, &transition});
  return *this;
}

FsmTaskProcessor& FsmTaskProcessor::AddTransition(ETaskType toTask, ITaskTransition& transition) {
  _anyTransitions.push_back({ETaskType::None, toTask, &transition});
  return *this;
}

void FsmTaskProcessor::Execute(GameEntity& gameEntity, AiEntity& aiEntity) {
  if (!aiEntity.HasTaskType()) {
    _taskBase.GetTask(_initTaskType).OnEnter(gameEntity, aiEntity);
    aiEntity.ReplaceTaskType(_initTaskType);
  }
  const ETaskType current = aiEntity.TaskType()->Value;
  ITask* task = &_taskBase.GetTask(current);

  struct TaskWeight {
    const TaskTransition* transition;
    float weight;
  };
  ecs::TemporaryList<TaskWeight> weights;
  const auto weigh = [&](const TaskTransition& transition) {
    weights->push_back({&transition, transition.value->ShouldTransition(gameEntity, aiEntity)});
  };
  // Transitions from every task are weighed along with those of the current one, and only the
  // weight decides between them.
  for (const TaskTransition& transition : _anyTransitions) weigh(transition);
  for (const TaskTransition& transition : _transitions) {
    if (transition.fromTask == current) weigh(transition);
  }
  // Puts the greatest weight in front. Of HIGH to one task and MEDIUM to another, 1 and 0.5, the
  // first wins; if UNPRIORITIZED, -1, is the greatest, the check below keeps the task.
  foundation::MaxHeapSort(*weights, [](const TaskWeight& a, const TaskWeight& b) {
    return a.weight < b.weight ? -1 : a.weight > b.weight ? 1 : 0;
  });

  if (!weights->empty() && weights->front().weight > 0) {
    const TaskTransition& best = *weights->front().transition;
    // A winner that leads to the current task changes nothing: the task isn't left and entered
    // anew, so its stage and cache survive.
    if (best.toTask != current) {
      task->OnExit(gameEntity, aiEntity);
      best.value->TransitionAction(gameEntity, aiEntity);
      task = &_taskBase.GetTask(best.toTask);
      task->OnEnter(gameEntity, aiEntity);
      // Replaced last, so OnExit, TransitionAction and OnEnter still see the old type.
      aiEntity.ReplaceTaskType(best.toTask);
    }
  }
  task->OnExecute(gameEntity, aiEntity);
}

BOUND_AS(TaskBase, ITaskBase)

}  // namespace world
