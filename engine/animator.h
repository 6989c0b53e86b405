// Plays clips on an object's children, chosen by a state machine that the game steers with
// parameters.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animator_controller.h"
#include "engine/enum_names.h"
#include "engine/events.h"
#include "engine/json.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {

class Animator;
class AnimatorBinding;

// Code on a state. Each animator has instances of its own.
class AnimatorStateBehaviour {
 public:
  virtual ~AnimatorStateBehaviour() = default;
  virtual void OnStateEnter(Animator&) {}
  // The time is 0 at the clip's start, 1 at its end, and grows on in loops.
  virtual void OnStateUpdate(Animator&, float /*normalizedTime*/) {}
  virtual void OnStateExit(Animator&) {}
};

using StateBehaviourFactory = std::unique_ptr<AnimatorStateBehaviour> (*)(const Json&);
void RegisterStateBehaviour(std::string typeName, StateBehaviourFactory factory);
// Controllers name it by its class; its Fields, if any, are read from there.
template <class T>
void RegisterStateBehaviour() {
  RegisterStateBehaviour(
      TypeName<T>(), [](const Json& json) -> std::unique_ptr<AnimatorStateBehaviour> {
        auto behaviour = std::make_unique<T>();
        if constexpr (requires(detail::FieldReader & v) { behaviour->Fields(v); }) {
          ReadValue(json, *behaviour);
        }
        return behaviour;
      });
}

enum class HumanBodyBone : int32_t { Spine = 0, Chest = 1, UpperChest = 2, Head = 3 };
ENUM_NAMES(HumanBodyBone, Spine, Chest, UpperChest, Head)

// A parameter by its name, or by the name's hash, which never changes.
struct AnimatorParameter {
  int32_t hash;

  static constexpr int32_t StringToHash(std::string_view name) {
    uint32_t hash = 2166136261u;
    for (const char c : name) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
    return static_cast<int32_t>(hash);
  }
  constexpr AnimatorParameter(int32_t hash) : hash(hash) {}
  constexpr AnimatorParameter(std::string_view name) : hash(StringToHash(name)) {}
  constexpr AnimatorParameter(const char* name) : hash(StringToHash(name)) {}
  AnimatorParameter(const std::string& name) : hash(StringToHash(name)) {}
};

// Runs in game time. While its object is inactive it rests, and goes on from there.
class Animator : public Component {
 public:
  Animator();
  explicit Animator(std::shared_ptr<const AnimatorController> controller);
  ~Animator() override;

  const std::shared_ptr<const AnimatorController>& Controller() const { return _controller; }
  // Starts from its first states.
  void Controller(std::shared_ptr<const AnimatorController> controller);

  // Parameters that the controller doesn't know are ignored, and read as 0.
  void SetFloat(AnimatorParameter parameter, float value) { Set(parameter, value); }
  void SetInteger(AnimatorParameter parameter, int32_t value);
  void SetBool(AnimatorParameter parameter, bool value) { Set(parameter, value ? 1.0f : 0.0f); }
  // Stays set until a transition uses it.
  void SetTrigger(AnimatorParameter parameter) { Set(parameter, 1); }
  float GetFloat(AnimatorParameter parameter) const;
  int32_t GetInteger(AnimatorParameter parameter) const { return ToInt32(GetFloat(parameter)); }
  bool GetBool(AnimatorParameter parameter) const { return GetFloat(parameter) != 0; }

  int32_t LayerCount() const;
  float LayerWeight(int32_t layer) const;
  void LayerWeight(int32_t layer, float weight);
  // Empty before the first frame.
  std::string CurrentState(int32_t layer = 0) const;

  // The child of that name; null when the model has none.
  engine::Transform* BoneTransform(HumanBodyBone bone) const;
  // Only from OnAnimatorIK: holds for this frame's pose.
  void SetBoneLocalRotation(HumanBodyBone bone, Quaternion rotation);
  // When the frame's poses are done, to bend them.
  Signal<int32_t>& OnAnimatorIK() { return _onAnimatorIK; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class Animation;
  struct LayerState;

  // Beyond the last one for unknown ones.
  size_t IndexOf(AnimatorParameter parameter) const;
  void Set(AnimatorParameter parameter, float value);
  void Bind();
  void Animate(float seconds);
  void Advance(size_t layer, float seconds);
  void Enter(LayerState& layer, const AnimatorController::Layer& settings, size_t state);

  std::shared_ptr<const AnimatorController> _controller;
  // Of the parameters, in the controller's order.
  std::vector<float> _values;
  std::vector<int32_t> _hashes;
  std::vector<LayerState> _layers;
  std::unique_ptr<AnimatorBinding> _binding;
  mutable std::array<Ref<engine::Transform>, NamesOfEnum(HumanBodyBone()).size()> _bones;
  Signal<int32_t> _onAnimatorIK;
};

}  // namespace engine
