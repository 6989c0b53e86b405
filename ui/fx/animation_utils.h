// Small movements of numbers on the screen.
#pragma once

#include <chrono>
#include <functional>

#include "engine/events.h"
#include "engine/tween.h"

namespace engine {
class Label;
}

namespace ui {

struct AnimationUtils {
  static constexpr int32_t MAX_AMOUNT_ANIMATION_COUNT = 10;

  // Scattered around the start in golden turns; later ones lie farther out, on the other side.
  static engine::Vector3 GetInitialGoldenRatioPosition(engine::Vector3 start, int index,
                                                       float radius);
  // Counts a few single steps from the first value, then jumps to the sum.
  static void SetUiTextAnimation(engine::Label& text, int32_t initValue, int32_t amount,
                                 std::function<void()> complete = nullptr);
  static void SetPropertyAnimation(engine::Property<int32_t>& property, int32_t initValue,
                                   int32_t amount, std::function<void()> complete = nullptr);
  // The first call comes at once; without any the end isn't told.
  static void IntervalCallBack(int count, float interval, const std::function<void()>& callback,
                               std::function<void()> complete = nullptr);
  // The next value of a shown countdown that hurries after the real one.
  static std::chrono::seconds UpdateAnimatedLeftTime(std::chrono::seconds leftTime,
                                                     std::chrono::seconds endTime);
  static engine::Tween DoPunchScaleAnimation(engine::Transform& target);
};

}  // namespace ui
