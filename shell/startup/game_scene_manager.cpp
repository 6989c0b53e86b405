/*
 * Opens the HUD, the always visible window and the effects window, and starts the main music.
 * After that Update looks for a reason why progress isn't kept, and shows the first one found in a
 * modal window, once in the life of this object.
 */
#include "shell/startup/game_scene_manager.h"

#include <algorithm>

#include "config/remote_base.h"
#include "engine/log.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "persistence/dao/versioned_dao.h"
#include "runtime/di/binding.h"
#include "ui/fx/fx_window.h"
#include "ui/game/always_on_screen_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/game/hud_window.h"
#include "ui/startup/loading_progress.h"
#include "ui/startup/ok_modal_window.h"

namespace shell {

void GameSceneManager::Initialize() {
  _gameWindowController.Open<ui::HudWindow>();
  _gameWindowController.Open<ui::AlwaysOnScreenWindow>();
  _fxWindowController.Open<ui::FxWindow>();
  media::KelmAudio::PlayMain(media::AudioLayers::MUSIC, media::AudioNames::MAIN_LOOP);
}

// The order decides which message is seen, since only one is told: progress left unread comes
// before a failed save, and that before lost rows in a table.
std::optional<ui::OkModalWindowArgs> GameSceneManager::WhyUnsaved() const {
  if (persistence::IsProgressLeftUnread()) {
    return {{"Please start again",
             "Your progress is safe, but could not be read this time. Close the game and start it "
             "again. What you play until then will not be kept."}};
  }
  if (persistence::HasSaveFailed()) {
    return {{"Not saved",
             "The game can't save: the device may be full, or the game's folder locked. You can "
             "play, but what you reach from now on may be lost."}};
  }
  if (std::ranges::any_of(_tables, &config::IRemoteBase::HasLostRows)) {
    return {{"Not saved",
             "Some data of the game is damaged. You can play, but nothing will be kept. What you "
             "have reached before is safe; an update of the game may help."}};
  }
  return std::nullopt;
}

void GameSceneManager::Update() {
  // Waits while the holder has a loading progress, so the message doesn't come up during loading.
  // The reason is looked up anew in each update until one is found, as a save may fail at any time
  // later.
  if (_isUnsavedTold || _loadingProgressHolder.Value()) return;
  const std::optional<ui::OkModalWindowArgs> reason = WhyUnsaved();
  if (!reason) return;
  _isUnsavedTold = true;
  engine::LogWarning(
      engine::Format("[GameSceneManager] Playing without saving. {0}", reason->Message));
  _projectWindowController.OpenOkModal(*reason);
}

BOUND_AS(GameSceneManager)

}  // namespace shell
