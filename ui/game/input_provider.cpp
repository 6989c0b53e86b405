/*
 * Passes the joystick's direction on to the game unless input is blocked.
 */
#include "ui/game/input_provider.h"

#include "runtime/di/binding.h"
#include "ui/game/j_pad_controller.h"

namespace ui {

engine::Vector2 InputProvider::Velocity() const {
  return _isBlockInput ? engine::Vector2{} : _pad.Velocity();
}

// Reads the pad itself, so it also answers during a block.
bool InputProvider::IsPushed() const {
  return _pad.Velocity().SqrMagnitude() > 0;
}

BOUND_AS(InputProvider, core::IInputProvider)

}  // namespace ui
