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
  _valueTween.Kill();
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
  const double change = static_cast<double>(newAmount) - static_cast<double>(previous);
  engine::Tween count = engine::Animate(duration, [this, previous, change]() -> engine::TweenStep {
    return [this, previous, change](double progress) {
      UpdateView(
          static_cast<int64_t>(std::ceil(static_cast<double>(previous) + change * progress)));
    };
  });
  count.Ease([](float time) { return time * (2 - time); });
  count.TiedTo(this).OnComplete([this, newAmount] { UpdateView(newAmount); });
  _valueTween.Value(count);
  _currentAmount = newAmount;
}

void SmoothValueTmpText::UpdateView(int64_t value) {
  text->Text(useFormatNumber ? foundation::ToFormatNumber(static_cast<double>(value))
                             : engine::ToText(value));
  if (value == 0) onZero.Invoke();
  onProgress.Invoke(static_cast<float>(static_cast<double>(value) / static_cast<double>(maxValue)));
}

void SmoothValueTmpText::OnDisabled() {
  const bool counts = _valueTween.Value().IsActive();
  _valueTween.Kill();
  if (resetOnDisable) {
    _currentAmount.reset();
  } else if (counts && !IsDestroyPending()) {
    // It must not come back with a number half way.
    UpdateView(CurrentValue());
  }
}

}  // namespace ui
