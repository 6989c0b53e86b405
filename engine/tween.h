// Values that move over time.
//
//   Sequence flight;
//   flight.Append(MoveTo(pile.Transform(), place, 0.5f)).AppendCallback([&] { ... });
//   flight.Ease(curve).Manual().OnComplete([&] { ... });
//
// A tween starts by itself at the first step after it was made. It then runs in game time on the
// frame's tween step, or as a manual one only while StepManualTweens is called.
#pragma once

#include <functional>
#include <memory>

#include "engine/math.h"
#include "engine/ref.h"

namespace engine {

class Transform;

// From progress 0..1 to how far the value is.
using EaseFunction = std::function<float(float)>;

// A handle. Dropping it changes nothing, and on an ended tween all operations do nothing.
class Tween {
 public:
  struct State;

  Tween() = default;
  explicit Tween(std::shared_ptr<State> state) : _state(std::move(state)) {}

  // Linear if not set. These settings count until the tween has started.
  Tween& Ease(EaseFunction ease);
  Tween& Delay(float seconds);
  // From the start again, so many times in all; -1 is endless.
  Tween& Loops(int count);
  Tween& Manual();
  // Runs on while the game is slowed or stopped.
  Tween& Unscaled();
  // Dies with this object or component.
  Tween& TiedTo(Ref<Object> owner);
  // Not called when killed.
  Tween& OnComplete(std::function<void()> callback);

  // Neither completed nor killed.
  bool IsActive() const;
  // Stops where it is.
  void Kill();
  // Jumps to the end, with all that happens on the way.
  void Complete();
  // Once more from where it began the first time, also when it had ended or was killed. Costs no
  // memory, unlike a new one. False for an empty handle.
  bool Restart();

 protected:
  friend class Sequence;
  std::shared_ptr<State> _state;
};

// Tweens and callbacks on one time line; what stands at the same time runs in the order added. The
// ease is that of the whole. Without anything in it, it never completes.
class Sequence : public Tween {
 public:
  Sequence();

  // When everything so far has ended.
  Sequence& Append(Tween tween);
  // Together with the last one appended.
  Sequence& Join(Tween tween);
  Sequence& Insert(float seconds, Tween tween);
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCallback(std::function<void()> callback);
  Sequence& InsertCallback(float seconds, std::function<void()> callback);
  float Duration() const;
};

void StepManualTweens(float delta, float unscaledDelta);

// Runs `begin` when the tween starts; it returns what to do with the progress of each step.
using TweenStep = std::function<void(double progress)>;
Tween Animate(float seconds, std::function<TweenStep()> begin);
Tween Progress(float seconds, std::function<void(float)> step);

inline double Mix(double from, double to, double t) {
  return from + (to - from) * t;
}
inline float Mix(float from, float to, double t) {
  return static_cast<float>(Mix(double{from}, double{to}, t));
}
inline Vector2 Mix(Vector2 from, Vector2 to, double t) {
  return from + (to - from) * static_cast<float>(t);
}
inline Vector3 Mix(Vector3 from, Vector3 to, double t) {
  return LerpUnclamped(from, to, static_cast<float>(t));
}
inline Quaternion Mix(Quaternion from, Quaternion to, double t) {
  return Slerp(from, to, static_cast<float>(t));
}
inline Color Mix(Color from, Color to, double t) {
  return Lerp(from, to, static_cast<float>(t));
}

// From what `get` gives at the start. A target that is gone when the setter uses it (a Ref throws)
// ends the tween.
template <class Value, class Get, class Set>
Tween TweenTo(Get get, Set set, Value to, float seconds) {
  return Animate(seconds, [get, set, to]() -> TweenStep {
    const Value from = get();
    return [set, from, to](double progress) { set(Mix(from, to, progress)); };
  });
}

Tween MoveTo(Transform& target, Vector3 worldPosition, float seconds);
Tween RotateLocalTo(Transform& target, Quaternion rotation, float seconds);
Tween ScaleTo(Transform& target, Vector3 scale, float seconds);
// Around its place: `vibrato` jolts a second, each turned by up to `randomness` degrees from the
// opposite of the last.
struct ShakeSettings {
  float strength = 1;
  int vibrato = 10;
  float randomness = 90;
  bool fadeOut = true;
};
Tween ShakePosition(Transform& target, float seconds, ShakeSettings settings);
Tween PunchScale(Transform& target, Vector3 punch, float seconds, int vibrato = 10);

// For whatever has such a property: pictures, texts, sprites, canvas groups.
template <class T>
Tween FadeTo(T& target, float alpha, float seconds) {
  const Ref<T> ref(target);
  if constexpr (requires { target.Alpha(alpha); }) {
    return TweenTo<float>([ref] { return ref->Alpha(); }, [ref](float a) { ref->Alpha(a); }, alpha,
                          seconds);
  } else {
    return TweenTo<float>([ref] { return ref->Color().a; },
                          [ref](float a) { ref->Color(ref->Color().WithAlpha(a)); }, alpha,
                          seconds);
  }
}
template <class T>
Tween FillTo(T& target, float amount, float seconds) {
  const Ref<T> ref(target);
  return TweenTo<float>([ref] { return ref->FillAmount(); }, [ref](float a) { ref->FillAmount(a); },
                        amount, seconds);
}

}  // namespace engine
