#include "ui/game/j_pad_controller.h"

#include "engine/ui/joystick.h"
#include "engine/ui/rect_transform.h"
#include "runtime/di/binding.h"

namespace ui {

void JPadView::SetMinimized(bool isMinimized) {
  const engine::Vector2 size = touchPadRect->Size();
  // Not at creation: until it stands on its canvas it has no size.
  if (!_defaultHeight) _defaultHeight = size.y;
  touchPadRect->Size({size.x, *_defaultHeight * (isMinimized ? minimizeSizeMul : 1)});
}

void JPadController::Update() {
  _velocity = View().joystick->Direction();
}

void JPadController::SetJPadMinimized(bool isMinimized) {
  _minimizedCounter += isMinimized ? 1 : -1;
  if (isMinimized || _minimizedCounter < 1) View().SetMinimized(isMinimized);
}

BOUND_AS(JPadController)
BOUND_VIEW(JPadView)

}  // namespace ui
