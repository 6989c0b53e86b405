// What greets the player, in the first scene's own layer.
#pragma once

#include "ui/framework/windows_controller.h"

namespace ui {

// A base of its own keeps these windows apart from those of the project layer: neither controller
// is made for the other's base.
class ASplashWindow : public WindowBase {};

class ISplashWindowController : public IWindowsController<ASplashWindow> {};

// Inherits its constructors, so it is built with just what WindowsController asks for.
class SplashWindowController final
    : public WindowsController<ASplashWindow, ISplashWindowController> {
 public:
  using WindowsController::WindowsController;
};

class SplashView final : public UiView {};

class SplashController final : public UiController<SplashView> {};

class SplashWindow final : public ASplashWindow {
 public:
  std::string Name() const override { return "Splash"; }

 protected:
  void AddControllers() override { AddController<SplashController>(); }
};

}  // namespace ui
