// A bar that eases towards its value.
#pragma once

#include "engine/curve.h"
#include "engine/events.h"
#include "engine/scene_object.h"

namespace engine {
class Image;
}

namespace ui {

class UiValueBar final : public engine::Component {
 public:
  engine::Ref<engine::Image> valueImg;
  float animationDelay = 0;  // seconds, as the next
  float animationDuration = 0.5f;
  engine::Curve animationCurve = engine::Curve::Line(0, 0, 1, 1);

  // Values that follow each other sooner than the delay are shown at once.
  void Set(float percent);
  void SetForce(float percent);

  void OnDisabled() override { SetForce(_currentValue); }

 private:
  void Animate();

  engine::Subscription _updateDisposable;
  float _currentValue = 0;
  double _playTime = 0;
  float _animationElapsed = 0;
  double _lastSetTime = 0;
};

}  // namespace ui
