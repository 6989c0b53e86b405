/*
 * Holds the target in _currentValue while the picture's fill follows it frame by frame. Set()
 * starts the movement after a delay, and SetForce() ends it at the target.
 */
#include "ui/widgets/ui_value_bar.h"

#include "engine/time.h"
#include "engine/timers.h"
#include "engine/ui/image.h"

namespace ui {

using engine::Time;

void UiValueBar::Set(float percent) {
  if (engine::Approximately(percent, _currentValue)) return;
  const double now = Time::SinceStartup();
  const double previous = std::exchange(_lastSetTime, now);
  _currentValue = percent;
  // Each new value puts the start off again.
  _playTime = Time::PreciseNow() + animationDelay;
  if (now - previous < animationDelay || !IsActive()) {
    SetForce(percent);
  } else if (!_updateDisposable.IsActive()) {
    _updateDisposable = engine::EveryUpdate([this] { Animate(); });
  }
}

void UiValueBar::SetForce(float percent) {
  std::exchange(_updateDisposable, {}).Dispose();
  if (valueImg) valueImg->FillAmount(percent);
  _currentValue = percent;
  _animationElapsed = 0;
}

void UiValueBar::Animate() {
  if (_playTime > Time::PreciseNow()) return;
  _animationElapsed += Time::Delta();
  // Written so that no duration at all gives 1.
  const float share = _animationElapsed / animationDuration;
  const float time = share < 1 ? share : 1;
  // Ends exactly on the target and stops the updates.
  if (engine::Approximately(time, 1)) return SetForce(_currentValue);
  const float fill = valueImg->FillAmount();
  const float part = engine::Clamp01(animationCurve.Evaluate(time));
  // Covers a part of what is still missing, not of the whole way: from 0.2 towards 0.6 with part
  // 0.5 gives 0.4.
  valueImg->FillAmount(fill + (_currentValue - fill) * part);
}

}  // namespace ui
