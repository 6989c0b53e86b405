/*
 * Finds values between keys, for curves with slopes and for gradients without, and turns curves
 * into JSON and back. Both kinds share EvaluateKeys, which needs keys in order of time: the Curve
 * constructor sorts them, while a Gradient relies on whoever fills its lists.
 */
#include "engine/curve.h"

#include "engine/json.h"

namespace engine {
namespace {

// The value at a time of something with keys: "between" mixes two neighbours.
template <class Key, class Value, class Between>
Value EvaluateKeys(const std::vector<Key>& keys, float time, Value Key::*value, Between between) {
  // Needs at least one key. The first key later than the time is next, so previous.time <= time <
  // next.time and the division below is never by zero. With keys at 0, 1, 1 and 2, time 1 takes
  // the second key at 1, with a fraction of 0.
  const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                     [](float at, const Key& key) { return at < key.time; });
  if (next == keys.begin()) return keys.front().*value;
  if (next == keys.end()) return keys.back().*value;
  const Key& previous = *(next - 1);
  return between(previous, *next, (time - previous.time) / (next->time - previous.time));
}

float Slope(const Curve::Key& a, const Curve::Key& b) {
  return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

void SmoothSlope(std::vector<Curve::Key>& keys, size_t i) {
  // At either end the key stands in for its missing neighbour. Values 0, 1, 4 at times 0, 1, 2 get
  // slopes 1, 2, 3; a single key gets 0.
  const Curve::Key& before = keys[i > 0 ? i - 1 : 0];
  const Curve::Key& after = keys[std::min(i + 1, keys.size() - 1)];
  keys[i].slopeBefore = keys[i].slopeAfter = Slope(before, after);
}

}  // namespace

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
  // Stable, so keys at one time keep their given order and the later one wins in Evaluate.
  std::stable_sort(_keys.begin(), _keys.end(),
                   [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Line(float startTime, float startValue, float endTime, float endValue) {
  const float slope = Slope({startTime, startValue}, {endTime, endValue});
  return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::Constant(float value) {
  return Curve({{0, value}});
}

Curve Curve::Smooth(std::vector<Key> keys) {
  // Runs before the constructor sorts, so neighbours are those in the given order. Slopes already
  // in the keys are overwritten.
  for (size_t i = 0; i < keys.size(); ++i) SmoothSlope(keys, i);
  return Curve(std::move(keys));
}

float Curve::Evaluate(float time) const {
  if (_keys.empty()) return 0;
  return EvaluateKeys(_keys, time, &Key::value, [](const Key& a, const Key& b, float t) {
    // Slopes are per unit of time but t runs from 0 to 1, hence the factor length. From 0 to 1
    // with flat slopes, t = 0.25 gives about 0.16.
    const float length = b.time - a.time;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.slopeAfter +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.slopeBefore;
  });
}

void ReadJson(const Json& json, Curve& curve) {
  std::vector<Curve::Key> keys;
  std::vector<bool> smooth;
  for (const Json& item : json.Items()) {
    const Json::Array& numbers = item.Items();
    if (numbers.size() != 2 && numbers.size() != 4) {
      throw JsonException("a curve's key has 2 or 4 numbers");
    }
    const auto number = [&](size_t i) {
      return i < numbers.size() ? static_cast<float>(numbers[i].AsNumber()) : 0.0f;
    };
    keys.push_back({number(0), number(1), number(2), number(3)});
    smooth.push_back(numbers.size() == 2);
    if (keys.size() > 1 && keys.back().time < keys[keys.size() - 2].time) {
      throw JsonException("a curve's keys go forward in time");
    }
  }
  // Waits until all keys are read, because a slope needs the key after it too.
  for (size_t i = 0; i < keys.size(); ++i) {
    if (smooth[i]) SmoothSlope(keys, i);
  }
  // Assigned last: an exception above leaves the old curve as it was.
  curve = Curve(std::move(keys));
}

Json WriteJson(const Curve& curve) {
  Json::Array keys;
  for (const Curve::Key& key : curve.Keys()) {
    // Slopes are written even where they were derived, so a curve read back keeps them as fixed
    // numbers.
    keys.push_back(Json::Array{key.time, key.value, key.slopeBefore, key.slopeAfter});
  }
  return keys;
}

Color Gradient::Evaluate(float time) const {
  Color color;
  if (!colorKeys.empty()) {
    color = EvaluateKeys(
        colorKeys, time, &ColorKey::color,
        [](const ColorKey& a, const ColorKey& b, float t) { return Lerp(a.color, b.color, t); });
  }
  // After the colour, whose keys also set alpha; that alpha stays when there are no alpha keys.
  if (!alphaKeys.empty()) {
    color.a = EvaluateKeys(
        alphaKeys, time, &AlphaKey::alpha,
        [](const AlphaKey& a, const AlphaKey& b, float t) { return Lerp(a.alpha, b.alpha, t); });
  }
  return color;
}

}  // namespace engine
