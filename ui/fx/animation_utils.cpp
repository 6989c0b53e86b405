/*
 * Builds timed sequences that count a number, repeat a callback or punch a scale, and works out
 * scattered positions and countdown values. The counters for texts and properties share one
 * helper; they differ in their interval and in where the value goes.
 */
#include "ui/fx/animation_utils.h"

#include "engine/random.h"
#include "engine/text.h"
#include "engine/transform.h"
#include "engine/ui/label.h"

namespace ui {
namespace {

engine::Sequence CountUp(int32_t initValue, int32_t amount, float interval,
                         const std::function<void(int32_t)>& set, std::function<void()> complete) {
  // Counting from 100 by 25 sets 100 to 109, one per interval, and then 125. An amount of 0 has no
  // steps and only sets the first value again at the end.
  const int steps = std::min(std::abs(amount), AnimationUtils::MAX_AMOUNT_ANIMATION_COUNT);
  engine::Sequence sequence;
  for (int i = 0; i < steps; ++i) {
    sequence.InsertCallback(interval * static_cast<float>(i),
                            [=] { set(amount < 0 ? initValue - i : initValue + i); });
  }
  sequence.AppendInterval(interval);
  sequence.OnComplete([=, complete = std::move(complete)] {
    set(initValue + amount);
    if (complete) complete();
  });
  return sequence;
}

}  // namespace

engine::Vector3 AnimationUtils::GetInitialGoldenRatioPosition(engine::Vector3 start, int index,
                                                              float radius) {
  const float angle =
      static_cast<float>(index) * 1.618f + engine::Random::Range(0.0f, 2 * engine::Pi);
  // With a radius of 100 the distances for index 0 to 3 are about 100, 38, -24 and -85; a negative
  // one puts the point opposite to its angle.
  const float distance = radius - radius * 0.618047f * static_cast<float>(index);
  return start + engine::Vector3{std::cos(angle), std::sin(angle), 0} * distance;
}

void AnimationUtils::SetUiTextAnimation(engine::Label& text, int32_t initValue, int32_t amount,
                                        std::function<void()> complete) {
  const auto set = [&text](int32_t value) { text.Text(engine::ToText(value)); };
  CountUp(initValue, amount, 0.1f, set, std::move(complete)).TiedTo(text);
}

void AnimationUtils::SetPropertyAnimation(engine::Property<int32_t>& property, int32_t initValue,
                                          int32_t amount, std::function<void()> complete) {
  // Held by reference and tied to nothing, so the property must outlive the count, which takes up
  // to 1.5 seconds.
  const auto set = [&property](int32_t value) { property.Value(value); };
  CountUp(initValue, amount, 0.15f, set, std::move(complete));
}

void AnimationUtils::IntervalCallBack(int count, float interval,
                                      const std::function<void()>& callback,
                                      std::function<void()> complete) {
  if (count < 1) return;
  engine::Sequence sequence;
  for (int i = 0; i < count; ++i) {
    sequence.InsertCallback(interval * static_cast<float>(i), callback);
  }
  // No interval is appended as in CountUp, so the end comes with the last call.
  if (complete) sequence.OnComplete(std::move(complete));
}

std::chrono::seconds AnimationUtils::UpdateAnimatedLeftTime(std::chrono::seconds leftTime,
                                                            std::chrono::seconds endTime) {
  using namespace std::chrono;
  const auto hoursOf = [](seconds time) { return time % days(1) / hours(1); };
  const auto minutesOf = [](seconds time) { return time % hours(1) / minutes(1); };
  const auto secondsOf = [](seconds time) { return time % minutes(1) / seconds(1); };
  // Each larger unit that is ahead of the real time drops by one, then the seconds follow. From
  // 2:10:30 towards 1:05:10 the steps give 1:10:30, 1:09:30 and, five seconds less, 1:09:25.
  if (leftTime / days(1) > endTime / days(1)) leftTime -= days(1);
  if (hoursOf(leftTime) > hoursOf(endTime)) leftTime -= hours(1);
  if (minutesOf(leftTime) > minutesOf(endTime)) leftTime -= minutes(1);
  if (secondsOf(leftTime) > 0 && minutesOf(leftTime) > 0) return leftTime - seconds(5);
  return secondsOf(leftTime) > secondsOf(endTime) ? leftTime - seconds(1) : leftTime;
}

engine::Tween AnimationUtils::DoPunchScaleAnimation(engine::Transform& target) {
  return engine::PunchScale(target, engine::Vector3::One() * 0.1f, 0.2f).TiedTo(target);
}

}  // namespace ui
