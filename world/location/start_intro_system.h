#pragma once

#include "runtime/core/command_buffers.h"
#include "runtime/ecs/command_system.h"

namespace world {

class ILocationViewHolder;

// Shows a new player how to walk.
class IJoystickTutorial {
 public:
  virtual ~IJoystickTutorial() = default;
  virtual void ShowTutorialView() = 0;
};

// Plays the level's own intro, if it has one, before the player takes over.
class StartIntroCommandSystem final : public ecs::CommandUpdateSystem<core::StartIntroCmd> {
 public:
  StartIntroCommandSystem(core::IProjectCommandBuffer& commandBuffer,
                          ILocationViewHolder& locationViewHolder,
                          IJoystickTutorial* joystickTutorial)
      : CommandUpdateSystem(commandBuffer),
        _locationViewHolder(locationViewHolder),
        _joystickTutorial(joystickTutorial) {}

 private:
  void Execute(std::span<core::StartIntroCmd> commands) override;
  void ShowTutorial();

  ILocationViewHolder& _locationViewHolder;
  IJoystickTutorial* _joystickTutorial;
};

}  // namespace world
