// Who decides which task a character is at.
#pragma once

#include <memory>
#include <utility>

#include "config/character_type.h"
#include "foundation/ordered_map.h"
#include "world/ai/task.h"

namespace world {

class ITaskBase {
 public:
  virtual ~ITaskBase() = default;
  // Throws when there is none.
  virtual ITask& GetTask(ETaskType type) const = 0;
};

class TaskBase final : public ITaskBase {
 public:
  explicit TaskBase(const std::vector<ITask*>& tasks);
  ITask& GetTask(ETaskType type) const override { return *_tasks.At(type); }

 private:
  foundation::OrderedMap<ETaskType, ITask*> _tasks;
};

// Bound for a type of characters, it makes the processor that all of them share.
class ITaskProcessorFactory {
 public:
  virtual ~ITaskProcessorFactory() = default;
  virtual config::ECharacterType Type() const = 0;
  virtual std::shared_ptr<ITaskProcessor> Create() = 0;
};

// Begins with the first task; from there on the tasks hand over to each other, see ASequentialTask.
class SequentialTaskProcessor final : public ITaskProcessor {
 public:
  SequentialTaskProcessor(std::string name, const ITaskBase& taskBase)
      : _name(std::move(name)), _taskBase(taskBase) {}
  SequentialTaskProcessor& Add(ETaskType taskType);

  const std::string& Name() const override { return _name; }
  void Execute(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;

 private:
  std::string _name;
  const ITaskBase& _taskBase;
  std::vector<ETaskType> _tasks;
};

struct TransitionWeight {
  static constexpr float HIGH = 1, MEDIUM = 0.5f, LOW = 0.25f, UNPRIORITIZED = -1;
};

class ITaskTransition {
 public:
  virtual ~ITaskTransition() = default;
  // How much speaks for it. Nothing happens at 0 or less.
  virtual float ShouldTransition(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
  // Between the two tasks.
  virtual void TransitionAction(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
};

// Goes, in every step, to the task for which most speaks. That may be the current one: then no
// other has a chance.
class FsmTaskProcessor final : public ITaskProcessor {
 public:
  FsmTaskProcessor(std::string name, const ITaskBase& taskBase)
      : _name(std::move(name)), _taskBase(taskBase) {}
  FsmTaskProcessor& SetInitial(ETaskType type);
  FsmTaskProcessor& AddTransition(ETaskType fromTask, ETaskType toTask,
                                  ITaskTransition& transition);
  // From every task.
  FsmTaskProcessor& AddTransition(ETaskType toTask, ITaskTransition& transition);

  const std::string& Name() const override { return _name; }
  void Execute(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;

 private:
  struct TaskTransition {
    ETaskType fromTask, toTask;
    ITaskTransition* value;
  };

  std::string _name;
  const ITaskBase& _taskBase;
  std::vector<TaskTransition> _transitions, _anyTransitions;
  ETaskType _initTaskType = ETaskType::None;
};

}  // namespace world
