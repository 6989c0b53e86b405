#pragma once

#include "runtime/di/services.h"

namespace ui {
class IFxWindowController;
class IGameWindowController;
class IProjectWindowController;
}  // namespace ui

namespace shell {

class GameSceneManager final : public di::IInitializable, public di::INonLazy {
 public:
  GameSceneManager(ui::IGameWindowController& gameWindowController,
                   ui::IFxWindowController& fxWindowController,
                   ui::IProjectWindowController& projectWindowController)
      : _gameWindowController(gameWindowController),
        _fxWindowController(fxWindowController),
        _projectWindowController(projectWindowController) {}
  void Initialize() override;

 private:
  ui::IGameWindowController& _gameWindowController;
  ui::IFxWindowController& _fxWindowController;
  ui::IProjectWindowController& _projectWindowController;
};

}  // namespace shell
