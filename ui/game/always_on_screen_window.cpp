/*
 * Fills the window that hangs over the world with its one controller, for floating UI.
 */
#include "ui/game/always_on_screen_window.h"

#include "presentation/floating_ui/floating_ui_root.h"
#include "runtime/di/binding.h"

namespace ui {

void AlwaysOnScreenWindow::AddControllers() {
  AddController<presentation::FloatingUiRootController>();
}

BOUND_AS(AlwaysOnScreenWindow)

}  // namespace ui
