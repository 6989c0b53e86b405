// Nothing to see.
#pragma once

#include "ui/startup/project_window_controller.h"

namespace ui {

class BlackScreenUiView final : public UiView {};

// Adds nothing to its base, yet AddController and the bindings need a type of its own to name.
class BlackScreenUiController final : public UiController<BlackScreenUiView> {};

class BlackScreenWindow final : public AProjectWindow {
 public:
  std::string Name() const override { return "BlackScreen"; }

 protected:
  void AddControllers() override { AddController<BlackScreenUiController>(); }
};

}  // namespace ui
