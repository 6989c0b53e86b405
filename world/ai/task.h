// What a computer-steered character does, task by task. Tasks and processors serve many characters:
// what differs between them is kept in their Ai entities.
//
//   class Rest final : public ATask {
//     ETaskType Type() const override { return ETaskType::Rest; }
//     std::vector<OnStageExecute> GetStages() override { return {SitDown, Wait, CompleteTask}; }
//     EExecuteState OnComplete() const override { return EExecuteState::Repeat; }
//   };
//
// Bound as an ITask it can be named by the processors of task_processors.h.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace ecs {
class AiEntity;
class GameEntity;
}  // namespace ecs

namespace world {

enum class ETaskType : uint16_t { None = 0 };
// What happens to who doesn't arrive in time.
enum class EPathCountdownAction : uint8_t { None = 0, Warp = 1 };
// Which stage of a task comes next.
enum class EExecuteState : uint8_t { Repeat = 0, Next = 1, Reset = 2 };

class ITask {
 public:
  virtual ~ITask() = default;
  virtual ETaskType Type() const = 0;
  virtual void OnEnter(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
  virtual void OnExecute(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
  virtual void OnExit(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
};

// Works through stages; the character's State says which one it is at.
class ATask : public ITask {
 public:
  using OnStageExecute = std::function<EExecuteState(ecs::GameEntity&, ecs::AiEntity&)>;

  void OnEnter(ecs::GameEntity&, ecs::AiEntity&) override {}
  void OnExecute(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) final;
  // Overrides call this.
  void OnExit(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;

 protected:
  // Asked once.
  virtual std::vector<OnStageExecute> GetStages() = 0;
  // Who is past the last stage.
  virtual EExecuteState OnComplete() const = 0;

  // A last stage.
  static EExecuteState CompleteTask(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity);

 private:
  std::vector<OnStageExecute> _stages;
};

// Says itself what comes next.
class ASequentialTask : public ATask {
 protected:
  static void ChangeTask(ecs::AiEntity& aiEntity, ETaskType taskType);
};

class ITaskProcessor {
 public:
  virtual ~ITaskProcessor() = default;
  virtual const std::string& Name() const = 0;
  // One step of one character.
  virtual void Execute(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
};

}  // namespace world
