// A number that counts towards its new value.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/scene_object.h"
#include "engine/tween.h"

namespace engine {
class Label;
}

namespace ui {

class ASmoothValueText : public engine::Component {
 public:
  // Where it counts to.
  virtual int64_t CurrentValue() const = 0;
  virtual void SetValue(int64_t value) = 0;
  virtual void ChangeValue(int64_t newAmount) = 0;
};

class SmoothValueTmpText final : public ASmoothValueText {
 public:
  engine::Ref<engine::Label> text;
  float duration = 1;  // seconds
  bool useFormatNumber = true;
  bool useMax = false;
  bool resetOnDisable = false;
  int64_t maxValue = 1;
  engine::TemplateEvent<> onIncreaseValue, onDecreaseValue, onZero;
  // The value as a part of the greatest.
  engine::TemplateEvent<float> onProgress;

  int64_t CurrentValue() const override { return _currentAmount.value_or(0); }
  void SetMax(int64_t max);
  void SetValue(int64_t value) override;
  // The first value is shown at once.
  void ChangeValue(int64_t newAmount) override;

  void OnDisabled() override;

 private:
  void UpdateView(int64_t value);

  std::optional<int64_t> _currentAmount;
  int64_t _countsFrom = 0;
  engine::Tween _count;
};

}  // namespace ui
