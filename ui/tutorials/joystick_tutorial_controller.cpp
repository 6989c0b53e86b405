/*
 * Hides the hint for walking in the first frame in which the input has a velocity other than zero.
 */
#include "ui/tutorials/joystick_tutorial_controller.h"

#include "runtime/core/input_provider.h"
#include "runtime/di/binding.h"

namespace ui {

void JoystickTutorialController::Update() {
  if (_inputProvider.Velocity() != engine::Vector2()) View().root->SetActive(false);
}

BOUND_AS(JoystickTutorialController, JoystickTutorialController, world::IJoystickTutorial)
BOUND_VIEW(JoystickTutorialView)

}  // namespace ui
