// The game's one random generator.
#pragma once

#include <cstdint>

#include "engine/math.h"

namespace engine {

struct Random {
  // The same seed gives the same numbers, on every machine.
  static void Seed(uint64_t seed);

  // Never max itself, unless both are equal.
  static int32_t Range(int32_t min, int32_t max);
  // Both ends included.
  static float Range(float min, float max);
  static float Value() { return Range(0.0f, 1.0f); }
  // Evenly spread over the disc of radius 1.
  static Vector2 InsideUnitCircle();
  static Quaternion Rotation();
};

}  // namespace engine
