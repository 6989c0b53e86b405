/*
 * Declares the window of the HUD, which counts as lying behind other windows.
 */
#pragma once

#include "ui/game/game_window.h"

namespace ui {

class HudWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "Hud"; }
  bool IsBehind() const override { return true; }

 protected:
  void AddControllers() override;
};

}  // namespace ui
