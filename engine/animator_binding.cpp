/*
 * Turns the names in a controller into indices and scene objects once, so that playing needs no
 * search. Tracks become channels, each with three curves and the index of a target, which is one
 * aspect of one object and remembers its value at rest. Transitions and states get indices for
 * what they name. The Animator reads all this, mixes samples with Blend and hands the result to
 * Write. Conditions point into the controller, which therefore has to outlive the binding.
 */
#include "engine/animator_binding.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/text.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

// Faster than anything one could see; a clip asked to last no time at all gets this.
constexpr float TopSpeed = 100;

// Beyond the last one when there is none.
size_t PlaceOf(const auto& things, const std::string& name) {
  // An index equal to the size means not found, so callers compare it before they use it.
  return std::ranges::find(things, name,
                           [](const auto& thing) -> const std::string& { return thing.name; }) -
         things.begin();
}

// Without those that name what doesn't exist: they never happen.
std::vector<AnimatorBinding::Transition> Resolve(
    const AnimatorController& controller, const AnimatorController::Layer& layer,
    const std::vector<AnimatorController::Transition>& transitions) {
  std::vector<AnimatorBinding::Transition> all;
  for (const AnimatorController::Transition& transition : transitions) {
    AnimatorBinding::Transition bound{
        PlaceOf(layer.states, transition.to),
        transition.exitTime.value_or(transition.conditions.empty() ? 1.0f : 0.0f),
        transition.duration,
        {}};
    bool isPossible = bound.to < layer.states.size();
    for (const AnimatorController::Condition& condition : transition.conditions) {
      const size_t parameter = PlaceOf(controller.parameters, condition.parameter);
      isPossible = isPossible && parameter < controller.parameters.size();
      if (!isPossible) break;
      const std::string& type = controller.parameters[parameter].type;
      // Bools and triggers are compared as flags, other types as numbers. The pointer leads into
      // the controller's own condition.
      bound.conditions.push_back(
          {parameter, type == "bool" || type == "trigger", type == "trigger", &condition});
    }
    if (isPossible) all.push_back(std::move(bound));
  }
  return all;
}

}  // namespace

// When only one side is present its value is taken whole, and just the presence is mixed. From
// nothing to a present sample at 0.25 gives that sample with presence 0.25, and Animate then goes
// a quarter of the way from rest to it.
AnimatorBinding::Sample AnimatorBinding::Sample::Blend(const Sample& from, const Sample& to,
                                                       float t) {
  if (from.presence <= 0 || to.presence <= 0) {
    Sample only = from.presence > 0 ? from : to;
    only.presence = Lerp(from.presence, to.presence, t);
    return only;
  }
  return {Lerp(from.vector, to.vector, t), Slerp(from.rotation, to.rotation, t),
          Lerp(from.presence, to.presence, t)};
}

void AnimatorBinding::Target::Write(const Sample& sample) const {
  if (aspect == Aspect::Alpha) {
    // Alpha has a single number, kept in x.
    if (group) group->Alpha(sample.vector.x);
    return;
  }
  if (!transform) return;
  if (aspect == Aspect::Position) transform->LocalPosition(sample.vector);
  if (aspect == Aspect::Rotation) transform->LocalRotation(sample.rotation);
  if (aspect == Aspect::Scale) transform->LocalScale(sample.vector);
}

bool AnimatorBinding::Condition::IsMet(float value) const {
  if (isFlag) return (value != 0) == wanted->is;
  // Each limit that is given must hold, and the limits themselves are outside: above 1 and below 5
  // takes 3 but not 5.
  return (!wanted->above || value > *wanted->above) && (!wanted->below || value < *wanted->below) &&
         (!wanted->equals || value == *wanted->equals);
}

float AnimatorBinding::UsableSpeed(float speed) {
  // NaN becomes 1, and negative speeds become 0, so clips don't run backwards.
  return std::isnan(speed) ? 1 : Clamp(speed, 0.0f, TopSpeed);
}

// All clips are added before the layers, because states keep pointers to them, and a growing
// vector would move its elements.
AnimatorBinding::AnimatorBinding(const SceneObject& root, const AnimatorController& controller) {
  for (const AnimationClip& clip : controller.clips) {
    Clip& bound = clips.emplace_back(Clip{clip.length, clip.loop, {}});
    for (const AnimationClip::Track& track : clip.tracks) {
      Add(bound, root, track.path, Aspect::Position, track.position);
      Add(bound, root, track.path, Aspect::Rotation, track.rotation);
      Add(bound, root, track.path, Aspect::Scale, track.scale);
      Add(bound, root, track.path, Aspect::Alpha, track.alpha);
    }
  }
  for (const AnimatorController::Layer& layer : controller.layers) {
    Layer& bound = layers.emplace_back();
    bound.anyTransitions = Resolve(controller, layer, layer.anyTransitions);
    for (const AnimatorController::State& state : layer.states) {
      const size_t clip = PlaceOf(controller.clips, state.clip);
      // A state whose clip isn't found gets null and plays nothing, but its time and transitions
      // go on.
      bound.states.push_back({clip < clips.size() ? &clips[clip] : nullptr,
                              UsableSpeed(state.speed),
                              {},
                              Resolve(controller, layer, state.transitions)});
      if (!state.speedParameter.empty()) {
        // An unknown name gives an index past the end, which PassTime reads as 0.
        bound.states.back().speedParameter = PlaceOf(controller.parameters, state.speedParameter);
      }
    }
  }
}

// Gives clips that move the same aspect of the same object one shared target. Without a transform
// the path decides. A new target takes its rest value from the object as it is now, so it must be
// made before anything is posed.
size_t AnimatorBinding::FindTarget(const std::string& path, Aspect aspect, Transform* transform) {
  for (size_t i = 0; i < targets.size(); ++i) {
    const Target& target = targets[i];
    if (target.aspect != aspect) continue;
    if (transform ? target.transform == Ref<Transform>(transform) : target.path == path) return i;
  }
  Target& target = targets.emplace_back(Target{path, aspect, transform, nullptr, {}});
  target.rest.presence = 1;
  if (transform) {
    target.group = transform->Owner().GetComponent<CanvasGroup>();
    target.rest.rotation = transform->LocalRotation();
    target.rest.vector = aspect == Aspect::Position ? transform->LocalPosition()
                         : aspect == Aspect::Scale  ? transform->LocalScale()
                         : target.group             ? Vector3{target.group->Alpha(), 0, 0}
                                                    : Vector3();
  }
  return targets.size() - 1;
}

void AnimatorBinding::Add(Clip& clip, const SceneObject& root, const std::string& path,
                          Aspect aspect, const std::vector<std::vector<float>>& keys) {
  // An aspect without keys gets no channel, so the clip leaves it to the rest pose or other
  // layers.
  if (keys.empty()) return;
  SceneObject* object = path.empty() ? const_cast<SceneObject*>(&root) : root.Find(path);
  // The channel is still made, with a target that has no transform, and Write passes over it.
  if (!object) LogWarning(Format("[Animator] Nothing to animate at {0}", path), &root);
  Channel& channel = clip.channels.emplace_back(
      Channel{FindTarget(path, aspect, object ? &object->Transform() : nullptr), {}});
  for (size_t axis = 0; axis < 3; ++axis) {
    std::vector<Curve::Key> curve;
    for (const std::vector<float>& key : keys) {
      // A key is its time and then its values: 0.5, 10, 20 puts 10 on the first axis and 20 on the
      // second at 0.5, and adds nothing to the third.
      if (key.size() > axis + 1) curve.push_back({key[0], key[axis + 1]});
    }
    channel.curves[axis] = Curve::Smooth(std::move(curve));
  }
}

}  // namespace engine
