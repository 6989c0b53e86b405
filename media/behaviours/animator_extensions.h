// What the game asks of animators and calls their parameters.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/animator.h"
#include "foundation/ordered_map.h"

namespace media {

struct AnimatorParams {
  static constexpr engine::AnimatorParameter AttackSpeed{"attackSpeed"};
  static constexpr engine::AnimatorParameter ComboIndex{"comboIndex"};
  static constexpr engine::AnimatorParameter Interact{"interact"};
  static constexpr engine::AnimatorParameter VelocityNorm{"VelocityNorm"};
};

// Seconds of the clip; 0 when the animator has none of exactly that name.
float GetClipDuration(const engine::Animator& animator, std::string_view clipName);
// Of all its clips, by exact name; the first of a name counts.
foundation::OrderedMap<std::string, float> GetClipsDuration(
    const engine::AnimatorController& controller);
// At which it lasts so long.
float GetClipRequiredSpeed(const engine::Animator& animator, std::string_view clipName,
                           float durationS);
// Of the first clip whose name contains this one, in whatever letter case.
float GetAnimationDuration(const engine::Animator& animator, std::string_view name);
bool HasParameter(const engine::Animator& animator, std::string_view parameter);

// False, and no call back, when the object is inactive or has no KelmAnimator.
bool TryKelmAnimatorPlay(const engine::SceneObject& object, const std::string& key,
                         std::function<void()> onComplete = nullptr);

}  // namespace media
