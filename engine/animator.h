// Plays clips on an object's children, chosen by a state machine that the game steers with
// parameters. Controllers are settings assets:
//
//   {"parameters": [{"name": "walking", "type": "bool"}, {"name": "pace", "type": "float"}],
//    "layers": [{"name": "Base", "states": [
//      {"name": "Idle", "clip": "Idle", "transitions": [
//        {"to": "Walk", "conditions": [{"parameter": "walking"}]}]},
//      {"name": "Walk", "clip": "Walk", "speedParameter": "pace", "transitions": [...]}]}],
//    "clips": [{"name": "Walk", "length": 0.8, "tracks": [
//      {"path": "Body/Leg", "rotation": [[0, 30, 0, 0], [0.4, -30, 0, 0], [0.8, 30, 0, 0]]}]}]}
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets.h"
#include "engine/enum_names.h"
#include "engine/events.h"
#include "engine/json.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {

class Animator;

struct AnimationClip {
  // One child's movement, in its parent's space: keys of time and values, smooth in between.
  struct Track {
    std::string path;  // "Hips/Spine"; empty for the animator's own object
    std::vector<std::vector<float>> position, rotation, scale;  // [time, x, y, z], in degrees
    std::vector<std::vector<float>> alpha;                      // [time, alpha] of a canvas group
    template <class V>
    void Fields(V& v) {
      v("path", path);
      v("position", position);
      v("rotation", rotation);
      v("scale", scale);
      v("alpha", alpha);
    }
  };

  std::string name;
  float length = 1;  // seconds
  bool loop = true;
  std::vector<Track> tracks;
  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("length", length);
    v("loop", loop);
    v("tracks", tracks);
  }
};

struct AnimatorController : SettingsAsset {
  struct Parameter {
    std::string name;
    std::string type = "float";  // or "int", "bool", "trigger"
    float value = 0;
    template <class V>
    void Fields(V& v) {
      v("name", name);
      v("type", type);
      v("value", value);
    }
  };
  struct Condition {
    std::string parameter;
    bool is = true;                             // of a bool or trigger
    std::optional<float> above, below, equals;  // of a number
    template <class V>
    void Fields(V& v) {
      v("parameter", parameter);
      v("is", is);
      v("above", above);
      v("below", below);
      v("equals", equals);
    }
  };
  struct Transition {
    std::string to;
    std::vector<Condition> conditions;  // all of them
    // Not before this part of the clip has played; without conditions and this, at its end.
    std::optional<float> exitTime;
    float duration = 0.15f;  // of the blend, seconds
    template <class V>
    void Fields(V& v) {
      v("to", to);
      v("conditions", conditions);
      v("exitTime", exitTime);
      v("duration", duration);
    }
  };
  struct State {
    std::string name;
    std::string clip;
    float speed = 1;
    std::string speedParameter;  // times the speed
    std::vector<Transition> transitions;
    std::vector<Json> behaviours;  // each with its "type"
    template <class V>
    void Fields(V& v) {
      v("name", name);
      v("clip", clip);
      v("speed", speed);
      v("speedParameter", speedParameter);
      v("transitions", transitions);
      v("behaviours", behaviours);
    }
  };
  struct Layer {
    std::string name;
    float weight = 1;
    std::vector<State> states;               // starts in the first
    std::vector<Transition> anyTransitions;  // from every other state, looked at first
    template <class V>
    void Fields(V& v) {
      v("name", name);
      v("weight", weight);
      v("states", states);
      v("anyTransitions", anyTransitions);
    }
  };

  std::vector<Parameter> parameters;
  std::vector<Layer> layers;
  std::vector<AnimationClip> clips;
  template <class V>
  void Fields(V& v) {
    v("parameters", parameters);
    v("layers", layers);
    v("clips", clips);
  }
};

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
  struct Binding;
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
  std::unique_ptr<Binding> _binding;
  Signal<int32_t> _onAnimatorIK;
};

}  // namespace engine
