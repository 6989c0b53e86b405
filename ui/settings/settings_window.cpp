/*
 * Links the settings window to the stored audio settings and to the sound that is playing. The HUD
 * button opens the window; its controller fills the toggles from the stored state, then passes
 * each change both to that state and to KelmAudio. Closing goes through Close, which also asks for
 * an interstitial.
 */
#include "ui/settings/settings_window.h"

#include "engine/application.h"
#include "engine/publisher.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/audio_settings.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

using media::AudioLayers;
using media::KelmAudio;

void SettingsButtonUiViewController::Initialize() {
  AddAudioEvents(View());
  (void)View().buttonSettings->OnClick().Subscribe([this] { _windows.Open<SettingsWindow>(); });
}

void SettingsUiViewController::Initialize() {
  AddAudioEvents(View());
  for (const auto& button : {View().buttonClose, View().buttonCloseBack}) {
    (void)button->OnClick().Subscribe([this] { Close(); });
  }
  View().textBuild->Text("BUILD: " + engine::Application::Version());
  View().textConfig->Text("CONFIG: " + engine::Publisher().BuildVersion());

  // The toggle says on where the setting says muted, hence the negation both ways. It is set
  // before the subscription, so filling it in isn't taken for a change by the player.
  View().musicToggle->IsOn(!_audioSettings.MusicMute());
  (void)View().musicToggle->State().Subscribe([this](bool isOn) {
    _audioSettings.MusicMute(!isOn);
    // The line before only updates the settings state; this one changes the layer that is heard.
    KelmAudio::SetMute(AudioLayers::MUSIC, !isOn);
  });
  View().soundToggle->IsOn(!_audioSettings.SfxMute());
  (void)View().soundToggle->State().Subscribe([this](bool isOn) {
    _audioSettings.SfxMute(!isOn);
    KelmAudio::SetMute(AudioLayers::SFX, !isOn);
  });
}

void SettingsUiViewController::Close() {
  // A tap on either button after the window has hidden would otherwise ask for a second ad.
  if (!_isOpen) return;
  _windows.Close<SettingsWindow>();
  _adsService.ShowInterstitial(services::AdPlaces::UI_CLOSE_INTER);
}

BOUND_AS(SettingsButtonUiViewController)
BOUND_AS(SettingsUiViewController)
BOUND_AS(SettingsWindow)
BOUND_VIEW(SettingsButtonUiView)
BOUND_VIEW(SettingsUiView)

}  // namespace ui
