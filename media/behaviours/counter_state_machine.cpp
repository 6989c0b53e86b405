/*
 * Compares the time since the last entry with resetDurationS and hands the animator the new count.
 */
#include "media/behaviours/counter_state_machine.h"

#include "engine/time.h"

namespace media {

void CounterStateMachine::OnStateEnter(engine::Animator& animator) {
  const float now = engine::Time::Now();
  // With maxCount 3, quick entries give 1, 2, 3, 1.
  const bool goesOn = now - _lastEnterTime <= resetDurationS && _currentCount < maxCount;
  _currentCount = goesOn ? _currentCount + 1 : 1;
  _lastEnterTime = now;
  animator.SetInteger(valueKey, _currentCount);
}

}  // namespace media
