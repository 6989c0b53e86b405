/*
 * Applies the stored mute switches to the music and sound layers as soon as the state has been
 * initialized.
 */
#include "services/audio_settings.h"

#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/di/binding.h"

namespace services {

void AudioSettingsState::OnInitialized() {
  media::KelmAudio::SetMute(media::AudioLayers::MUSIC, MusicMute());
  media::KelmAudio::SetMute(media::AudioLayers::SFX, SfxMute());
}

BOUND_AS(AudioSettingsDao)
BOUND_AS(AudioSettingsState)

}  // namespace services
