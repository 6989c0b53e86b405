/*
 * Runs callbacks at set points of the frame, either when their moment has come or whenever a step
 * passes. The public functions add an entry to the application's Timers module and return a
 * Subscription made from the same state; an entry no longer active is skipped, then dropped from
 * its list at the next cleanup. In the timer step, due timers go before update listeners. A
 * callback that throws is logged and doesn't hold up the rest.
 */
#include "engine/timers.h"

#include "engine/application.h"
#include "engine/time.h"

namespace engine {
namespace {

struct Timer : SubscriptionState {
  std::function<void()> callback;
  double due = 0, interval = 0;
  TimeBase base = TimeBase::Game;
  bool repeats = false;
};

struct StreamListener : SubscriptionState {
  std::function<void()> callback;
  int64_t madeInFrame = 0;
  bool once = false;
};

template <class T>
void DropEnded(std::vector<std::shared_ptr<T>>& list) {
  std::erase_if(list, [](const auto& entry) { return !entry->active; });
}

class Stream {
 public:
  Subscription Add(std::function<void()> callback, bool once) {
    auto listener = std::make_shared<StreamListener>();
    listener->callback = std::move(callback);
    listener->madeInFrame = Time::FrameCount();
    listener->once = once;
    _listeners.push_back(listener);
    return Subscription(std::move(listener));
  }

  // Those made in this frame wait for the next one, unless its end is what they wait for.
  void Run(bool alsoNew = false) {
    // Callbacks may add listeners: the fixed count makes these wait for the next run, and indexing
    // survives the vector growing.
    const size_t count = _listeners.size();
    for (size_t i = 0; i < count; ++i) {
      const std::shared_ptr<StreamListener> listener = _listeners[i];
      if (!listener->active || (!alsoNew && listener->madeInFrame == Time::FrameCount())) continue;
      // Ended before the call, so that a throw can't make it run twice.
      if (listener->once) listener->active = false;
      try {
        listener->callback();
      } catch (...) {
        LogCaughtException();
      }
    }
    DropEnded(_listeners);
  }

 private:
  std::vector<std::shared_ptr<StreamListener>> _listeners;
};

class Timers {
 public:
  static Timers& Current() { return Application::Current().Module<Timers>(); }

  Timers() {
    Application& application = Application::Current();
    (void)application.OnStep(FrameStep::Timers, [this] {
      RunDue();
      update.Run();
    });
    (void)application.OnStep(FrameStep::FixedUpdate, [this] { fixedUpdate.Run(); });
    (void)application.OnStep(FrameStep::LateUpdate, [this] { lateUpdate.Run(); });
    (void)application.OnStep(FrameStep::End, [this] { frameEnd.Run(true); });
  }

  Subscription Add(double seconds, bool repeats, std::function<void()> callback, TimeBase base) {
    auto timer = std::make_shared<Timer>();
    timer->callback = std::move(callback);
    // A negative delay counts as none: due at the next timer step.
    timer->due = Now(base) + std::max(seconds, 0.0);
    timer->interval = seconds;
    timer->repeats = repeats;
    timer->base = base;
    _timers.push_back(timer);
    return Subscription(std::move(timer));
  }

  Stream update, fixedUpdate, lateUpdate, frameEnd;

 private:
  static double Now(TimeBase base) {
    return base == TimeBase::Game ? Time::PreciseNow() : Time::SinceStartup();
  }

  void RunDue() {
    DropEnded(_timers);
    for (const auto& timer : _timers) {
      // Collected first, since callbacks may add to _timers, which would upset a loop over it.
      if (timer->due <= Now(timer->base)) _due.push_back(timer);
    }
    // Earliest first; equal moments keep the order in which they were added.
    std::ranges::stable_sort(_due, {}, [](const auto& timer) { return timer->due; });
    for (const auto& timer : _due) {
      // An earlier callback in this round may have ended it.
      if (!timer->active) continue;
      if (timer->repeats) {
        // What a long frame swallowed is not made up for.
        timer->due += timer->interval;
        // With interval 1 and due 5, a step at 5.25 gives 6 and keeps the rhythm; one at 7.5 finds
        // 6 already past and gives 8.5, so there is one call per step.
        if (timer->due <= Now(timer->base)) timer->due = Now(timer->base) + timer->interval;
      } else {
        timer->active = false;
      }
      try {
        timer->callback();
      } catch (...) {
        LogCaughtException();
      }
    }
    _due.clear();
  }

  std::vector<std::shared_ptr<Timer>> _timers, _due;
};

}  // namespace

Subscription After(double seconds, std::function<void()> callback, TimeBase base) {
  return Timers::Current().Add(seconds, false, std::move(callback), base);
}
Subscription Every(double seconds, std::function<void()> callback, TimeBase base) {
  return Timers::Current().Add(seconds, true, std::move(callback), base);
}
Subscription EveryUpdate(std::function<void()> callback) {
  return Timers::Current().update.Add(std::move(callback), false);
}
Subscription EveryFixedUpdate(std::function<void()> callback) {
  return Timers::Current().fixedUpdate.Add(std::move(callback), false);
}
Subscription EveryLateUpdate(std::function<void()> callback) {
  return Timers::Current().lateUpdate.Add(std::move(callback), false);
}
Subscription AtNextUpdate(std::function<void()> callback) {
  return Timers::Current().update.Add(std::move(callback), true);
}
// The end step also runs listeners made in the same frame; one added while that step is running
// waits for the next frame's end.
Subscription AtFrameEnd(std::function<void()> callback) {
  return Timers::Current().frameEnd.Add(std::move(callback), true);
}

}  // namespace engine
