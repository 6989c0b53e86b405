/*
 * Computes easing curves, which map the time t within a duration d to a progress that starts at 0
 * and, apart from some flashes, ends at 1. All share one signature so that they fit a single
 * table, from which GetEaseFunction picks by enum value; s and p mean something only to some
 * families, such as amplitude and period for the elastic ones. The duration is a divisor, so it
 * must not be zero.
 */
#include "media/animator/ease.h"

#include "engine/math.h"

namespace media {
namespace {

using engine::Pi;
using engine::ToInt32;

constexpr float PI_OVER2 = 1.5707964f;
constexpr float TWO_PI = 6.2831855f;

float Linear(float t, float d, float, float) {
  return t / d;
}

template <int Power>
float In(float t, float d, float, float) {
  const float x = t / d;
  float result = x;
  for (int i = 1; i < Power; ++i) result *= x;
  return result;
}
// Most families are one curve: backwards for "out", half and half for "in and out".
template <EaseFunction In>
float Out(float t, float d, float s, float p) {
  // Runs the curve from its end and flips it: In<2> at a quarter of the time gives 1 - 0.75 * 0.75
  // = 0.4375.
  return 1 - In(d - t, d, s, p);
}
template <EaseFunction In>
float InOut(float t, float d, float s, float p) {
  // Each half runs the curve at double speed and half height, the second one mirrored. In<2> at
  // three quarters of the time gives 1 - 0.25 / 2 = 0.875.
  return t < d / 2 ? In(2 * t, d, s, p) / 2 : 1 - In(2 * d - 2 * t, d, s, p) / 2;
}

float InSine(float t, float d, float, float) {
  return 1 - std::cos(t / d * PI_OVER2);
}
float OutSine(float t, float d, float, float) {
  return std::sin(t / d * PI_OVER2);
}
float InOutSine(float t, float d, float, float) {
  return -0.5f * (std::cos(Pi * t / d) - 1);
}

bool IsOver(float t, float end) {
  return std::abs(t - end) < 0.00001f;
}

float InExpo(float t, float d, float, float) {
  // The formula alone would start at 2^-10, about 0.001, so the exact zero is set by hand. OutExpo
  // does the same for its end.
  return t == 0 ? 0 : std::exp2(10 * (t / d - 1));
}
float OutExpo(float t, float d, float, float) {
  return IsOver(t, d) ? 1 : 1 - std::exp2(-10 * t / d);
}
float InOutExpo(float t, float d, float, float) {
  if (t == 0) return 0;
  if (IsOver(t, d)) return 1;
  const float x = t / (d / 2);
  return x < 1 ? 0.5f * std::exp2(10 * (x - 1)) : 0.5f * (2 - std::exp2(-10 * (x - 1)));
}

float InCirc(float t, float d, float, float) {
  const float x = t / d;
  return 1 - std::sqrt(1 - x * x);
}

// Swings with the given amplitude; the phase makes it start or end at rest.
struct Swing {
  float amplitude, period, phase;
  Swing(float amplitude, float period, float defaultPeriod)
      : amplitude(std::max(amplitude, 1.0f)), period(period == 0 ? defaultPeriod : period) {
    // Tests the parameter as given, not the raised member. The phase makes At(0) equal -1 for any
    // amplitude, which lets InElastic arrive at 1 and OutElastic leave from 0.
    phase = amplitude < 1 ? this->period / 4 : this->period / TWO_PI * std::asin(1 / amplitude);
  }
  float At(float time) const { return amplitude * std::sin((time - phase) * TWO_PI / period); }
};
float InElastic(float t, float d, float s, float p) {
  if (t == 0) return 0;
  const float x = t / d;
  if (IsOver(x, 1)) return 1;
  return -std::exp2(10 * (x - 1)) * Swing(s, p, d * 0.3f).At(d * (x - 1));
}
float OutElastic(float t, float d, float s, float p) {
  if (t == 0) return 0;
  const float x = t / d;
  if (IsOver(x, 1)) return 1;
  return std::exp2(-10 * x) * Swing(s, p, d * 0.3f).At(d * x) + 1;
}
float InOutElastic(float t, float d, float s, float p) {
  if (t == 0) return 0;
  const float x = t / (d / 2);
  if (IsOver(x, 2)) return 1;
  const float y = x - 1;
  // Time counts from the middle, where the swing is -0.5, so both branches below meet at 0.5.
  const float swing = 0.5f * Swing(s, p, d * 0.45f).At(d * y);
  return x < 1 ? -std::exp2(10 * y) * swing : std::exp2(-10 * y) * swing + 1;
}

float InBack(float t, float d, float s, float) {
  const float x = t / d;
  // Dips below zero while x is less than s / (s + 1): with s = 1.7, half the time gives 0.25 *
  // (1.35 - 1.7) = -0.0875.
  return x * x * ((s + 1) * x - s);
}
float InOutBack(float t, float d, float s, float p) {
  return InOut<InBack>(t, d, s * 1.525f, p);
}

float OutBounce(float t, float d, float, float) {
  float x = t / d;
  // Four parabolas of equal steepness. This one reaches 1 at x = 1 / 2.75; the later ones drop to
  // 0.75, 0.9375 and 0.984375 before they return to 1.
  if (x < 1 / 2.75f) return 7.5625f * x * x;
  if (x < 2 / 2.75f) return x -= 1.5f / 2.75f, 7.5625f * x * x + 0.75f;
  if (x < 2.5f / 2.75f) return x -= 2.25f / 2.75f, 7.5625f * x * x + 0.9375f;
  return x -= 2.625f / 2.75f, 7.5625f * x * x + 0.984375f;
}
constexpr EaseFunction InBounce = Out<OutBounce>;

// Back and forth `s` times; the period weighs the flashes from first to last.
float WeightedEase(float s, float p, int32_t step, float direction, float result) {
  const int32_t whole = ToInt32(std::trunc(s));
  const bool odd = whole % 2 != 0;
  // Gives neighbouring steps the same weight. With s = 4, steps 1 and 2 both count as 2, so a rise
  // and the fall after it meet at the same peak.
  if (direction > 0 ? !odd : odd) ++step;
  float eased = 0, decimals = 0;
  // A positive p weakens the later flashes, a negative one the earlier: with s = 4, p = 1 gives
  // peaks of 0.5 and 0, p = -1 gives 0.5 and 1. Zero leaves the result as it is.
  if (p > 0) {
    decimals = s - std::trunc(s);
    if (odd) decimals = 1 - decimals;
    decimals = decimals * static_cast<float>(step) / s;
    eased = result * (s - static_cast<float>(step)) / s;
  } else if (p < 0) {
    p = -p;
    eased = result * static_cast<float>(step) / s;
  }
  return std::min(result + (eased - result) * p + decimals, 1.0f);
}
template <float (*Shape)(float)>
float Flash(float t, float d, float s, float p) {
  // Steps count from 1, odd ones rising and even ones falling. With d = 1 and s = 4, t = 0.375 is
  // in step 2; the shifts below make it -0.125, and the shape gets 0.5.
  const int32_t step = ToInt32(std::ceil(t / d * s));
  const float stepDuration = d / s;
  const float direction = step % 2 != 0 ? 1.0f : -1.0f;
  t -= stepDuration * static_cast<float>(step - 1);
  if (direction < 0) t -= stepDuration;
  return WeightedEase(s, p, step, direction, Shape(t * direction / stepDuration));
}
float Straight(float x) {
  return x;
}
float Rising(float x) {
  return x * x;
}
float Falling(float x) {
  return -x * (x - 2);
}
float RisingAndFalling(float x) {
  x *= 2;
  return x < 1 ? 0.5f * x * x : -0.5f * ((x - 1) * (x - 3) - 1);
}

constexpr EaseFunction DefaultFunction = Out<In<2>>;

// The position in the table is the enum's value, so entries must keep the order of EEaseType.
constexpr EaseFunction EaseFunctions[] = {
    DefaultFunction,  // Unset
    Linear,          InSine,          OutSine,       InOutSine,      In<2>,
    Out<In<2>>,      InOut<In<2>>,    In<3>,         Out<In<3>>,     InOut<In<3>>,
    In<4>,           Out<In<4>>,      InOut<In<4>>,  In<5>,          Out<In<5>>,
    InOut<In<5>>,    InExpo,          OutExpo,       InOutExpo,      InCirc,
    Out<InCirc>,     InOut<InCirc>,   InElastic,     OutElastic,     InOutElastic,
    InBack,          Out<InBack>,     InOutBack,     InBounce,       OutBounce,
    InOut<InBounce>, Flash<Straight>, Flash<Rising>, Flash<Falling>, Flash<RisingAndFalling>,
};

}  // namespace

EaseFunction EaseManager::GetEaseFunction(EEaseType ease) {
  // A negative value turns into a huge index, so the one comparison below catches both ends and
  // falls back to the default.
  const auto index = static_cast<size_t>(ease);
  return index < std::size(EaseFunctions) ? EaseFunctions[index] : DefaultFunction;
}

}  // namespace media
