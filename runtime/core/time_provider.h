#pragma once

#include "engine/time.h"
#include "runtime/ecs/systems.h"

namespace core {

// The clocks as all systems of a frame see them. Zero before the first update.
class ITimeProvider {
 public:
  virtual ~ITimeProvider() = default;
  virtual float Time() const = 0;
  virtual float DeltaTime() const = 0;
  virtual float UnscaledDeltaTime() const = 0;
  virtual float FixedDeltaTime() const = 0;
  // Read live.
  virtual float TimeScale() const = 0;
  virtual engine::UtcTime UtcNow() const = 0;
};

// Takes the snapshot; the first system of the game.
class TimeProviderSystem final : public ITimeProvider,
                                 public ecs::IUpdateSystem,
                                 public ecs::IFixedUpdateSystem {
 public:
  void Update() override;
  void FixedUpdate() override;

  float Time() const override { return _time; }
  float DeltaTime() const override { return _deltaTime; }
  float UnscaledDeltaTime() const override { return _unscaledDeltaTime; }
  float FixedDeltaTime() const override { return _fixedDeltaTime; }
  float TimeScale() const override { return engine::Time::Scale(); }
  engine::UtcTime UtcNow() const override { return _utcNow; }

 private:
  float _time = 0, _deltaTime = 0, _unscaledDeltaTime = 0, _fixedDeltaTime = 0;
  engine::UtcTime _utcNow = engine::UtcTime::min();
};

}  // namespace core
