/*
 * Raises a button's click signal if it can be tapped, and shrinks it while pressed.
 */
#include "engine/ui/button.h"

#include "engine/time.h"
#include "engine/ui/canvas.h"

namespace engine {

bool Button::IsInteractable() const {
  return _interactable && IsActive() && engine::IsInteractable(*this);
}

void Button::Click() {
  if (IsInteractable()) _onClick.Raise();
}

void Button::OnUpdate() {
  // It gives under the finger.
  float& scale = RectOf(*this).drawScale;
  const float wanted = _pressed && IsInteractable() ? 0.93f : 1.0f;
  if (scale != wanted) {
    // Unscaled, so it also moves while the game stands still. The last bit is a jump, as easing
    // only comes nearer.
    scale = std::abs(scale - wanted) < 0.002f ? wanted
                                              : Lerp(scale, wanted, Time::UnscaledDelta() * 22);
  }
}

void Button::OnDisabled() {
  _pressed = false;
  RectOf(*this).drawScale = 1;
}

}  // namespace engine
