// Windows of the game's main layer.
#pragma once

#include "ui/framework/window.h"

namespace ui {

class AGameWindow : public WindowBase {};

// Heard when it comes and goes.
class APopUpGameWindow : public AGameWindow {
 public:
  void Show() override;
  void Hide() override;
};

}  // namespace ui
