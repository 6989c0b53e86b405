/*
 * Adds the window's controllers; SetOrder follows the same order, so the particles end up above
 * the flying icons.
 */
#include "ui/fx/fx_window.h"

#include "runtime/di/binding.h"
#include "ui/fx/particle_ui_view.h"

namespace ui {

void FxWindow::AddControllers() {
  AddController<FxController>();
  AddController<ParticleUiController>();
}

BOUND_AS(FxController)
BOUND_AS(FxWindow)
BOUND_AS(ParticleUiController)
BOUND_VIEW(ParticleUiView)

}  // namespace ui
