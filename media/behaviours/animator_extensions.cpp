/*
 * Answers questions about an animator's clips and parameters by scanning its controller's lists,
 * and starts keyed animations on scene objects. Both lookups of a clip's length go through
 * LengthOfFirst and differ only in their predicate. An animator without a controller counts as
 * having no clips and no parameters, so they give 0 or false.
 */
#include "media/behaviours/animator_extensions.h"

#include <algorithm>
#include <cctype>

#include "media/animator/kelm_animator.h"

namespace media {
namespace {

// The first match in the controller's order wins. A result of 0 can also be a matching clip of
// length 0.
template <class Predicate>
float LengthOfFirst(const engine::Animator& animator, Predicate predicate) {
  if (!animator.Controller()) return 0;
  for (const engine::AnimationClip& clip : animator.Controller()->clips) {
    if (predicate(clip.name)) return clip.length;
  }
  return 0;
}

// std::tolower is undefined for negative values, which a plain char may hold, hence the casts.
bool EqualLetters(char a, char b) {
  return std::tolower(static_cast<unsigned char>(a)) == std::tolower(static_cast<unsigned char>(b));
}

}  // namespace

float GetClipDuration(const engine::Animator& animator, std::string_view clipName) {
  return LengthOfFirst(animator, [&](const std::string& name) { return name == clipName; });
}

foundation::OrderedMap<std::string, float> GetClipsDuration(
    const engine::AnimatorController& controller) {
  foundation::OrderedMap<std::string, float> durations;
  for (const engine::AnimationClip& clip : controller.clips) {
    durations.TryAdd(clip.name, clip.length);
  }
  return durations;
}

float GetClipRequiredSpeed(const engine::Animator& animator, std::string_view clipName,
                           float durationS) {
  // A clip of 3 seconds that should last 1.5 gives 2; a missing clip gives 0. durationS must not
  // be 0.
  return GetClipDuration(animator, clipName) / durationS;
}

float GetAnimationDuration(const engine::Animator& animator, std::string_view name) {
  return LengthOfFirst(animator, [&](const std::string& clip) {
    // A search for an empty name returns an empty range, which would look like no match, so that
    // case is decided first and takes the first clip.
    return name.empty() || !std::ranges::search(clip, name, EqualLetters).empty();
  });
}

bool HasParameter(const engine::Animator& animator, std::string_view parameter) {
  return animator.Controller() &&
         std::ranges::count(animator.Controller()->parameters, parameter,
                            &engine::AnimatorController::Parameter::name) > 0;
}

bool TryKelmAnimatorPlay(const engine::SceneObject& object, const std::string& key,
                         std::function<void()> onComplete) {
  auto* animator = object.ActiveInHierarchy() ? object.GetComponent<KelmAnimator>() : nullptr;
  if (!animator) return false;
  animator->Play(key, std::move(onComplete));
  return true;
}

}  // namespace media
