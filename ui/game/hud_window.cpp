#include "ui/game/hud_window.h"

#include "runtime/di/binding.h"
#include "ui/game/j_pad_controller.h"

namespace ui {

// Whatever comes later lies over the pad and gets its touches first.
void HudWindow::AddControllers() {
  AddController<JPadController>();
}

BOUND_AS(HudWindow)

}  // namespace ui
