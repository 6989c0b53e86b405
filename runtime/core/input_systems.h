// The player's movement of this frame: MoveVelocity of the one Input entity, the sum of all
// devices.
#pragma once

#include "runtime/ecs/systems.h"

namespace ecs {
class InputContext;
}

namespace core {

class IInputProvider;

class InitializeInputSystem final : public ecs::IInitializeSystem {
 public:
  explicit InitializeInputSystem(ecs::InputContext& input) : _input(input) {}
  void Initialize() override;

 private:
  ecs::InputContext& _input;
};

// Adds the joystick, and takes everything away at the frame's end. Written in place: nobody is
// told.
class MoveVelocitySystem final : public ecs::IUpdateSystem, public ecs::ICleanupSystem {
 public:
  MoveVelocitySystem(ecs::InputContext& input, IInputProvider& inputProvider)
      : _input(input), _inputProvider(inputProvider) {}
  void Update() override;
  void Cleanup() override;

 private:
  ecs::InputContext& _input;
  IInputProvider& _inputProvider;
};

}  // namespace core
