#pragma once

#include "runtime/di/services.h"

namespace ui {
class IFxWindowController;
class IGameWindowController;
}  // namespace ui

namespace shell {

class GameSceneManager final : public di::IInitializable, public di::INonLazy {
 public:
  GameSceneManager(ui::IGameWindowController& gameWindowController,
                   ui::IFxWindowController& fxWindowController)
      : _gameWindowController(gameWindowController), _fxWindowController(fxWindowController) {}
  void Initialize() override;

 private:
  ui::IGameWindowController& _gameWindowController;
  ui::IFxWindowController& _fxWindowController;
};

}  // namespace shell
