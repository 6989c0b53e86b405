// Systems that work every so many seconds of game time, in one phase of the frame.
#pragma once

#include "runtime/core/time_provider.h"
#include "runtime/ecs/systems.h"

namespace core {

class AIntervalSystem : public virtual ecs::ISystem {
 public:
  AIntervalSystem(ITimeProvider& timeProvider, float interval);

  float Interval() const { return _interval; }
  // Throws unless it is positive.
  void Interval(float seconds);

 protected:
  virtual void UpdateInterval() = 0;
  // At most one call a frame; what the frame took beyond the interval is lost.
  void Execute();

 private:
  ITimeProvider& _timeProvider;
  float _elapsedTime = 0;
  float _interval = 0;
};

class IntervalUpdateSystem : public AIntervalSystem, public ecs::IUpdateSystem {
 public:
  using AIntervalSystem::AIntervalSystem;
  void Update() override { Execute(); }
};

class IntervalLateUpdateSystem : public AIntervalSystem, public ecs::ILateUpdateSystem {
 public:
  using AIntervalSystem::AIntervalSystem;
  void LateUpdate() override { Execute(); }
};

class IntervalCleanupSystem : public AIntervalSystem, public ecs::ICleanupSystem {
 public:
  using AIntervalSystem::AIntervalSystem;
  void Cleanup() override { Execute(); }
};

}  // namespace core
