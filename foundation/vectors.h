// Small conversions between the ground plane and space, and directions of objects.
#pragma once

#include <cstdint>

#include "engine/enum_names.h"
#include "engine/math.h"

namespace engine {
class Transform;
}

namespace foundation {

inline engine::Vector2 To2D(engine::Vector3 v) {
  return {v.x, v.z};
}
inline engine::Vector3 To3D(engine::Vector2 v) {
  return {v.x, 0, v.y};
}

// For who already knows the magnitude. Zero for (nearly) none.
inline engine::Vector3 Normalize(engine::Vector3 value, float magnitude) {
  return magnitude > 0.00001f ? value / magnitude : engine::Vector3::Zero();
}

// A window given as fractions of a duration: its start and its length.
inline engine::Vector2 CalculateDelay(float duration, engine::Vector2 delay) {
  return {delay.x * duration, (delay.y - delay.x) * duration};
}

enum class EDirectionType : uint8_t {
  Forward = 0,
  Back = 1,
  Right = 2,
  Left = 3,
  Up = 4,
  Down = 5
};
ENUM_NAMES(EDirectionType, Forward, Back, Right, Left, Up, Down)

// In the world. Throws for a value without a name.
engine::Vector3 GetDirection(const engine::Transform& transform, EDirectionType directionType);

}  // namespace foundation
