// Opens the game's first windows and starts its music.
#pragma once

#include "runtime/di/services.h"

namespace ui {
class IGameWindowController;
}

namespace shell {

class GameSceneManager final : public di::IInitializable, public di::INonLazy {
 public:
  explicit GameSceneManager(ui::IGameWindowController& gameWindowController)
      : _gameWindowController(gameWindowController) {}
  void Initialize() override;

 private:
  ui::IGameWindowController& _gameWindowController;
};

}  // namespace shell
