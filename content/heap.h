// Places for the pieces of a heap.
#pragma once

#include <cmath>

#include "engine/math.h"

namespace content {

// Spreads things over a heap: the golden angle leaves no gaps and no pattern.
inline engine::Vector3 OnHeap(int index, int count, float radius, float height) {
  const float out = std::sqrt((static_cast<float>(index) + 0.5f) / static_cast<float>(count));
  const float turn = 2.4f * static_cast<float>(index);
  return {radius * out * std::cos(turn), height * (1 - out * out), radius * out * std::sin(turn)};
}

inline engine::Quaternion Thrown(int index) {
  const float i = static_cast<float>(index);
  return engine::Quaternion::Euler(std::fmod(i * 47, 50) - 25, i * 83, std::fmod(i * 61, 50) - 25);
}

}  // namespace content
