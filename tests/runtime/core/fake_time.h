// A clock that stands still but for what a test says.
#pragma once

#include "runtime/core/time_provider.h"

namespace core {

struct FakeTime : ITimeProvider {
  float time = 0, delta = 0;
  float Time() const override { return time; }
  float DeltaTime() const override { return delta; }
  float UnscaledDeltaTime() const override { return delta; }
  float FixedDeltaTime() const override { return 0; }
  float TimeScale() const override { return 1; }
  engine::UtcTime UtcNow() const override { return {}; }
};

}  // namespace core
