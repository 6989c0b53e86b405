/*
 * Converts between path units, distance and part of the length, and searches for the closest
 * point, using only the positions that a derived class evaluates. PathLength must run before the
 * tables are read, as it fills the mutable cache when that is stale; the conversions call it first
 * for this reason. One table holds the distance at equal steps of position, the other the position
 * at equal steps of distance. The cache notices a changed sample count by itself, but moved
 * waypoints only through InvalidateDistanceCache.
 */
#include "media/splines/dolly_path_base.h"

#include <limits>

#include "media/splines/spline_math.h"

namespace media {

using engine::Lerp;
using engine::ToInt32;
using engine::Vector3;

namespace {

// Around, whatever the sign.
float Wrap(float value, float length) {
  // fmod keeps the sign of the value, so -1 on a length of 4 stays -1 and needs the length added
  // to become 3. The length itself wraps to 0.
  value = std::fmod(value, length);
  return value < 0 ? value + length : value;
}

// The value at an index with fraction, beyond the last one `end`.
float Read(const std::vector<float>& values, float index, float end) {
  const int32_t i = ToInt32(std::floor(index));
  // The last entry has no successor to mix with, and the exact end is returned in its place. An
  // empty table ends here too.
  if (i < 0 || i >= static_cast<int32_t>(values.size()) - 1) return end;
  return Lerp(values[i], values[i + 1], index - static_cast<float>(i));
}

}  // namespace

float DollyPathBase::StandardizePos(float pos) const {
  const float max = MaxPos();
  // Guards the wrapping, as fmod by zero gives NaN.
  if (max == 0) return 0;
  return Looped() ? Wrap(pos, max) : engine::Clamp(pos, 0.0f, max);
}

float DollyPathBase::StandardizePathDistance(float distance) const {
  const float length = PathLength();
  if (length < 0.00001f) return 0;
  return engine::Clamp(Looped() ? Wrap(distance, length) : distance, 0.0f, length);
}

float DollyPathBase::StandardizeUnit(float pos, PositionUnits units) const {
  if (units == PositionUnits::PathUnits) return StandardizePos(pos);
  if (units == PositionUnits::Distance) return StandardizePathDistance(pos);
  const float length = PathLength();
  // Goes through the distance and back, so that parts wrap or stop as distances do: 1.25 becomes
  // 0.25 on a looped path and 1 on an open one.
  return length < 0.0001f ? 0 : StandardizePathDistance(pos * length) / length;
}

float DollyPathBase::MinUnit(PositionUnits units) const {
  return units == PositionUnits::PathUnits ? MinPos() : 0;
}

float DollyPathBase::MaxUnit(PositionUnits units) const {
  if (units == PositionUnits::Normalized) return 1;
  return units == PositionUnits::Distance ? PathLength() : MaxPos();
}

float DollyPathBase::ToNativePathUnits(float pos, PositionUnits units) const {
  // Path units pass through unchanged, even beyond the ends.
  if (units == PositionUnits::PathUnits) return pos;
  const float length = PathLength();
  if (length < 0.0001f) return MinPos();
  if (units == PositionUnits::Normalized) pos *= length;
  const float max = MaxPos(), min = MinPos();
  // The table counts from the start of the path, so the minimum is added. With a distance step of
  // 0.25, a distance of 3 reads entry 12.
  return min +
         Read(_cache.distanceToPos, StandardizePathDistance(pos) / _cache.distanceStep, max - min);
}

float DollyPathBase::FromPathNativeUnits(float pos, PositionUnits units) const {
  if (units == PositionUnits::PathUnits) return pos;
  const float length = PathLength();
  if (length < 0.0001f) return 0;
  const float distance = Read(_cache.posToDistance, StandardizePos(pos) / _cache.posStep, length);
  return units == PositionUnits::Normalized ? distance / length : distance;
}

Vector3 DollyPathBase::EvaluatePositionAtUnit(float pos, PositionUnits units) const {
  return EvaluatePosition(ToNativePathUnits(pos, units));
}
Vector3 DollyPathBase::EvaluateTangentAtUnit(float pos, PositionUnits units) const {
  return EvaluateTangent(ToNativePathUnits(pos, units));
}
engine::Quaternion DollyPathBase::EvaluateOrientationAtUnit(float pos, PositionUnits units) const {
  return EvaluateOrientation(ToNativePathUnits(pos, units));
}

float DollyPathBase::PathLength() const {
  const int32_t steps = DistanceCacheSampleStepsPerSegment();
  // A count below 1 measures nothing and gives length 0, which also keeps ResamplePath from
  // dividing by zero.
  if (steps < 1) return 0;
  if (!DistanceCacheIsValid()) ResamplePath(steps);
  return _cache.length;
}

void DollyPathBase::InvalidateDistanceCache() {
  _cache = {};
}

bool DollyPathBase::DistanceCacheIsValid() const {
  // A path without extent counts as valid, so it is not sampled.
  return MaxPos() == MinPos() ||
         (_cache.sampleSteps > 0 && _cache.sampleSteps == DistanceCacheSampleStepsPerSegment());
}

void DollyPathBase::ResamplePath(int32_t stepsPerSegment) const {
  _cache = {};
  _cache.sampleSteps = stepsPerSegment;
  const float min = MinPos();
  const float step = _cache.posStep = 1.0f / static_cast<float>(stepsPerSegment);
  // One sample more than there are steps: three segments of 20 give 61. Rounding comes first, as
  // the quotient may fall just short of a whole number.
  const int32_t count = ToInt32(std::nearbyint((MaxPos() - min) / step)) + 1;

  std::vector<float>& distances = _cache.posToDistance;
  distances.assign(count, 0);
  Vector3 last = EvaluatePosition(0);
  float pos = min;
  for (int32_t i = 1; i < count; ++i) {
    pos += step;
    const Vector3 next = EvaluatePosition(pos);
    distances[i] = _cache.length += Distance(last, next);
    last = next;
  }

  // The same the other way round: the position at each of equally spaced distances.
  _cache.distanceToPos.assign(count, 0);
  // With a single sample the step below would divide by zero.
  if (count < 2) return;
  _cache.distanceStep = _cache.length / static_cast<float>(count - 1);
  float distance = 0;
  // The distances never decrease, so the key only moves forward and one pass is enough. It stops
  // at the last sample, however the sum of steps is rounded.
  int32_t key = 1;
  for (int32_t i = 1; i < count; ++i) {
    distance += _cache.distanceStep;
    while (key < count - 1 && distances[key] < distance) ++key;
    const float way = distances[key] - distances[key - 1];
    const double part = way > 0 ? (distance - distances[key - 1]) / way : 0;
    // With two steps per segment and distances 0, 1, 4, the distance step is 2. Distance 2 lies a
    // third of the way from sample 1 to sample 2, so the position is 0.5 * (2 + 0.333 - 1), about
    // 0.667.
    _cache.distanceToPos[i] = static_cast<float>(step * (key + part - 1));
  }
}

// Measures the point against straight pieces between samples, then repeats this around the best
// place with finer steps: 10 steps per segment give 0.1, 0.01 and 0.001. On a looped path the
// result may lie below 0 or beyond MaxPos, as the search counts on from startSegment;
// StandardizePos brings it back.
float DollyPathBase::FindClosestPoint(Vector3 p, int32_t startSegment, int32_t searchRadius,
                                      int32_t stepsPerSegment) const {
  float start = MinPos(), end = MaxPos();
  if (searchRadius >= 0) {
    const float radius =
        std::floor(std::min(static_cast<float>(searchRadius), (end - start) * 0.5f));
    start = static_cast<float>(startSegment) - radius;
    end = static_cast<float>(startSegment) + radius + 1;
    if (!Looped()) {
      start = std::max(start, MinPos());
      end = std::max(end, MaxPos());
    }
  }
  const auto steps = static_cast<float>(engine::Clamp(stepsPerSegment, 1, 100));
  float step = 1 / steps;
  float best = static_cast<float>(startSegment);
  float bestDistance = std::numeric_limits<float>::max();
  // One step per segment would never get finer, so a single pass is enough.
  for (int pass = steps == 1 ? 1 : 3; pass > 0; --pass) {
    // Counted, as a small step added to a far position changes nothing.
    const int32_t count = ToInt32((end - start) / step + 0.5f);
    Vector3 last = EvaluatePosition(start);
    for (int32_t i = 1; i <= count; ++i) {
      const float pos = start + static_cast<float>(i) * step;
      const Vector3 next = EvaluatePosition(pos);
      const float part = ClosestPointOnSegment(p, last, next);
      const float distance = (p - Lerp(last, next, part)).SqrMagnitude();
      // Of equal distances the first one found stays. If none is found, startSegment is returned.
      if (distance < bestDistance) {
        bestDistance = distance;
        // Goes back from the end of the piece: at 2.0 with step 0.1 and part 0.25 the best
        // position is 1.925.
        best = pos - (1 - part) * step;
      }
      last = next;
    }
    start = best - step;
    end = best + step;
    step /= steps;
  }
  return best;
}

}  // namespace media
