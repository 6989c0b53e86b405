/*
 * Declares the object that opens the game's first windows in Initialize and watches in Update for
 * progress that isn't kept. It works on window controllers, a progress holder and config tables
 * that are handed to it, and owns none of them.
 */
#pragma once

#include <optional>
#include <vector>

#include "runtime/di/services.h"

namespace config {
class IRemoteBase;
}
namespace ui {
class IFxWindowController;
class IGameWindowController;
class ILoadingProgressHolder;
class IProjectWindowController;
// Enough for declaring WhyUnsaved; code that calls it needs the full type, from
// ui/startup/ok_modal_window.h.
struct OkModalWindowArgs;
}  // namespace ui

namespace shell {

// Opens the first windows, and tells the player when nothing is saved.
class GameSceneManager final : public di::IInitializable,
                               public di::IUpdatable,
                               public di::INonLazy {
 public:
  GameSceneManager(ui::IGameWindowController& gameWindowController,
                   ui::IFxWindowController& fxWindowController,
                   ui::IProjectWindowController& projectWindowController,
                   ui::ILoadingProgressHolder& loadingProgressHolder,
                   std::vector<config::IRemoteBase*> tables)
      : _gameWindowController(gameWindowController),
        _fxWindowController(fxWindowController),
        _projectWindowController(projectWindowController),
        _loadingProgressHolder(loadingProgressHolder),
        _tables(std::move(tables)) {}
  void Initialize() override;
  void Update() override;

 private:
  // Nothing while all is saved.
  std::optional<ui::OkModalWindowArgs> WhyUnsaved() const;

  // Held by reference, so all four must outlive this object.
  ui::IGameWindowController& _gameWindowController;
  ui::IFxWindowController& _fxWindowController;
  ui::IProjectWindowController& _projectWindowController;
  ui::ILoadingProgressHolder& _loadingProgressHolder;
  // The vector is its own, the tables are not. No entry may be null: each may be asked for lost
  // rows.
  std::vector<config::IRemoteBase*> _tables;
  // Never goes back to false, so a second reason that turns up later isn't told.
  bool _isUnsavedTold = false;
};

}  // namespace shell
