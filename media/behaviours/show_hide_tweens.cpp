/*
 * Animates opacity and scale with tweens that are tied to their component and kept in its _tween.
 * Show fades in, and the end of that fade starts the endless pulse; Hide kills whichever runs and
 * fades out. Both classes store the scale before they animate it, so that they can put it back.
 */
#include "media/behaviours/show_hide_tweens.h"

#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "media/behaviours/tween_shortcuts.h"

namespace media {
namespace {

// The curve's value replaces the x and y scale rather than multiplying it, and z becomes 1.
engine::Tween Scaling(engine::Ref<engine::Transform> target, float duration, engine::Curve curve) {
  return TweenShortcuts::DoProgress(duration, [target, curve = std::move(curve)](float t) {
    const float scale = curve.Evaluate(t);
    target->LocalScale({scale, scale, 1});
  });
}

}  // namespace

engine::Vector3 FadeInFadeOutTween::DefaultScale() {
  // Read only once, since a later read could catch the scale in the middle of a pulse.
  if (!_defaultScale) _defaultScale = animatedTransform->LocalScale();
  return *_defaultScale;
}

void FadeInFadeOutTween::Show() {
  canvasGroup->Alpha(0);
  _tween.Value(
      engine::FadeTo(*canvasGroup, 1, fadeInDuration).OnComplete([this] { Pulse(); }).TiedTo(this));
}

void FadeInFadeOutTween::Pulse() {
  // Called only to store the scale before the pulse overwrites it.
  DefaultScale();
  _tween.Value(Scaling(animatedTransform, duration, scaleCurve).Loops(-1).TiedTo(this));
}

void FadeInFadeOutTween::Hide() {
  _tween.Kill();
  animatedTransform->LocalScale(DefaultScale());
  canvasGroup->Alpha(1);
  _tween.Value(engine::FadeTo(*canvasGroup, 0, fadeOutDuration).TiedTo(this));
}

void ScaleCurveXYTween::OnEnabled() {
  _defaultScale = animatedTransform->LocalScale();
  _tween.Value(
      Scaling(animatedTransform, duration, scaleCurve).Loops(loopEnabled ? loops : 1).TiedTo(this));
}

void ScaleCurveXYTween::OnDisabled() {
  _tween.Kill();
  if (animatedTransform) animatedTransform->LocalScale(_defaultScale);
}

void ScaleCurveXYTween::Restart() {
  if (!Owner().ActiveInHierarchy()) return;
  // Puts the scale back first, or OnEnabled would store a half-animated one as the default.
  OnDisabled();
  OnEnabled();
}

}  // namespace media
