// Turns a character's spine and head to what it works on, on top of what the animator plays.
#pragma once

#include <vector>

#include "engine/animator.h"
#include "world/view_behaviors.h"

namespace presentation {

struct BodyBone {
  engine::HumanBodyBone humanBodyBones{};
  float weight = 0;               // its share of the turn
  engine::Vector2 verticalRange;  // degrees, least and most
  engine::Vector2 horizontalRange;
};

class FocusOnTargetIKViewBehavior : public world::IFocusOnTargetIKViewBehavior {
 public:
  engine::Ref<engine::Animator> animator;
  float focusSmooth = 5;  // part of the way, each second
  engine::Vector3 lookHeight;
  std::vector<BodyBone> bodyBones{{engine::HumanBodyBone::Spine, 0.25f, {}, {}},
                                  {engine::HumanBodyBone::Chest, 0.45f, {}, {}},
                                  {engine::HumanBodyBone::UpperChest, 0.65f, {}, {}},
                                  {engine::HumanBodyBone::Head, 0.65f, {}, {}}};

  void Initialize(engine::SceneObject& object) override;
  engine::Vector3 LookHeight() const override { return lookHeight; }
  void FocusOn(engine::Vector3 worldPoint) override;
  // The body eases back.
  void DeFocus() override { _isFocusOn = false; }

  // All in the bone's space. Points behind the character are mirrored to its front.
  engine::Vector3 ClampDirection(const engine::Transform& boneTransform, engine::Vector3 lookDir,
                                 engine::Vector2 horizontalRange,
                                 engine::Vector2 verticalRange) const;

 private:
  void OnAnimatorIK();
  engine::Quaternion FocusedRotation(const BodyBone& bone,
                                     const engine::Transform& transform) const;

  std::vector<engine::Quaternion> _newBoneRotations, _lastBoneRotations;
  engine::Ref<engine::Transform> _transform;
  bool _isFocusOn = false;
  engine::Vector3 _focusPoint;
  engine::SubscriptionSet _subscriptions;
};

}  // namespace presentation
