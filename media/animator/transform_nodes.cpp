/*
 * Evaluates nodes into values for the axes and writes them to the position, rotation or scale of
 * transforms. Initialize finds the targets, OnBegin notes where they start if the node is
 * relative, and each OnUpdate evaluates the node once and gives the result to all targets that
 * still exist. The shared base class does this walk, while its subclasses decide what a start
 * value is and how it combines with the new one. An axis without a value is left alone by some of
 * them and counts as zero for others.
 */
#include "media/animator/transform_nodes.h"

#include "engine/transform.h"
#include "media/animator/kelm_animator_utils.h"

namespace media {
namespace {

using engine::Quaternion;
using engine::Transform;
using engine::Vector3;

class ATransformAnimation : public IKelmAnimation {
 public:
  explicit ATransformAnimation(const ATransformXYZNode& node) : _node(node) {}

  void Initialize(Transform& root) override {
    _transforms = KelmAnimatorUtils::FindComponents<Transform>(root, _node.transformPaths);
    // One slot for each target, at the same index, as the later loops pair the two lists by index.
    _defaultValues.resize(_transforms.size());
  }
  void OnBegin(Transform&) override {
    if (!_node.relativeCoords) return;
    for (size_t i = 0; i < _transforms.size(); ++i) {
      if (_transforms[i]) _defaultValues[i] = GetDefaultValue(*_transforms[i]);
    }
  }
  void OnUpdate(float time, Transform&) override {
    const Vector3Map value = _node.Evaluate(time);
    for (size_t i = 0; i < _transforms.size(); ++i) {
      // A target may have been destroyed since Initialize; the others go on moving.
      Transform* target = _transforms[i].Get();
      if (!target) continue;
      _node.localCoords ? SetLocal(_defaultValues[i], value, *target)
                        : SetWorld(_defaultValues[i], value, *target);
    }
  }

 protected:
  virtual Vector3 GetDefaultValue(const Transform& target) const = 0;
  virtual void SetWorld(Vector3 start, const Vector3Map& value, Transform& target) const = 0;
  virtual void SetLocal(Vector3 start, const Vector3Map& value, Transform& target) const = 0;

 private:
  // A reference, not a copy: the node has to outlive the animation. Its values are read anew at
  // each update, but its paths only in Initialize.
  const ATransformXYZNode& _node;
  std::vector<engine::Ref<Transform>> _transforms;
  std::vector<Vector3> _defaultValues;
};

class PositionAnimation final : public ATransformAnimation {
 public:
  using ATransformAnimation::ATransformAnimation;

 protected:
  Vector3 GetDefaultValue(const Transform& target) const override { return target.LocalPosition(); }
  // The start is a local position, so the parent's present place carries it into the world before
  // the value is added. With an unturned, unscaled parent at x = 10, a start of 1 and a value of
  // 2, the target lands at 13. An axis without a value adds nothing.
  void SetWorld(Vector3 start, const Vector3Map& value, Transform& target) const override {
    Vector3 position = target.Parent() ? target.Parent()->ToWorld(start) : start;
    value.Add(position);
    target.Position(position);
  }
  // The start isn't used, so relativeCoords makes no difference here. Axes without a value keep
  // what the target has now.
  void SetLocal(Vector3, const Vector3Map& value, Transform& target) const override {
    Vector3 position = target.LocalPosition();
    value.Merge(position);
    target.LocalPosition(position);
  }
};

class RotationAnimation final : public ATransformAnimation {
 public:
  using ATransformAnimation::ATransformAnimation;

 protected:
  Vector3 GetDefaultValue(const Transform& target) const override {
    return target.LocalEulerAngles();
  }
  void SetWorld(Vector3 start, const Vector3Map& value, Transform& target) const override {
    // The map converts to a vector with 0 for missing axes, so these stay at their start angle.
    const Quaternion rotation = Quaternion::Euler(start + value);
    // The order of the factors matters: with the parent's rotation on the left, the angles are
    // meant within the parent's frame.
    target.Rotation(target.Parent() ? target.Parent()->Rotation() * rotation : rotation);
  }
  // Angles are added before they become a quaternion: a start of 90 and a value of 30 give 120. An
  // axis without a value returns to its start, whatever else has turned it meanwhile.
  void SetLocal(Vector3 start, const Vector3Map& value, Transform& target) const override {
    target.LocalRotation(Quaternion::Euler(start + value));
  }
};

class ScaleAnimation final : public ATransformAnimation {
 public:
  using ATransformAnimation::ATransformAnimation;

 protected:
  Vector3 GetDefaultValue(const Transform& target) const override { return target.LocalScale(); }
  // Scale is set locally in both modes, and the start isn't used in either.
  void SetWorld(Vector3 start, const Vector3Map& value, Transform& target) const override {
    SetLocal(start, value, target);
  }
  void SetLocal(Vector3, const Vector3Map& value, Transform& target) const override {
    Vector3 scale = target.LocalScale();
    value.Merge(scale);
    target.LocalScale(scale);
  }
};

}  // namespace

// Axes that are switched off stay empty, which tells the caller to treat them as having no value.
// The overall types fill all three axes and don't look at the switches. With ConstantByAxis, only
// X enabled and a range from 0 to 4, a time of 0.5 gives x = 2 and nothing for y and z.
Vector3Map XYZ_KANode::Evaluate(float time) const {
  Vector3Map value;
  switch (type) {
    case EAnimationType::ConstantOverall:
      value.x = value.y = value.z = rangeOverall.At(time);
      return value;
    case EAnimationType::ConstantByAxis:
      if (enabledRangeX) value.x = rangeX.At(time);
      if (enabledRangeY) value.y = rangeY.At(time);
      if (enabledRangeZ) value.z = rangeZ.At(time);
      return value;
    case EAnimationType::CurveOverall:
      value.x = value.y = value.z = curveOverall.Evaluate(time);
      return value;
    case EAnimationType::CurveByAxis:
      if (enabledCurveX) value.x = curveX.Evaluate(time);
      if (enabledCurveY) value.y = curveY.Evaluate(time);
      if (enabledCurveZ) value.z = curveZ.Evaluate(time);
      return value;
  }
  throw std::out_of_range(engine::Format("No such animation type: {0}", type));
}

std::shared_ptr<IKelmAnimation> PositionCurveXYZNode::Create() const {
  return std::make_shared<PositionAnimation>(*this);
}
std::shared_ptr<IKelmAnimation> RotationXYZNode::Create() const {
  return std::make_shared<RotationAnimation>(*this);
}
std::shared_ptr<IKelmAnimation> ScaleXYZNode::Create() const {
  return std::make_shared<ScaleAnimation>(*this);
}

}  // namespace media
