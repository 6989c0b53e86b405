/*
 * Runs tweens and sequences on a clock that each tween's shared state carries. Every step adds the
 * frame's time to that clock, and GoTo() turns it into a round and a time within the round, which
 * Apply() carries out: a value tween calls its setter with the progress, a sequence hands the time
 * on to its items. Items are marked as nested, so the running list no longer steps them. The list
 * shares ownership of the states, which is why a tween runs on without a handle. A sequence has to
 * be filled before it starts.
 */
#include "engine/tween.h"

#include <vector>

#include "engine/application.h"
#include "engine/events.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {

namespace {
// Times are sums; what ends together must do so in spite of rounding.
constexpr double Instant = 1e-6;
}  // namespace

struct Tween::State {
  virtual ~State() = default;

  // The value at a time of one round, counted in eased seconds. `first` begins a round.
  virtual void Apply(double time, bool first) = 0;
  // While this holds, the tween is neither stepped nor completed.
  virtual bool IsEmpty() const { return false; }

  // An endless tween counts as one round. A delay of 1 and two loops of 0.5 give 2.
  double TotalDuration() const { return delay + duration * std::max(loops, 1); }

  // Brings it to a time since its creation, delay included.
  void GoTo(double time) {
    time -= delay;
    // The tolerance lets a tween begin when the summed time falls just short of its delay.
    if (time < -Instant || !IsActive() || IsEmpty()) return;
    // No owner set means tied to nothing. One that was set and is gone ends the tween without
    // onComplete.
    if (owner && !*owner) return Kill();
    started = true;
    try {
      // One step may cross several rounds, and each is brought to its very end before the next
      // begins. With a duration of 1, three loops and a time of 2.5, this applies 1, then 1 again,
      // then 0.5.
      for (;;) {
        const double local = std::max(time - round * duration, 0.0);
        const bool atEnd = local >= duration - Instant;
        Apply(Eased(atEnd ? duration : local), std::exchange(beginsRound, false));
        // Apply runs callbacks, which may have killed the tween.
        if (!atEnd || !IsActive()) return;
        // An endless tween of no length would never leave this call.
        if (loops >= 0 ? round + 1 >= loops : duration <= Instant) break;
        ++round;
        beginsRound = true;
      }
    } catch (const MissingReferenceException&) {
      // A target that is gone is an ordinary end, so it isn't logged, unlike other exceptions.
      return Kill();
    } catch (...) {
      LogCaughtException();
      return Kill();
    }
    // Set before the callback, so that a Restart() from inside it isn't undone and a Complete()
    // does nothing.
    ended = true;
    if (onComplete) Guarded(onComplete);
  }

  // The ease works on progress, but the result is in seconds again, as a sequence uses it as the
  // place on its time line. With a duration of 2 and a time of 1, an ease that gives 0.25 yields
  // 0.5. A curve that overshoots may lead below zero or beyond the duration, and one that doesn't
  // end near 1 keeps its own end.
  double Eased(double time) const {
    if (!ease || duration <= 0) return time;
    const double eased = ease(static_cast<float>(time / duration));
    // What stands at the very end must be reached in spite of rounding.
    return time >= duration && std::abs(eased - 1) < 1e-3 ? duration : eased * duration;
  }

  bool IsActive() const { return !ended; }
  // A tween that has ended by itself doesn't become killed. A sequence relies on the difference:
  // it revives the ended ones for its next round, but not the killed.
  void Kill() {
    if (!ended) ended = killed = true;
  }

  // `elapsed` is what Step() adds up, delay included. Nested tweens get their time from the
  // sequence instead.
  double duration = 0, delay = 0, elapsed = 0;
  // `loops` below zero is endless; `round` counts from 0.
  int loops = 1, round = 0;
  bool manual = false, unscaled = false;
  bool started = false, ended = false, killed = false, beginsRound = true, nested = false;
  EaseFunction ease;
  std::function<void()> onComplete;
  std::optional<Ref<Object>> owner;
};

namespace {

class RunningTweens {
 public:
  static RunningTweens& Current() { return Application::Current().Module<RunningTweens>(); }

  RunningTweens() {
    (void)Application::Current().OnStep(
        FrameStep::Tweens, [this] { Step(false, Time::Delta(), Time::UnscaledDelta()); });
  }

  void Add(std::shared_ptr<Tween::State> tween) { _tweens.push_back(std::move(tween)); }
  // An ended tween stays in the list until the step's clean-up. Standing there twice, it would run
  // at double speed.
  void AddAgain(const std::shared_ptr<Tween::State>& tween) {
    if (std::ranges::find(_tweens, tween) == _tweens.end()) Add(tween);
  }

  void Step(bool manual, float delta, float unscaledDelta) {
    const size_t count = _tweens.size();  // what is made meanwhile starts with the next step
    // A callback may call StepManualTweens() and so come back here. Only the outermost step
    // erases, because those further out still go by index.
    ++_stepping;
    for (size_t i = 0; i < count; ++i) {
      // A copy, as a callback may add tweens and thereby move the vector's contents.
      const std::shared_ptr<Tween::State> tween = _tweens[i];
      // The clock of a skipped tween stands still, so a sequence begins to count only once it has
      // something in it.
      if (tween->nested || tween->ended || tween->manual != manual || tween->IsEmpty()) continue;
      tween->elapsed += tween->unscaled ? unscaledDelta : delta;
      tween->GoTo(tween->elapsed);
    }
    if (--_stepping > 0) return;
    std::erase_if(_tweens, [](const auto& tween) {
      // Only its maker could still fill an empty one.
      return tween->nested || tween->ended || (tween->IsEmpty() && tween.use_count() == 1);
    });
  }

 private:
  // Keeps tweens alive that nobody holds a handle to.
  std::vector<std::shared_ptr<Tween::State>> _tweens;
  int _stepping = 0;
};

struct ValueState : Tween::State {
  std::function<TweenStep()> begin;
  TweenStep step;

  void Apply(double time, bool) override {
    // Start values are read here, after the delay, not when the tween is made. `step` is kept, so
    // later rounds and a Restart() begin from the same values.
    if (!step) step = begin();
    // Without a length it goes straight to the end.
    step(duration > 0 ? time / duration : 1);
  }
};

struct SequenceState : Tween::State {
  struct Item {
    double at;
    std::shared_ptr<Tween::State> tween;  // or
    std::function<void()> callback;
    bool done = false;
  };
  std::vector<Item> items;  // in order of time, then as added
  double lastAppended = 0;

  // An interval alone is enough to make it run: it waits that long and completes.
  bool IsEmpty() const override { return items.empty() && duration == 0; }

  void Add(Item item) {
    if (started) throw std::logic_error("The sequence is already running");
    item.at = std::max(item.at, 0.0);
    // An item makes the sequence longer only if it ends later than all others. With a duration of
    // 2, a tween of 0.5 changes nothing at 1, but at 1.8 it gives 2.3.
    duration = std::max(duration, item.at + (item.tween ? item.tween->TotalDuration() : 0));
    const auto next = std::ranges::upper_bound(items, item.at, {}, &Item::at);
    items.insert(next, std::move(item));
  }

  void AddTween(double at, const std::shared_ptr<Tween::State>& tween) {
    // A sequence inside itself would call itself without end.
    if (!tween || tween.get() == this) return;
    if (tween->nested || tween->started) throw std::logic_error("The tween is already in use");
    // From here on its own manual and unscaled settings have no effect; the sequence's count.
    tween->nested = true;
    if (tween->loops < 0) tween->loops = 1;  // or nothing after it would ever come
    Add({at, tween, {}});
  }

  void Apply(double time, bool first) override {
    if (first) {
      // What ended by itself in the last round is made ready to run again. A killed tween stays
      // ended and is passed over.
      for (Item& item : items) {
        item.done = false;
        if (!item.tween || item.tween->killed) continue;
        item.tween->round = 0;
        item.tween->ended = false;
        item.tween->beginsRound = true;
      }
    }
    for (Item& item : items) {
      // The items are sorted, so all that follow lie ahead as well.
      if (item.at > time + Instant) break;
      // An ease may run backwards for a while, but what is done stays done until the next round.
      if (item.done) continue;
      if (item.callback) {
        item.done = true;
        Guarded(item.callback);
      } else {
        // The item's own delay counts from its place on the time line.
        item.tween->GoTo(time - item.at);
        item.done = item.tween->ended;
      }
      // A callback may have killed the sequence; the items after it then don't run.
      if (!IsActive()) return;
    }
  }
};

// The cast isn't checked: it relies on Sequence() having made the state.
SequenceState& SequenceOf(const std::shared_ptr<Tween::State>& state) {
  return static_cast<SequenceState&>(*state);
}

}  // namespace

Tween& Tween::Ease(EaseFunction ease) {
  if (_state) _state->ease = std::move(ease);
  return *this;
}
Tween& Tween::Delay(float seconds) {
  // Ignored after the start, since it would shift the time line under a running tween. The same
  // goes for the loops.
  if (_state && !_state->started) _state->delay = std::max(seconds, 0.0f);
  return *this;
}
Tween& Tween::Loops(int count) {
  if (_state && !_state->started) _state->loops = count < 0 ? -1 : std::max(count, 1);
  return *this;
}
Tween& Tween::Manual() {
  if (_state && !_state->started) _state->manual = true;
  return *this;
}
Tween& Tween::Unscaled() {
  if (_state) _state->unscaled = true;
  return *this;
}
Tween& Tween::TiedTo(Ref<Object> owner) {
  if (_state) _state->owner = owner;
  return *this;
}
Tween& Tween::OnComplete(std::function<void()> callback) {
  if (_state) _state->onComplete = std::move(callback);
  return *this;
}

bool Tween::IsActive() const {
  return _state && _state->IsActive();
}
void Tween::Kill() {
  if (_state) _state->Kill();
}
void Tween::Complete() {
  if (!IsActive() || _state->IsEmpty()) return;
  // Keeps the state alive should a callback drop this handle.
  const std::shared_ptr<State> state = _state;
  // An endless tween ends with the round it is in: in the third, `round` is 2 and `loops` becomes
  // 3.
  if (state->loops < 0) state->loops = state->round + 1;
  // Skips what is left of the delay and goes through all remaining rounds before onComplete.
  state->GoTo(state->TotalDuration());
}
bool Tween::Restart() {
  if (!_state) return false;
  // Its time comes from the sequence, so a clock of its own would have no effect.
  if (_state->nested) throw std::logic_error("The tween is part of a sequence");
  _state->elapsed = 0;
  _state->round = 0;
  _state->started = _state->ended = _state->killed = false;
  _state->beginsRound = true;
  RunningTweens::Current().AddAgain(_state);
  return true;
}

Sequence::Sequence() : Tween(std::make_shared<SequenceState>()) {
  RunningTweens::Current().Add(_state);
}

Sequence& Sequence::Append(Tween tween) {
  SequenceState& sequence = SequenceOf(_state);
  // Noted before the duration grows, as Join() starts there. After tweens of 1 and 2 seconds it is
  // 1, and a joined tween runs beside the second.
  sequence.lastAppended = sequence.duration;
  sequence.AddTween(sequence.duration, tween._state);
  return *this;
}
Sequence& Sequence::Join(Tween tween) {
  SequenceState& sequence = SequenceOf(_state);
  sequence.AddTween(sequence.lastAppended, tween._state);
  return *this;
}
Sequence& Sequence::Insert(float seconds, Tween tween) {
  SequenceOf(_state).AddTween(seconds, tween._state);
  return *this;
}
Sequence& Sequence::AppendInterval(float seconds) {
  // `lastAppended` stays, so a Join() after an interval still goes with what came before it.
  SequenceOf(_state).duration += std::max(seconds, 0.0f);
  return *this;
}
Sequence& Sequence::AppendCallback(std::function<void()> callback) {
  SequenceState& sequence = SequenceOf(_state);
  sequence.lastAppended = sequence.duration;
  sequence.Add({sequence.duration, nullptr, std::move(callback)});
  return *this;
}
Sequence& Sequence::InsertCallback(float seconds, std::function<void()> callback) {
  SequenceOf(_state).Add({seconds, nullptr, std::move(callback)});
  return *this;
}
float Sequence::Duration() const {
  return static_cast<float>(_state->duration);
}

void StepManualTweens(float delta, float unscaledDelta) {
  RunningTweens::Current().Step(true, delta, unscaledDelta);
}

Tween Animate(float seconds, std::function<TweenStep()> begin) {
  auto state = std::make_shared<ValueState>();
  state->duration = std::max(seconds, 0.0f);
  // Not called here, only when the tween first applies.
  state->begin = std::move(begin);
  RunningTweens::Current().Add(state);
  return Tween(std::move(state));
}

Tween Progress(float seconds, std::function<void(float)> step) {
  return Animate(seconds, [step = std::move(step)]() -> TweenStep {
    return [step](double progress) { step(static_cast<float>(progress)); };
  });
}

namespace {

// Through the points, each reached after an equal share of the time, starting at none.
TweenStep Through(std::vector<Vector3> points, std::function<void(Vector3)> set) {
  // With the zero in front, n offsets make n equal stretches: three in 0.3 seconds take 0.1 each.
  points.insert(points.begin(), Vector3());
  return [points = std::move(points), set = std::move(set)](double progress) {
    const double at = Clamp(progress, 0.0, 1.0) * static_cast<double>(points.size() - 1);
    // At progress 1 the index would be that of the last point, which has no successor. Of four
    // points, `at` is 3, `i` stays 2 and the mix reaches 1.
    const size_t i = std::min(static_cast<size_t>(at), points.size() - 2);
    set(Mix(points[i], points[i + 1], at - static_cast<double>(i)));
  };
}

size_t Jolts(int vibrato, float seconds) {
  // At least one jolt and the way home. Ten a second for half a second give 5; for a tenth they
  // would give 1, so it is 2.
  return static_cast<size_t>(std::max(2, ToInt32(static_cast<float>(vibrato) * seconds)));
}

}  // namespace

Tween MoveTo(Transform& target, Vector3 worldPosition, float seconds) {
  const Ref<Transform> ref(target);
  // Each step sets the world position, so a parent that moves meanwhile doesn't carry the target
  // along.
  return TweenTo<Vector3>([ref] { return ref->Position(); },
                          [ref](Vector3 position) { ref->Position(position); }, worldPosition,
                          seconds)
      .TiedTo(ref);
}

Tween RotateLocalTo(Transform& target, Quaternion rotation, float seconds) {
  const Ref<Transform> ref(target);
  return TweenTo<Quaternion>([ref] { return ref->LocalRotation(); },
                             [ref](Quaternion r) { ref->LocalRotation(r); }, rotation, seconds)
      .TiedTo(ref);
}

Tween ScaleTo(Transform& target, Vector3 scale, float seconds) {
  const Ref<Transform> ref(target);
  return TweenTo<Vector3>([ref] { return ref->LocalScale(); },
                          [ref](Vector3 s) { ref->LocalScale(s); }, scale, seconds)
      .TiedTo(ref);
}

Tween ShakePosition(Transform& target, float seconds, ShakeSettings settings) {
  const Ref<Transform> ref(target);
  return Animate(
             seconds,
             [ref, seconds, settings] {
               std::vector<Vector3> offsets(Jolts(settings.vibrato, seconds));  // the last is home
               float angle = Random::Range(0.0f, 360.0f);
               for (size_t i = 0; i + 1 < offsets.size(); ++i) {
                 // With five offsets the jolts have 1, 0.8, 0.6 and 0.4 of the strength.
                 const float left = 1 - static_cast<float>(i) / static_cast<float>(offsets.size());
                 offsets[i] = Quaternion::AngleAxis(angle, Vector3::Forward()) * Vector3::Right() *
                              (settings.strength * (settings.fadeOut ? left : 1));
                 angle += 180 + Random::Range(-settings.randomness, settings.randomness);
               }
               // Read once, so that the offsets don't add up. Other changes to the local position
               // during the shake are overwritten.
               const Vector3 home = ref->LocalPosition();
               return Through(std::move(offsets),
                              [ref, home](Vector3 offset) { ref->LocalPosition(home + offset); });
             })
      .TiedTo(ref);
}

Tween PunchScale(Transform& target, Vector3 punch, float seconds, int vibrato) {
  const Ref<Transform> ref(target);
  return Animate(
             seconds,
             [ref, seconds, punch, vibrato] {
               std::vector<Vector3> offsets(Jolts(vibrato, seconds));
               for (size_t i = 0; i + 1 < offsets.size(); ++i) {
                 const float left = 1 - static_cast<float>(i) / static_cast<float>(offsets.size());
                 // Larger and smaller in turn, weaker each time: of four offsets the first three
                 // are 1, -0.75 and 0.5 times the punch, the last zero.
                 offsets[i] = punch * (i % 2 == 0 ? left : -left);
               }
               const Vector3 usual = ref->LocalScale();
               return Through(std::move(offsets),
                              [ref, usual](Vector3 offset) { ref->LocalScale(usual + offset); });
             })
      .TiedTo(ref);
}

}  // namespace engine
