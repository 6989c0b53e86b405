#include "shell/startup/game_scene_manager.h"

#include "engine/log.h"
#include "engine/storage.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/di/binding.h"
#include "ui/fx/fx_window.h"
#include "ui/game/always_on_screen_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/game/hud_window.h"
#include "ui/startup/ok_modal_window.h"

namespace shell {

void GameSceneManager::Initialize() {
  _gameWindowController.Open<ui::HudWindow>();
  _gameWindowController.Open<ui::AlwaysOnScreenWindow>();
  _fxWindowController.Open<ui::FxWindow>();
  media::KelmAudio::PlayMain(media::AudioLayers::MUSIC, media::AudioNames::MAIN_LOOP);
  if (engine::IsDataFolderWritable()) return;
  engine::LogWarning("[GameSceneManager] Playing without saving: can't write to " +
                     engine::DataFolder().string());
  _projectWindowController.OpenOkModal(
      {"Not saved", "The game can't write to its folder. You can play, but nothing will be kept."});
}

BOUND_AS(GameSceneManager)

}  // namespace shell
