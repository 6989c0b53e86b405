// Systems that work every so many seconds of game time, in one phase of the frame.
#pragma once

#include "runtime/core/time_provider.h"
#include "runtime/ecs/systems.h"

namespace core {

class AIntervalSystem : public virtual ecs::ISystem {
 public:
  float Interval() const { return _interval; }
  // Throws unless it is positive.
  void Interval(float seconds);

 protected:
  AIntervalSystem(ITimeProvider& timeProvider, float interval);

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
  void Update() override { Execute(); }

 protected:
  using AIntervalSystem::AIntervalSystem;
};

class IntervalLateUpdateSystem : public AIntervalSystem, public ecs::ILateUpdateSystem {
 public:
  void LateUpdate() override { Execute(); }

 protected:
  using AIntervalSystem::AIntervalSystem;
};

class IntervalCleanupSystem : public AIntervalSystem, public ecs::ICleanupSystem {
 public:
  void Cleanup() override { Execute(); }

 protected:
  using AIntervalSystem::AIntervalSystem;
};

}  // namespace core
