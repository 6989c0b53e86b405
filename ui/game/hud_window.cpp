#include "ui/game/hud_window.h"

#include "ui/game/j_pad_controller.h"

namespace ui {

// Whatever comes later lies over the pad and gets its touches first.
void HudWindow::AddControllers() {
  AddController<JPadController>();
}

}  // namespace ui
