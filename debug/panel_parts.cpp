/*
 * Answers logged exceptions, button clicks and pointer drags with small changes to scene objects.
 * The three components share nothing; the first two subscribe when they are created and tie that
 * to their lifetime.
 */
#include "debug/panel_parts.h"

#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace debug {

void ExceptionIndicatorView::OnCreated() {
  image->Enabled(false);
  _logReceived = engine::OnLogMessage().Subscribe([this](const engine::LogMessage& message) {
    if (message.type != engine::LogType::Exception) return;
    // The first exception ends the subscription, so later ones are not looked at.
    _logReceived.Dispose();
    image->Enabled(true);
  });
  Lifetime().Add(_logReceived);
}

void DebugSwitchButton::OnCreated() {
  Lifetime().Add(
      Owner().GetComponent<engine::Button>()->OnClick().Subscribe([this] { SetState(!_state); }));
  // Brings the listed objects in line with the starting state, however the scene left them.
  SetState(initialState);
}

void DebugSwitchButton::SetState(bool state) {
  _state = state;
  for (const auto& object : gameObjects) object->SetActive(state);
  for (const auto& component : components) component->Enabled(state);
}

void MovableImageView::OnPointerDown(const engine::PointerEvent&) {
  _startPosition = panel->LocalPosition();
}

void MovableImageView::OnPointerDrag(const engine::PointerEvent& event) {
  const engine::RectTransform* parent = panel->ParentRect();
  engine::Vector2 from, to;
  if (!parent || !engine::ScreenToLocal(*parent, event.pressPosition, from) ||
      !engine::ScreenToLocal(*parent, event.position, to)) {
    return;
  }
  // Measured from the press, not from the last event, so no error adds up: a pointer that went
  // from (10, 10) to (25, 5) puts the panel at its start plus (15, -5).
  panel->LocalPosition(_startPosition + engine::Vector3{to.x - from.x, to.y - from.y, 0});
}

}  // namespace debug
