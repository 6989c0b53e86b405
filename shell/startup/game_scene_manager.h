// Opens the game's first windows and starts its music.
#pragma once

#include "runtime/di/services.h"

namespace ui {
class IGameWindowController;
class IProjectWindowController;
}  // namespace ui

namespace shell {

class GameSceneManager final : public di::IInitializable, public di::INonLazy {
 public:
  GameSceneManager(ui::IGameWindowController& gameWindowController,
                   ui::IProjectWindowController& projectWindowController)
      : _gameWindowController(gameWindowController),
        _projectWindowController(projectWindowController) {}
  void Initialize() override;

 private:
  ui::IGameWindowController& _gameWindowController;
  ui::IProjectWindowController& _projectWindowController;
};

}  // namespace shell
