/*
 * Moves an object and its children through poses taken from clips. In the animation step of a
 * frame, Animation calls Animate on the active animators, and after all of them raises
 * OnAnimatorIK. Animate binds the controller on first use, lets Advance take each layer through
 * time, transitions and behaviours, then mixes the layers' poses over the rest pose and writes the
 * result. Behaviours run in the middle of this and may set another controller, so the code holds
 * on to the old one and stops once it sees the change.
 */
#include "engine/animator.h"

#include "engine/animator_binding.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {
namespace {

using Aspect = AnimatorBinding::Aspect;
using Condition = AnimatorBinding::Condition;
using Sample = AnimatorBinding::Sample;
using Transition = AnimatorBinding::Transition;

std::map<std::string, StateBehaviourFactory, std::less<>>& BehaviourFactories() {
  // Made on first use, so that code which registers before main starts finds it ready.
  static std::map<std::string, StateBehaviourFactory, std::less<>> factories;
  return factories;
}

Transform* FindByName(const SceneObject& object, std::string_view name) {
  // The object itself comes first, then each child with all below it. The first match wins when a
  // name occurs twice.
  if (object.Name() == name) return &object.Transform();
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    if (Transform* found = FindByName(object.Child(i), name)) return found;
  }
  return nullptr;
}

}  // namespace

void RegisterStateBehaviour(std::string typeName, StateBehaviourFactory factory) {
  // A second registration under the same name replaces the first.
  BehaviourFactories()[std::move(typeName)] = factory;
}

// Animators in the frame: all poses first, then all that bend them.
class Animation {
 public:
  static Animation& Current() { return Application::Current().Module<Animation>(); }

  Animation() {
    (void)Application::Current().OnStep(FrameStep::Animation, [this] {
      // A copy, because behaviours and listeners may enable or disable animators, which changes
      // the list during the loops. One enabled meanwhile waits for the next frame.
      _running.assign(animators.begin(), animators.end());
      for (const auto& animator : _running) {
        if (animator && animator->IsActive()) Guarded([&] { animator->Animate(Time::Delta()); });
      }
      // A loop of its own, so that a listener finds the poses of the other animators done as well.
      for (const auto& animator : _running) {
        if (animator && animator->IsActive()) animator->_onAnimatorIK.Raise(0);
      }
    });
  }

  std::vector<Animator*> animators;

 private:
  std::vector<Ref<Animator>> _running;  // of this frame
};

struct Animator::LayerState {
  float weight = 1;
  size_t state = 0;
  bool entered = false;
  float time = 0;  // in lengths of the clip
  // In seconds. The pose before is mixed in while blended is the smaller one, so two zeros mean no
  // blending.
  float blended = 0, blendDuration = 0;
  // Each has one sample per target of the binding. A transition copies pose into from, and
  // nextPose is filled and then swapped with pose, which reuses its memory.
  std::vector<Sample> from, pose, nextPose;
  // Of every state, made when first entered.
  std::vector<std::vector<std::unique_ptr<AnimatorStateBehaviour>>> behaviours;

  void PassTime(const AnimatorBinding::State& current, const std::vector<float>& parameters,
                float seconds);
  // Null while the state stays.
  const Transition* DueTransition(const AnimatorBinding::Layer& bound,
                                  const std::vector<float>& parameters) const;
  void UpdatePose(const AnimatorBinding& binding, const AnimatorBinding::Clip* clip);
};

void Animator::LayerState::PassTime(const AnimatorBinding::State& current,
                                    const std::vector<float>& parameters, float seconds) {
  float speed = current.speed;
  if (current.speedParameter) {
    const size_t i = *current.speedParameter;
    // A speed parameter that the controller lacks has an index past the end. It reads as 0, and
    // the state stands still.
    const float parameter = i < parameters.size() ? parameters[i] : 0;
    speed = AnimatorBinding::UsableSpeed(speed * AnimatorBinding::UsableSpeed(parameter));
  }
  const AnimatorBinding::Clip* clip = current.clip;
  // Half a second at speed 2 in a clip of 4 seconds adds 0.25. Without a clip, or with one of no
  // length, time counts seconds.
  time += seconds * speed / (clip && clip->length > 0 ? clip->length : 1);
  blended += seconds;
}

// The transitions from any state go before the state's own, and within a list the first that is
// due wins. Without conditions the exit time alone decides. The parameter indices are in range,
// because Resolve drops transitions that name unknown ones.
const Transition* Animator::LayerState::DueTransition(const AnimatorBinding::Layer& bound,
                                                      const std::vector<float>& parameters) const {
  const auto isDue = [&](const Transition& transition) {
    return time >= transition.exitTime &&
           std::ranges::all_of(transition.conditions, [&](const Condition& condition) {
             return condition.IsMet(parameters[condition.parameter]);
           });
  };
  for (const Transition& transition : bound.anyTransitions) {
    // Without the first test a state would be entered anew in every frame in which its conditions
    // hold.
    if (transition.to != state && isDue(transition)) return &transition;
  }
  for (const Transition& transition : bound.states[state].transitions) {
    if (isDue(transition)) return &transition;
  }
  return nullptr;
}

// After a transition it still has a part of the pose before.
void Animator::LayerState::UpdatePose(const AnimatorBinding& binding,
                                      const AnimatorBinding::Clip* clip) {
  nextPose.assign(pose.size(), {});
  if (clip) {
    // A time of 2.25 gives 0.25 in a loop. A clip that doesn't loop stays at its end from 1 on.
    const float part = clip->loop ? time - std::floor(time) : Clamp01(time);
    for (const AnimatorBinding::Channel& channel : clip->channels) {
      const float at = part * clip->length;
      Sample& sample = nextPose[channel.target];
      sample.vector = {channel.curves[0].Evaluate(at), channel.curves[1].Evaluate(at),
                       channel.curves[2].Evaluate(at)};
      if (binding.targets[channel.target].aspect == Aspect::Rotation) {
        // The curves hold angles, but poses are mixed by rotation, so both are filled in.
        sample.rotation = Quaternion::Euler(sample.vector);
      }
      sample.presence = 1;
    }
  }
  // At 0.1 of 0.4 seconds the new pose counts for a quarter. The test also keeps a duration of 0
  // from being divided by.
  if (blended < blendDuration) {
    for (size_t i = 0; i < nextPose.size(); ++i) {
      nextPose[i] = Sample::Blend(from[i], nextPose[i], blended / blendDuration);
    }
  }
  pose.swap(nextPose);
}

// Defined here, where LayerState and AnimatorBinding are whole types. The header only declares
// them, and its members need them whole to be destroyed.
Animator::Animator() = default;
Animator::~Animator() = default;
Animator::Animator(std::shared_ptr<const AnimatorController> controller) {
  Controller(std::move(controller));
}

void Animator::Controller(std::shared_ptr<const AnimatorController> controller) {
  // Setting the same one again doesn't restart it.
  if (controller == _controller) return;
  // One of its state behaviours may be asking.
  KeepUntilFrameEnd(std::make_shared<std::vector<LayerState>>(std::move(_layers)));
  _layers.clear();
  _controller = std::move(controller);
  // It points into the controller that made it, so it can't serve another. The next Animate makes
  // a new one.
  _binding.reset();
  _values.clear();
  _hashes.clear();
  if (!_controller) return;
  for (const auto& parameter : _controller->parameters) {
    // Values and hashes stay in the controller's order, since conditions find their parameter by
    // its index there.
    _values.push_back(parameter.value);
    _hashes.push_back(AnimatorParameter(parameter.name).hash);
  }
  for (const auto& layer : _controller->layers) {
    _layers.emplace_back().weight = layer.weight;
    _layers.back().behaviours.resize(layer.states.size());
  }
}

size_t Animator::IndexOf(AnimatorParameter parameter) const {
  return std::ranges::find(_hashes, parameter.hash) - _hashes.begin();
}
void Animator::Set(AnimatorParameter parameter, float value) {
  if (const size_t i = IndexOf(parameter); i < _values.size()) _values[i] = value;
}
void Animator::SetInteger(AnimatorParameter parameter, int32_t value) {
  // A float holds whole numbers exactly up to 16777216, which is the range to stay in.
  Set(parameter, static_cast<float>(value));
}
float Animator::GetFloat(AnimatorParameter parameter) const {
  const size_t i = IndexOf(parameter);
  return i < _values.size() ? _values[i] : 0;
}

int32_t Animator::LayerCount() const {
  return static_cast<int32_t>(_layers.size());
}
float Animator::LayerWeight(int32_t layer) const {
  return layer >= 0 && layer < LayerCount() ? _layers[layer].weight : 0;
}
void Animator::LayerWeight(int32_t layer, float weight) {
  // The comparison turns NaN into 0 as well. The first layer keeps its weight for reading, but
  // Animate always counts it as 1.
  if (layer >= 0 && layer < LayerCount()) _layers[layer].weight = weight > 0 ? Clamp01(weight) : 0;
}
std::string Animator::CurrentState(int32_t layer) const {
  if (layer < 0 || layer >= LayerCount() || !_layers[layer].entered) return "";
  return _controller->layers[layer].states[_layers[layer].state].name;
}

Transform* Animator::BoneTransform(HumanBodyBone bone) const {
  Ref<engine::Transform>& found = _bones.at(static_cast<size_t>(bone));
  // Found once and then kept. While there is none, each call searches the whole tree again.
  if (!found) found = FindByName(Owner(), ToText(bone));
  return found.Get();
}
void Animator::SetBoneLocalRotation(HumanBodyBone bone, Quaternion rotation) {
  if (engine::Transform* transform = BoneTransform(bone)) transform->LocalRotation(rotation);
}

void Animator::OnEnabled() {
  Animation::Current().animators.push_back(this);
}
void Animator::OnDisabled() {
  std::erase(Animation::Current().animators, this);
}

void Animator::Bind() {
  // The binding takes the rest pose from the transforms as they are now, so this must come before
  // the first pose is written.
  _binding = std::make_unique<AnimatorBinding>(Owner(), *_controller);
  // What a listener bent in the last frame must go back, even if no clip moves it.
  for (const auto& [bone, name] : NamesOfEnum(HumanBodyBone())) {
    engine::Transform* transform = BoneTransform(bone);
    // With a transform given, the path isn't compared, so a bone that a clip already turns keeps
    // its one target.
    if (transform) _binding->FindTarget("", Aspect::Rotation, transform);
  }
  // Only now is the number of targets final, as the bones may have added some.
  for (LayerState& layer : _layers) layer.pose.assign(_binding->targets.size(), {});
}

void Animator::Animate(float seconds) {
  const std::shared_ptr<const AnimatorController> controller = _controller;
  if (!controller) return;
  if (!_binding) Bind();
  for (size_t i = 0; i < _layers.size(); ++i) {
    if (!controller->layers[i].states.empty()) Advance(i, seconds);
    if (_controller != controller) return;  // a behaviour gave it another
  }
  for (size_t i = 0; i < _binding->targets.size(); ++i) {
    Sample sample = _binding->targets[i].rest;
    for (const LayerState& layer : _layers) {
      const float weight = &layer == &_layers.front() ? 1 : layer.weight;
      const Sample& over = layer.pose[i];
      // With the first layer at 10 and a second at 20 of weight 0.5, the result is 15. A presence
      // below 1 draws the layer's part down in the same way.
      if (over.presence > 0) sample = Sample::Blend(sample, over, weight * over.presence);
      sample.presence = 1;
    }
    // Targets that no layer moves are written too, and so go back to rest.
    _binding->targets[i].Write(sample);
  }
}

void Animator::Advance(size_t index, float seconds) {
  // Held here, because settings belongs to it and a behaviour may make the animator let go of it.
  const std::shared_ptr<const AnimatorController> controller = _controller;
  const AnimatorController::Layer& settings = controller->layers[index];
  const AnimatorBinding::Layer& bound = _binding->layers[index];
  LayerState& layer = _layers[index];
  if (!layer.entered) {
    // The first frame enters state 0 at time 0, with no transition and no blending.
    Enter(layer, settings, 0);
  } else {
    layer.PassTime(bound.states[layer.state], _values, seconds);
    if (const Transition* next = layer.DueTransition(bound, _values)) {
      // Used up before Enter, so that a trigger set by a behaviour on entering stays for later.
      for (const Condition& condition : next->conditions) {
        if (condition.isTrigger) _values[condition.parameter] = 0;
      }
      // The pose as last shown, even if that was itself half blended, so a transition cut short
      // doesn't jump.
      layer.from = layer.pose;
      layer.blended = 0;
      layer.blendDuration = next->duration;
      Enter(layer, settings, next->to);
    }
  }
  if (_controller != controller) return;
  for (const auto& behaviour : layer.behaviours[layer.state]) {
    // Also runs in the frame that entered the state, then with time 0.
    Guarded([&] { behaviour->OnStateUpdate(*this, layer.time); });
    if (_controller != controller) return;
  }
  layer.UpdatePose(*_binding, bound.states[layer.state].clip);
}

void Animator::Enter(LayerState& layer, const AnimatorController::Layer& settings, size_t state) {
  const std::shared_ptr<const AnimatorController> controller = _controller;
  // The old state's behaviours end while it is still the current one, so CurrentState names it to
  // them.
  if (layer.entered) {
    for (const auto& behaviour : layer.behaviours[layer.state]) {
      Guarded([&] { behaviour->OnStateExit(*this); });
      if (_controller != controller) return;
    }
  }
  // Set before OnStateEnter is called, so that behaviours already see the new state.
  layer.entered = true;
  layer.state = state;
  layer.time = 0;
  auto& behaviours = layer.behaviours[state];
  // Made on the first entry and kept, so what an instance remembers lasts until the state is
  // entered again.
  if (behaviours.empty()) {
    for (const Json& json : settings.states[state].behaviours) {
      const std::string type = FromJson<std::string>(json["type"]);
      const auto factory = BehaviourFactories().find(type);
      if (factory == BehaviourFactories().end()) {
        LogError(Format("[Animator] No state behaviour is named {0}", type), this);
      } else {
        behaviours.push_back(factory->second(json));
      }
    }
  }
  for (const auto& behaviour : behaviours) {
    Guarded([&] { behaviour->OnStateEnter(*this); });
    if (_controller != controller) return;
  }
}

}  // namespace engine
