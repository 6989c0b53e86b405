#pragma once

#include "ui/game/game_window.h"

namespace ui {

class HudWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "Hud"; }

 protected:
  void AddControllers() override;
};

}  // namespace ui
