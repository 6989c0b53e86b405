/*
 * Draws numbers, points and rotations from one shared 64-bit generator. Results depend on the seed
 * and on the order of calls, since each draw moves the generator on for later callers.
 */
#include "engine/random.h"

#include <random>

namespace engine {
namespace {

std::mt19937_64& Generator() {
  static std::mt19937_64 generator(std::random_device{}());
  return generator;
}

// 0..1, both included. The standard distributions differ between libraries.
double Unit() {
  // The top 53 random bits fit a double exactly. Dividing by the largest such value makes 1
  // reachable.
  constexpr uint64_t steps = (uint64_t{1} << 53) - 1;
  return static_cast<double>(Generator()() >> 11) / static_cast<double>(steps);
}

}  // namespace

void Random::Seed(uint64_t seed) {
  Generator().seed(seed);
}

// Works downwards too: Range(5, 2) has span -3 and offsets 0 to 2, giving 5, 4 or 3. Equal ends
// use up no draw.
int32_t Random::Range(int32_t min, int32_t max) {
  const int64_t span = int64_t{max} - min;
  if (span == 0) return min;
  // Beside 64 random bits, the remainder's unevenness can't be noticed.
  const int64_t offset =
      static_cast<int64_t>(Generator()() % static_cast<uint64_t>(std::abs(span)));
  return static_cast<int32_t>(span > 0 ? min + offset : min - offset);
}

float Random::Range(float min, float max) {
  return static_cast<float>(min + (static_cast<double>(max) - min) * Unit());
}

Vector2 Random::InsideUnitCircle() {
  const float angle = Range(0.0f, 2 * Pi);
  // Area grows with the squared radius, so the root keeps points from crowding the centre.
  const float radius = std::sqrt(Value());
  return {radius * std::cos(angle), radius * std::sin(angle)};
}

Quaternion Random::Rotation() {
  const float split = Value();
  const float a = Range(0.0f, 2 * Pi), b = Range(0.0f, 2 * Pi);
  // The squares add up to 1, which gives a unit quaternion.
  const float first = std::sqrt(1 - split), second = std::sqrt(split);
  return {first * std::sin(a), first * std::cos(a), second * std::sin(b), second * std::cos(b)};
}

}  // namespace engine
