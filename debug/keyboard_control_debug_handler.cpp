/*
 * Turns held and pressed keys into game input at each update: a change to the move velocity, a
 * flip of the canvases or a ping of a currency source. Handle flips the flag that Update tests
 * first. Initialize has to run before that, since it collects the canvases to flip.
 */
#include "debug/keyboard_control_debug_handler.h"

#include "economy/sources/currency_source_service.h"
#include "engine/input.h"
#include "runtime/contexts/input_context.h"
#include "runtime/di/binding.h"
#include "shell/startup/project_configs.h"

namespace debug {

using engine::Input;
using engine::Key;

KeyboardControlDebugHandler::KeyboardControlDebugHandler(
    ecs::InputContext& input, const shell::IDebugSettingsBase& settings,
    economy::ICurrencySourceService& currencySourceService)
    : _input(input),
      _keyboardBinds(settings.KeyboardBinds()),
      _currencySourceService(currencySourceService) {}

void KeyboardControlDebugHandler::Initialize() {
  UpdateName();
  _canvases.Collect();
}

// While a text is typed, no key counts as held or pressed.
void KeyboardControlDebugHandler::Update() {
  if (!_enabled) return;
  // Opposite keys cancel out: D alone gives 1 - 0 = 1, A alone 0 - 1 = -1, both 0.
  const auto axis = [](Key positive, Key negative) {
    return static_cast<float>(Input::KeyHeld(positive) - Input::KeyHeld(negative));
  };
  // Added rather than assigned, so that steering from another source is kept.
  _input.SingletonEntity()->MoveVelocity()->Value +=
      engine::Vector2{axis(Key::D, Key::A), axis(Key::W, Key::S)};
  if (Input::KeyPressed(_keyboardBinds.hideUi)) _canvases.Flip();
  if (Input::KeyPressed(_keyboardBinds.pingCurrency)) {
    _currencySourceService.PingNearestSource(_keyboardBinds.currencyForPing, nullptr);
  }
}

// Bound twice, as an action and as a system.
BOUND_AS(KeyboardControlDebugHandler, IActionHandler, ecs::ISystem)

}  // namespace debug
