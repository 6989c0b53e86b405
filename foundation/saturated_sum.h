#pragma once

#include <cstdint>
#include <limits>

namespace foundation {

// Stops at the ends of the range, where a plain sum would begin at the other one.
inline int64_t SaturatedSum(int64_t a, int64_t b) {
  int64_t sum;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return b > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

}  // namespace foundation
