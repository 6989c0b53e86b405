// Ready-made movements for elements that call for attention.
#pragma once

#include <optional>

#include "engine/curve.h"
#include "engine/scene_object.h"
#include "foundation/single_tween.h"

namespace engine {
class CanvasGroup;
}

namespace media {

class AShowHideTween : public engine::Component {
 public:
  virtual void Show() = 0;
  virtual void Hide() = 0;
};

// Fades in when enabled, then pulses until it is hidden.
class FadeInFadeOutTween : public AShowHideTween {
 public:
  engine::Ref<engine::CanvasGroup> canvasGroup;
  engine::Ref<engine::Transform> animatedTransform;
  float fadeInDuration = 0, fadeOutDuration = 0;
  float duration = 0;  // of one pulse
  engine::Curve scaleCurve = engine::Curve::Constant(1);

  void Show() override;
  void Hide() override;

  void OnEnabled() override { Show(); }
  void OnDisabled() override { _tween.Kill(); }

 private:
  void Pulse();
  engine::Vector3 DefaultScale();

  std::optional<engine::Vector3> _defaultScale;  // known before the first pulse
  foundation::SingleTween _tween;
};

// Scales its object along a curve while enabled.
class ScaleCurveXYTween : public engine::Component {
 public:
  bool loopEnabled = true;
  int32_t loops = -1;  // endless
  engine::Ref<engine::Transform> animatedTransform;
  float duration = 0;
  engine::Curve scaleCurve = engine::Curve::Constant(1);

  void Restart();

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  engine::Vector3 _defaultScale;
  foundation::SingleTween _tween;
};

}  // namespace media
