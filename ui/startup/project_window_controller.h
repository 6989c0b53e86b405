// The layer that stays when scenes come and go.
#pragma once

#include "ui/framework/windows_controller.h"

namespace ui {

struct OkModalWindowArgs;

class AProjectWindow : public WindowBase {};

class IProjectWindowController : public IWindowsController<AProjectWindow> {
 public:
  void OpenOkModal(const OkModalWindowArgs& context);
};

class ProjectWindowController final
    : public WindowsController<AProjectWindow, IProjectWindowController> {
 public:
  using WindowsController::WindowsController;
};

}  // namespace ui
