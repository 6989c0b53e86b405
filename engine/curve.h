// Values and colours over time, as designers draw them.
#pragma once

#include <vector>

#include "engine/math.h"

namespace engine {

class Json;

// Smooth between its keys, constant outside them. In JSON a list of keys [time, value] or
// [time, value, slope before, slope after]; without slopes it runs smoothly through its neighbours.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0;
    float slopeBefore = 0, slopeAfter = 0;
    friend bool operator==(const Key&, const Key&) = default;
  };

  Curve() = default;
  // Put in order of time; at one time the later key holds from there on.
  explicit Curve(std::vector<Key> keys);
  static Curve Line(float startTime, float startValue, float endTime, float endValue);
  static Curve Constant(float value);
  // Through these values, with the slopes that suit their neighbours; times go forward.
  static Curve Smooth(std::vector<Key> keys);

  // 0 without keys.
  float Evaluate(float time) const;
  const std::vector<Key>& Keys() const { return _keys; }
  float Duration() const { return _keys.empty() ? 0 : _keys.back().time; }
  friend bool operator==(const Curve&, const Curve&) = default;

 private:
  std::vector<Key> _keys;
};
void ReadJson(const Json& json, Curve& curve);
Json WriteJson(const Curve& curve);

// Linear between its keys. Colour and alpha have keys of their own; without any it is white.
struct Gradient {
  struct ColorKey {
    Color color;
    float time = 0;
    template <class V>
    void Fields(V& v) {
      v("color", color);
      v("time", time);
    }
  };
  struct AlphaKey {
    float alpha = 1;
    float time = 0;
    template <class V>
    void Fields(V& v) {
      v("alpha", alpha);
      v("time", time);
    }
  };

  std::vector<ColorKey> colorKeys;  // in order of time, as the alpha keys
  std::vector<AlphaKey> alphaKeys;

  Color Evaluate(float time) const;
  template <class V>
  void Fields(V& v) {
    v("colorKeys", colorKeys);
    v("alphaKeys", alphaKeys);
  }
};

}  // namespace engine
