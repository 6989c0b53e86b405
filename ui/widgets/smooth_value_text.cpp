/*
 * Keeps the target in _currentAmount and lets a tween move only the displayed number. SetValue()
 * jumps there, ChangeValue() counts, and both end in UpdateView(), which writes the text and
 * raises the events.
 */
#include "ui/widgets/smooth_value_text.h"

#include "engine/text.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"

namespace ui {

void SmoothValueTmpText::SetMax(int64_t max) {
  useMax = true;
  maxValue = max;
}

void SmoothValueTmpText::SetValue(int64_t value) {
  // A count still running would write over the new number.
  _count.Kill();
  if (useMax) value = std::min(value, maxValue);
  (_currentAmount && value <= *_currentAmount ? onDecreaseValue : onIncreaseValue).Invoke();
  _currentAmount = value;
  UpdateView(value);
}

void SmoothValueTmpText::ChangeValue(int64_t newAmount) {
  if (!_currentAmount) {
    _currentAmount = newAmount;
    SetValue(newAmount);
    (newAmount != 0 ? onIncreaseValue : onZero).Invoke();
    return;
  }
  if (useMax) newAmount = std::min(newAmount, maxValue);
  const int64_t previous = *_currentAmount;
  if (previous == newAmount) return;
  (previous < newAmount ? onIncreaseValue : onDecreaseValue).Invoke();
  // Starts from the former target, even if the display hadn't reached it yet.
  _countsFrom = previous;
  _currentAmount = newAmount;
  if (_count.Restart()) return;
  // The step reads both ends from the members each time, so a restarted tween counts between the
  // new ones.
  _count = engine::Animate(duration, [this]() -> engine::TweenStep {
    return [this](double progress) {
      const double from = static_cast<double>(_countsFrom),
                   to = static_cast<double>(CurrentValue());
      // The largest numbers are rounded to one that is too large to be turned back.
      const double shown = std::ceil(from + (to - from) * progress);
      // Halfway from 10 to 13 gives 11.5, shown as 12. The end takes the integer itself, as a
      // double can't hold each one above 2^53.
      UpdateView(progress < 1 && shown < 0x1p63 ? static_cast<int64_t>(shown) : CurrentValue());
    };
  });
  // Fast at first, then slower: half the time covers 0.75 of the way.
  _count.Ease([](float time) { return time * (2 - time); }).TiedTo(this);
}

void SmoothValueTmpText::UpdateView(int64_t value) {
  text->Text(useFormatNumber ? foundation::ToFormatNumber(static_cast<double>(value))
                             : engine::ToText(value));
  if (value == 0) onZero.Invoke();
  onProgress.Invoke(static_cast<float>(static_cast<double>(value) / static_cast<double>(maxValue)));
}

void SmoothValueTmpText::OnDisabled() {
  // Must be read before Kill() ends the count.
  const bool counts = _count.IsActive();
  _count.Kill();
  if (resetOnDisable) {
    _currentAmount.reset();
  } else if (counts && !IsDestroyPending()) {
    // It must not come back with a number half way.
    UpdateView(CurrentValue());
  }
}

}  // namespace ui
