/*
 * Fills the HUD with its controllers. The order of the calls is the order of the layers, so a new
 * controller has to be put in at the right height.
 */
#include "ui/game/hud_window.h"

#include "presentation/markers/marker_views.h"
#include "runtime/di/binding.h"
#include "ui/currencies/currencies_controller.h"
#include "ui/game/blink_ui_controller.h"
#include "ui/game/j_pad_controller.h"
#include "ui/levels/level_marker_ui_controller.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/settings/settings_window.h"
#include "ui/tutorials/joystick_tutorial_controller.h"

namespace ui {

// Whatever comes later lies over the pad and gets its touches first.
void HudWindow::AddControllers() {
  // First, hence lowest: its touch area must not take touches meant for the buttons above it.
  AddController<JPadController>();
  AddController<presentation::MarkerUiController>();
  AddController<BlinkUiController>();
  AddController<CurrenciesController>();
  AddController<SettingsButtonUiViewController>();
  AddController<MissionViewController>();
  AddController<LevelMarkerUiController>();
  AddController<JoystickTutorialController>();
}

BOUND_AS(HudWindow)

}  // namespace ui
