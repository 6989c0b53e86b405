// Nodes that move, turn and scale objects, axis by axis.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/curve.h"
#include "engine/enum_names.h"
#include "media/animator/animation_node.h"
#include "media/animator/range.h"

namespace media {

// Values for some of the axes.
struct Vector3Map {
  std::optional<float> x, y, z;

  void Merge(engine::Vector3& v) const { v = {x.value_or(v.x), y.value_or(v.y), z.value_or(v.z)}; }
  void Add(engine::Vector3& v) const { v += *this; }
  operator engine::Vector3() const { return {x.value_or(0), y.value_or(0), z.value_or(0)}; }
};

enum class EAnimationType : uint8_t { ConstantOverall, ConstantByAxis, CurveOverall, CurveByAxis };
ENUM_NAMES(EAnimationType, ConstantOverall, ConstantByAxis, CurveOverall, CurveByAxis)

class XYZ_KANode : public KANode {
 public:
  // "animationType" in assets, where "type" names the node.
  EAnimationType type = EAnimationType::CurveByAxis;
  Range rangeOverall;
  bool enabledRangeX = true;
  Range rangeX;
  bool enabledRangeY = true;
  Range rangeY;
  bool enabledRangeZ = true;
  Range rangeZ;
  engine::Curve curveOverall = engine::Curve::Line(0, 0, 1, 0);
  bool enabledCurveX = true;
  engine::Curve curveX = engine::Curve::Line(0, 0, 1, 0);
  bool enabledCurveY = true;
  engine::Curve curveY = engine::Curve::Line(0, 0, 1, 0);
  bool enabledCurveZ = true;
  engine::Curve curveZ = engine::Curve::Line(0, 0, 1, 0);

  // Throws std::out_of_range for an unknown type.
  Vector3Map Evaluate(float time) const;

  template <class V>
  void Fields(V& v) {
    v("animationType", type);
    v("rangeOverall", rangeOverall);
    v("enabledRangeX", enabledRangeX);
    v("rangeX", rangeX);
    v("enabledRangeY", enabledRangeY);
    v("rangeY", rangeY);
    v("enabledRangeZ", enabledRangeZ);
    v("rangeZ", rangeZ);
    v("curveOverall", curveOverall);
    v("enabledCurveX", enabledCurveX);
    v("curveX", curveX);
    v("enabledCurveY", enabledCurveY);
    v("curveY", curveY);
    v("enabledCurveZ", enabledCurveZ);
    v("curveZ", curveZ);
  }
};

class ATransformXYZNode : public XYZ_KANode {
 public:
  bool localCoords = true;
  // Counts from where things are when the clip begins: rotations, and places in the world.
  bool relativeCoords = false;
  std::vector<std::string> transformPaths;  // none: the animator's own

  template <class V>
  void Fields(V& v) {
    XYZ_KANode::Fields(v);
    v("localCoords", localCoords);
    v("relativeCoords", relativeCoords);
    v("transformPaths", transformPaths);
  }
};

// In local coordinates the values take the place of the object's own; in the world they are added
// to its parent's place.
class PositionCurveXYZNode final : public ATransformXYZNode {
 public:
  std::shared_ptr<IKelmAnimation> Create() const override;
};

class RotationXYZNode final : public ATransformXYZNode {
 public:
  std::shared_ptr<IKelmAnimation> Create() const override;
};

class ScaleXYZNode final : public ATransformXYZNode {
 public:
  std::shared_ptr<IKelmAnimation> Create() const override;
};

}  // namespace media
