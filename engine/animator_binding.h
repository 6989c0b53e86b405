// A controller's state machine and clips, their names resolved to places and to the objects below
// one animator. For the engine's own sources.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/animator_controller.h"
#include "engine/curve.h"
#include "engine/math.h"
#include "engine/ref.h"

namespace engine {

class CanvasGroup;
class SceneObject;
class Transform;

class AnimatorBinding {
 public:
  enum class Aspect : uint8_t { Position, Rotation, Scale, Alpha };

  // One aspect of a pose, and how far the pose concerns it at all.
  struct Sample {
    Vector3 vector;
    Quaternion rotation;
    float presence = 0;

    static Sample Blend(const Sample& from, const Sample& to, float t);
  };

  struct Target {
    std::string path;
    Aspect aspect;
    Ref<Transform> transform;
    Ref<CanvasGroup> group;
    Sample rest;

    void Write(const Sample& sample) const;
  };

  struct Channel {
    size_t target;
    Curve curves[3];
  };
  struct Clip {
    float length;
    bool loop;
    std::vector<Channel> channels;
  };

  struct Condition {
    size_t parameter;
    bool isFlag, isTrigger;
    const AnimatorController::Condition* wanted;

    bool IsMet(float value) const;
  };
  struct Transition {
    size_t to;
    float exitTime, duration;
    std::vector<Condition> conditions;
  };
  struct State {
    const Clip* clip;  // may be none
    float speed;
    std::optional<size_t> speedParameter;
    std::vector<Transition> transitions;
  };
  struct Layer {
    std::vector<State> states;
    std::vector<Transition> anyTransitions;
  };

  AnimatorBinding(const SceneObject& root, const AnimatorController& controller);

  static float UsableSpeed(float speed);

  // The target's place. An object that is moved under two paths has one.
  size_t FindTarget(const std::string& path, Aspect aspect, Transform* transform);

  std::vector<Target> targets;
  std::vector<Clip> clips;    // in the controller's order
  std::vector<Layer> layers;  // as well

 private:
  void Add(Clip& clip, const SceneObject& root, const std::string& path, Aspect aspect,
           const std::vector<std::vector<float>>& keys);
};

}  // namespace engine
