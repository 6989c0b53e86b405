/*
 * Gathers frame time until the interval is reached, then calls UpdateInterval.
 */
#include "runtime/core/interval_system.h"

#include <stdexcept>

#include "engine/text.h"

namespace core {

AIntervalSystem::AIntervalSystem(ITimeProvider& timeProvider, float interval)
    : _timeProvider(timeProvider) {
  Interval(interval);
}

void AIntervalSystem::Interval(float seconds) {
  // Written as a negation so that NaN is refused too.
  if (!(seconds > 0)) {
    throw std::invalid_argument(engine::Format("[{0}] Interval must be greater then zero",
                                               engine::TypeName(typeid(*this))));
  }
  _interval = seconds;
}

void AIntervalSystem::Execute() {
  _elapsedTime += _timeProvider.DeltaTime();
  if (_elapsedTime < _interval) return;
  // With an interval of 0.5 and frames of 0.2, the third frame fires at 0.6.
  _elapsedTime = 0;
  UpdateInterval();
}

}  // namespace core
