// A path through waypoints, smooth where their tangents say so.
#pragma once

#include <vector>

#include "media/splines/dolly_path_base.h"

namespace media {

// In the space of the path's object.
struct Waypoint {
  engine::Vector3 position;
  engine::Vector3 tangent;
  float roll = 0;  // degrees about the path's direction
};

class DollyPath : public DollyPathBase {
 public:
  bool looped = false;
  bool lookToStart = true;  // orientations face back along the path
  std::vector<Waypoint> waypoints;

  float MinPos() const override { return 0; }
  float MaxPos() const override;
  bool Looped() const override { return looped; }
  int32_t DistanceCacheSampleStepsPerSegment() const override { return resolution; }
  engine::Vector3 EvaluatePosition(float pos) const override;
  engine::Vector3 EvaluateTangent(float pos) const override;
  engine::Quaternion EvaluateOrientation(float pos) const override;

 private:
  // Between which waypoints a position lies; on one, both are the same.
  struct Place {
    const Waypoint& a;
    const Waypoint& b;
    float t;
  };
  Place Find(float pos) const;
};

}  // namespace media
