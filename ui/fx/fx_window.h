// The layer over the game's windows, where icons fly.
#pragma once

#include "ui/framework/windows_controller.h"
#include "ui/fx/ui_fx_view.h"

namespace ui {

// Gives one layer its own window base, contract and controller, so that Open on it accepts only
// windows derived from AFxWindow. The one window here is filled with its controllers when it is
// injected.
class AFxWindow : public WindowBase {};

class IFxWindowController : public IWindowsController<AFxWindow> {};

class FxWindowController final : public WindowsController<AFxWindow, IFxWindowController> {
 public:
  using WindowsController::WindowsController;
};

class FxController final : public UiController<UiFxView> {};

class FxWindow final : public AFxWindow {
 public:
  std::string Name() const override { return "Fx"; }

 protected:
  void AddControllers() override;
};

}  // namespace ui
