/*
 * Gives the windows of the main layer an interface and a controller type of their own.
 */
#pragma once

#include "ui/framework/windows_controller.h"
#include "ui/game/game_window.h"

namespace ui {

class IGameWindowController : public IWindowsController<AGameWindow> {};

class GameWindowController final : public WindowsController<AGameWindow, IGameWindowController> {
 public:
  using WindowsController::WindowsController;
};

}  // namespace ui
