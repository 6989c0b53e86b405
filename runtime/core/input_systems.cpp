/*
 * Keeps the frame's movement in one singleton entity, which InitializeInputSystem must create
 * before MoveVelocitySystem first dereferences it.
 */
#include "runtime/core/input_systems.h"

#include "runtime/contexts/input_context.h"
#include "runtime/core/input_provider.h"
#include "runtime/di/binding.h"

namespace core {

void InitializeInputSystem::Initialize() {
  ecs::InputEntity& entity = _input.CreateEntity();
  entity.IsSingleton(true);
  entity.ReplaceMoveVelocity({});
}

void MoveVelocitySystem::Update() {
  _input.SingletonEntity()->MoveVelocity()->Value += _inputProvider.Velocity();
}

void MoveVelocitySystem::Cleanup() {
  // Update only adds, so without this reset the velocity would grow from frame to frame.
  _input.SingletonEntity()->MoveVelocity()->Value = {};
}

BOUND_AS(InitializeInputSystem, ecs::ISystem)
BOUND_AS(MoveVelocitySystem, ecs::ISystem)

}  // namespace core
