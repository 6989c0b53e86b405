/*
 * Copies the engine's clocks into fields on each update, so that later readers share one snapshot;
 * the fixed delta follows FixedUpdate instead.
 */
#include "runtime/core/time_provider.h"

#include "runtime/di/binding.h"

namespace core {

void TimeProviderSystem::Update() {
  _time = engine::Time::Now();
  _deltaTime = engine::Time::Delta();
  _unscaledDeltaTime = engine::Time::UnscaledDelta();
  _utcNow = engine::Time::UtcNow();
}

void TimeProviderSystem::FixedUpdate() {
  _fixedDeltaTime = engine::Time::FixedDelta();
}

BOUND_AS(TimeProviderSystem, ecs::ISystem, ITimeProvider)

}  // namespace core
