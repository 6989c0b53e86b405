#pragma once

#include "ui/game/game_window.h"

namespace ui {

// What hangs over things of the world.
class AlwaysOnScreenWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "AlwaysOnScreen"; }
  bool IsBehind() const override { return true; }

 protected:
  void AddControllers() override;
};

}  // namespace ui
