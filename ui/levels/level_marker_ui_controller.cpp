/*
 * Shows level and experience and celebrates a new level. UpdateLevelXpInfo only stores the level,
 * and Update cheers later, once no window hides the world. The last cheered level is kept in the
 * progress state and not in the controller.
 */
#include "ui/levels/level_marker_ui_controller.h"

#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "persistence/states/general_state.h"
#include "runtime/di/binding.h"
#include "ui/game/game_window_controller.h"
#include "ui/levels/player_level_window.h"
#include "ui/startup/project_window_controller.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

void LevelMarkerUiController::Initialize() {
  AddAudioEvents(View());
  (void)View().showLevelBtn->OnClick().Subscribe([this] { _windows.Open<PlayerLevelWindow>(); });
  // The button is already wired by now and works without the table; only the target for experience
  // icons is left out.
  if (_playerLevelBase.GetAllLevelsData().empty()) return;  // the table is missing
  _currencyService.SetCurrencyUiTransform(_playerLevelBase.Get(1).xpCurrency,
                                          *View().animationEndPoint);
}

void LevelMarkerUiController::UpdateLevelXpInfo(int32_t level, int64_t currentXp,
                                                int64_t xpForNextLevel) {
  View().captionLevelTxt->Text(foundation::ToFormatNumber(level));
  _level = level;
  int32_t& cheered = _progress.State().CheeredLevel;
  // Zero means that nothing is recorded yet, so the first level shown isn't cheered. A lower level
  // pulls the record down with it.
  if (cheered == 0 || level < cheered) cheered = level;
  const bool isLast = level >= engine::ToInt32(_playerLevelBase.GetAllLevelsData().size());
  View().captionXpTxt->Text(isLast ? "MAX" : engine::Format("{0}/{1}", currentXp, xpForNextLevel));
  // 30 of 120 fills a quarter; a need of zero shows a full bar instead of dividing by it.
  View().progressBarImg->FillAmount(
      xpForNextLevel > 0 ? static_cast<float>(currentXp) / static_cast<float>(xpForNextLevel) : 1);
}

void LevelMarkerUiController::Update() {
  int32_t& cheered = _progress.State().CheeredLevel;
  // With 5 cheered and 8 shown, one cheer follows and the record becomes 8.
  if (_level <= cheered || _windows.HidesWorld() || _projectWindows.HidesWorld()) return;
  cheered = _level;
  View().onLevelUp.Invoke();
  media::KelmAudio::Play(media::AudioLayers::SFX, media::AudioNames::PLAYER_LEVEL_UP);
}

BOUND_AS(LevelMarkerUiController, LevelMarkerUiController, economy::ILevelView)
BOUND_VIEW(LevelMarkerUiView)

}  // namespace ui
