// A way through the world. Positions on it are given in path units (waypoint 2, and 2.5 for halfway
// to the next), as a distance from its start, or as a part of its length.
#pragma once

#include <vector>

#include "engine/enum_names.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace media {

enum class PositionUnits : int32_t { PathUnits = 0, Distance = 1, Normalized = 2 };
ENUM_NAMES(PositionUnits, PathUnits, Distance, Normalized)

class DollyPathBase : public engine::Component {
 public:
  int32_t resolution = 20;  // samples for each waypoint when the length is measured

  // These take and give path units.
  virtual float MinPos() const = 0;
  virtual float MaxPos() const = 0;
  virtual bool Looped() const = 0;
  virtual int32_t DistanceCacheSampleStepsPerSegment() const = 0;
  // Brings a position onto the path: around a looped one, else to its nearer end.
  virtual float StandardizePos(float pos) const;
  virtual engine::Vector3 EvaluatePosition(float pos) const = 0;
  virtual engine::Vector3 EvaluateTangent(float pos) const = 0;
  virtual engine::Quaternion EvaluateOrientation(float pos) const = 0;
  // Searches so many waypoints around the first one, or the whole path with a negative radius.
  virtual float FindClosestPoint(engine::Vector3 p, int32_t startSegment, int32_t searchRadius,
                                 int32_t stepsPerSegment) const;

  // The length is measured at first use and kept: who moves waypoints invalidates it.
  float PathLength() const;
  virtual void InvalidateDistanceCache();

  float MinUnit(PositionUnits units) const;
  float MaxUnit(PositionUnits units) const;
  virtual float StandardizeUnit(float pos, PositionUnits units) const;
  float StandardizePathDistance(float distance) const;
  float ToNativePathUnits(float pos, PositionUnits units) const;
  float FromPathNativeUnits(float pos, PositionUnits units) const;
  engine::Vector3 EvaluatePositionAtUnit(float pos, PositionUnits units) const;
  engine::Vector3 EvaluateTangentAtUnit(float pos, PositionUnits units) const;
  engine::Quaternion EvaluateOrientationAtUnit(float pos, PositionUnits units) const;

 private:
  struct DistanceCache {
    int32_t sampleSteps = 0;  // none: not measured
    float length = 0;
    float posStep = 0, distanceStep = 0;
    std::vector<float> posToDistance, distanceToPos;
  };

  bool DistanceCacheIsValid() const;
  void ResamplePath(int32_t stepsPerSegment) const;

  mutable DistanceCache _cache;
};

}  // namespace media
