/*
 * Ends steps of a chain by engine timers: after a number of ticks, after a span of real time, or
 * once the publisher answers. Do keeps the subscription in a member and returns; a later tick ends
 * it and calls complete. The callbacks use the step itself, so it must live as long as its
 * subscription.
 */
#include "shell/startup/wait_processes.h"

#include "engine/log.h"
#include "engine/math.h"
#include "engine/publisher.h"
#include "engine/time.h"
#include "engine/timers.h"

namespace shell {

void ScheduleIntervalFrameProcess::Do(std::function<void()> complete) {
  _onComplete = std::move(complete);
  const auto onTick = [this] { OnTick(); };
  switch (_frameType) {
    case EFrameType::Update:
      _ticks = engine::EveryUpdate(onTick);
      return;
    case EFrameType::LateUpdate:
      _ticks = engine::EveryLateUpdate(onTick);
      return;
    case EFrameType::FixedUpdate:
      _ticks = engine::EveryFixedUpdate(onTick);
      return;
    case EFrameType::EndOfFrame:
      _ticks = engine::AtFrameEnd(onTick);
      return;
  }
  throw std::out_of_range("frameType");
}

void ScheduleIntervalFrameProcess::OnTick() {
  // With a count of 5, four ticks only raise the counter and the fifth completes. The count must
  // be at least 1.
  if (++_counter == _frameCount) {
    _ticks.Dispose();
    _onComplete();
  } else if (_frameType == EFrameType::EndOfFrame) {
    // A frame-end callback comes once, so it is ordered anew for each tick.
    _ticks = engine::AtFrameEnd([this] { OnTick(); });
  }
}

void ScheduleDelayProcess::Do(std::function<void()> complete) {
  const double startTime = engine::Time::SinceStartup();
  _ticks = engine::EveryUpdate([this, startTime, complete = std::move(complete)] {
    const auto elapsed = static_cast<float>(engine::Time::SinceStartup() - startTime);
    // Half a second into a delay of 2 gives 0.25.
    _progress = elapsed < _delayS ? elapsed / _delayS : 1;
    if (elapsed < _delayS) return;
    _ticks.Dispose();
    complete();
  });
}

void OrvaneWaitInitializeProcess::Do(std::function<void()> complete) {
  if (engine::Publisher().isInitialized()) return complete();
  const double end = engine::Time::SinceStartup() + Patience;
  const auto poll = [this, end, complete = std::move(complete)] {
    if (!engine::Publisher().isInitialized()) {
      // When Patience runs out the step completes as if it had succeeded, with just a warning.
      if (engine::Time::SinceStartup() < end) return;
      engine::LogWarning("[OrvaneWaitInitializeProcess] The publisher's services don't answer");
    }
    _polling.Dispose();
    complete();
  };
  _polling = engine::Every(0.25, poll, engine::TimeBase::Real);
}

}  // namespace shell
