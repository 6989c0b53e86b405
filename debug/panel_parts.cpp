#include "debug/panel_parts.h"

#include "engine/log.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace debug {

void ExceptionIndicatorView::OnCreated() {
  image->Enabled(false);
  _logReceived = engine::OnLogMessage().Subscribe([this](const engine::LogMessage& message) {
    if (message.type != engine::LogType::Exception) return;
    _logReceived.Dispose();
    image->Enabled(true);
  });
  Lifetime().Add(_logReceived);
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
  panel->LocalPosition(_startPosition + engine::Vector3{to.x - from.x, to.y - from.y, 0});
}

}  // namespace debug
