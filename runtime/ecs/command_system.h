#pragma once

#include <span>

#include "runtime/ecs/command_buffer.h"
#include "runtime/ecs/systems.h"

namespace ecs {

// Serves all queued commands of one type. Commands of the same type that it creates meanwhile are
// dropped with the rest.
template <class TCommand>
class CommandSystem : public virtual ISystem {
 public:
  explicit CommandSystem(CommandBuffer& commandBuffer) : _commandBuffer(commandBuffer) {}

 protected:
  // False leaves the commands to other systems and the next run.
  virtual bool CleanUp() const { return true; }
  virtual void Execute(std::span<TCommand> commands) = 0;

  void ExecuteCommands() {
    const std::span<TCommand> commands = _commandBuffer.GetCommands<TCommand>();
    if (commands.empty()) return;
    Execute(commands);
    if (CleanUp()) _commandBuffer.Clear<TCommand>();
  }

 private:
  CommandBuffer& _commandBuffer;
};

template <class TCommand>
class CommandUpdateSystem : public CommandSystem<TCommand>, public IUpdateSystem {
 public:
  void Update() override { this->ExecuteCommands(); }

 protected:
  using CommandSystem<TCommand>::CommandSystem;
};

template <class TCommand>
class CommandLateUpdateSystem : public CommandSystem<TCommand>, public ILateUpdateSystem {
 public:
  void LateUpdate() override { this->ExecuteCommands(); }

 protected:
  using CommandSystem<TCommand>::CommandSystem;
};

template <class TCommand>
class ForEachCommandUpdateSystem : public CommandUpdateSystem<TCommand> {
 protected:
  using CommandUpdateSystem<TCommand>::CommandUpdateSystem;

  virtual void Execute(TCommand& command) = 0;

 private:
  void Execute(std::span<TCommand> commands) final {
    for (TCommand& command : commands) Execute(command);
  }
};

}  // namespace ecs
