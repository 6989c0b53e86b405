/*
 * Turns the listed bones towards a focus point in each IK pass of the animator, or lets them ease
 * back to the pose it plays. FocusOn and DeFocus only set state, which the next pass reads. A pass
 * collects one wanted rotation for each bone, limited by ClampDirection, then blends the rotations
 * shown last towards these and writes them. Both rotation lists go by the index of bodyBones, so
 * that list must keep its length and order after Initialize.
 */
#include "presentation/characters/focus_on_target_ik_view_behavior.h"

#include "engine/time.h"
#include "engine/transform.h"

namespace presentation {
namespace {

using engine::Quaternion;
using engine::Transform;
using engine::Vector3;

// Takes away the part of the vector along the normal. Dividing by the squared length lets the
// normal have any length, and one of almost zero leaves the vector as it is.
Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) {
  const float length = normal.SqrMagnitude();
  if (length < std::numeric_limits<float>::min()) return vector;
  return vector - normal * (Dot(normal, vector) / length);
}

// In degrees, from -180 to 180, with the sign taken from the cross product: from (0, 0, 1) to (1,
// 0, 0) around (0, 1, 0) is 90, and the way back is -90.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
  const float lengths = std::sqrt(from.SqrMagnitude() * to.SqrMagnitude());
  if (lengths < 1e-15f) return 0;
  // Rounding can carry the cosine a little past 1, where acos would give NaN.
  const float angle =
      std::acos(engine::Clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * engine::RadiansToDegrees;
  return Dot(axis, Cross(from, to)) < 0 ? -angle : angle;
}

}  // namespace

void FocusOnTargetIKViewBehavior::Initialize(engine::SceneObject& object) {
  _transform = object.Transform();
  // Without an animator nothing is subscribed, so no pass ever runs.
  if (!animator) return;
  _subscriptions.Add(animator->OnAnimatorIK().Subscribe([this](int32_t) { OnAnimatorIK(); }));
  for (const BodyBone& bone : bodyBones) {
    const Transform* transform = animator->BoneTransform(bone.humanBodyBones);
    // A missing bone still takes its place in the list, else the indices of those after it would
    // shift.
    _newBoneRotations.push_back(transform ? transform->LocalRotation() : Quaternion());
  }
  // Blending begins from the present pose, so the first pass makes no jump.
  _lastBoneRotations = _newBoneRotations;
}

void FocusOnTargetIKViewBehavior::FocusOn(Vector3 worldPoint) {
  _focusPoint = worldPoint;
  _isFocusOn = true;
}

void FocusOnTargetIKViewBehavior::OnAnimatorIK() {
  // All bones are read before one is turned, as each turns those above it. The first pass still
  // holds what they were at the start.
  for (const BodyBone& bone : bodyBones) {
    const Transform* transform = animator->BoneTransform(bone.humanBodyBones);
    // A body may lack some.
    _newBoneRotations.push_back(!transform   ? Quaternion()
                                : _isFocusOn ? FocusedRotation(bone, *transform)
                                             : transform->LocalRotation());
  }
  // A share of the way that is left, not of the whole: at 0.02 seconds a frame and a smoothness of
  // 5 it is a tenth, so the turn slows down as it nears its end.
  const float part = engine::Time::Delta() * focusSmooth;
  for (size_t i = 0; i < _lastBoneRotations.size(); ++i) {
    _lastBoneRotations[i] = Blend(_lastBoneRotations[i], _newBoneRotations[i], part);
    animator->SetBoneLocalRotation(bodyBones[i].humanBodyBones, _lastBoneRotations[i]);
  }
  // The next pass appends from index 0 again.
  _newBoneRotations.clear();
}

Quaternion FocusOnTargetIKViewBehavior::FocusedRotation(const BodyBone& bone,
                                                        const Transform& transform) const {
  const Quaternion present = transform.LocalRotation();
  if (bone.weight <= 0) return present;
  const Vector3 direction =
      transform.DirectionToLocal((_focusPoint - transform.Position()).Normalized());
  const Vector3 forward = transform.DirectionToLocal(_transform->Forward());
  const Quaternion turn = Quaternion::FromTo(
      forward, ClampDirection(transform, direction, bone.horizontalRange, bone.verticalRange));
  // On both sides: a body that is bent already bends further.
  return Blend(present, present * turn * present, bone.weight);
}

Vector3 FocusOnTargetIKViewBehavior::ClampDirection(const Transform& boneTransform, Vector3 lookDir,
                                                    engine::Vector2 horizontalRange,
                                                    engine::Vector2 verticalRange) const {
  const Vector3 forward = boneTransform.DirectionToLocal(_transform->Forward());
  const Vector3 right = boneTransform.DirectionToLocal(_transform->Right());
  const Vector3 up = boneTransform.DirectionToLocal(_transform->Up());
  const float ahead = Dot(lookDir, forward);
  // Flips only the part along forward: with forward (0, 0, 1), the direction (0.8, 0, -0.6)
  // becomes (0.8, 0, 0.6).
  if (ahead < 0) lookDir = lookDir - forward * (2 * ahead);

  const auto angleAround = [&](Vector3 axis, engine::Vector2 range) {
    // Projecting first leaves only the turn around this axis, which is then limited by itself: 80
    // degrees in a range of -60 to 60 become 60, and a range of 0 to 0 allows no turn.
    const float angle = SignedAngle(forward, ProjectOnPlane(lookDir, axis).Normalized(), axis);
    return Quaternion::AngleAxis(engine::Clamp(angle, range.x, range.y), axis);
  };
  return angleAround(up, horizontalRange) * angleAround(right, verticalRange) * forward;
}

}  // namespace presentation
