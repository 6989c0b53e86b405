// Plays with the keyboard: W, A, S and D steer, and the debug settings name keys that hide the user
// interface and show where a currency comes from.
#pragma once

#include "debug/action_handler.h"
#include "debug/canvas_switch.h"
#include "runtime/ecs/systems.h"

namespace economy {
class ICurrencySourceService;
}
namespace ecs {
class InputContext;
}
namespace shell {
class IDebugSettingsBase;
struct KeyboardBinds;
}  // namespace shell

namespace debug {

class KeyboardControlDebugHandler final : public ADebugActionHandler, public ecs::IUpdateSystem {
 public:
  KeyboardControlDebugHandler(ecs::InputContext& input, const shell::IDebugSettingsBase& settings,
                              economy::ICurrencySourceService& currencySourceService);

  EActionGroup Group() const override { return EActionGroup::Debugging; }
  void Initialize() override;
  void Update() override;

 protected:
  void Handle() override { _enabled = !_enabled; }
  std::string GetName() const override { return _enabled ? "Keyboard OFF" : "Keyboard ON"; }

 private:
  ecs::InputContext& _input;
  const shell::KeyboardBinds& _keyboardBinds;
  economy::ICurrencySourceService& _currencySourceService;
  CanvasSwitch _canvases;
  bool _enabled = true;
};

}  // namespace debug
