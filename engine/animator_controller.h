// What an animator plays: clips, and the state machine that chooses among them. Controllers are
// settings assets:
//
//   {"parameters": [{"name": "walking", "type": "bool"}, {"name": "pace", "type": "float"}],
//    "layers": [{"name": "Base", "states": [
//      {"name": "Idle", "clip": "Idle", "transitions": [
//        {"to": "Walk", "conditions": [{"parameter": "walking"}]}]},
//      {"name": "Walk", "clip": "Walk", "speedParameter": "pace", "transitions": [...]}]}],
//    "clips": [{"name": "Walk", "length": 0.8, "tracks": [
//      {"path": "Body/Leg", "rotation": [[0, 30, 0, 0], [0.4, -30, 0, 0], [0.8, 30, 0, 0]]}]}]}
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/json.h"

namespace engine {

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

}  // namespace engine
