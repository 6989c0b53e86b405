/*
 * Connects clicks, toggles and events to KelmAudio. Buttons and toggles are subscribed to, and the
 * layer and sound are looked at only when a click comes, so they may be set before or after the
 * control. Events are played by a call and keep a handle by which they can be stopped.
 */
#include "media/audio/audio_components.h"

#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "media/audio/kelm_audio.h"

namespace media {

// Buttons and toggles may outlive these components without having been active, when nobody tells
// them to unsubscribe: hence the handles.

void KelmAudioButton::SetButton(engine::Button* button) {
  // Comes before the null check, so that passing none also lets go of the former button.
  _click.Dispose();
  if (!button) return;
  _click = button->OnClick().Subscribe([self = engine::Ref(this)] {
    if (self) self->OnClick();
  });
}

void KelmAudioButton::SetAudio(std::string audioLayer, std::shared_ptr<AudioData> audioData) {
  _audioLayer = std::move(audioLayer);
  _audioData = std::move(audioData);
}

void KelmAudioButton::OnClick() {
  KelmAudio::Play(_audioLayer, _audioData);
}

void KelmAudioToggle::SetToggle(engine::Toggle* toggle) {
  _change.Dispose();
  if (!toggle) return;
  // The first call tells the present state.
  _change = toggle->State().Subscribe([self = engine::Ref(this), told = false](bool value) mutable {
    // The flag lives in the closure, so each newly set toggle has its own first call swallowed.
    // The exchange stands first because it must run on that call: it returns false then, and true
    // from the second call on.
    if (std::exchange(told, true) && self) self->OnClick(value);
  });
}

void KelmAudioToggle::SetAudio(std::string audioLayer,
                               const std::shared_ptr<AudioData>& audioData) {
  SetAudio(std::move(audioLayer), audioData, audioData);
}

void KelmAudioToggle::SetAudio(std::string audioLayer, std::shared_ptr<AudioData> onAudioData,
                               std::shared_ptr<AudioData> offAudioData) {
  _audioLayer = std::move(audioLayer);
  _onAudioData = std::move(onAudioData);
  _offAudioData = std::move(offAudioData);
}

void KelmAudioToggle::OnClick(bool value) {
  KelmAudio::Play(_audioLayer, value ? _onAudioData : _offAudioData);
}

void KelmAudioEvent::PlayEvent() {
  if (IsDestroyPending()) {
    engine::LogError("[KelmAudioEvent] Cannot play event if object is destroyed");
    return;
  }
  if (layerName.empty()) {
    engine::LogError("[KelmAudioEvent] Layer name not set", this);
    return;
  }
  if (playInWorld) {
    // Without an audioPoint this falls back to the component's own transform, even if
    // useThisTransform is off.
    const engine::Transform& point = useThisTransform || !audioPoint ? Transform() : *audioPoint;
    _audioEventDisposable = KelmAudio::PlayInWorld(layerName, data, point.Position());
  } else {
    // Replacing the handle doesn't stop the earlier sound; StopEvent reaches only what the latest
    // call started.
    _audioEventDisposable = KelmAudio::Play(layerName, data);
  }
}

void KelmAudioEvent::StopEvent() {
  _audioEventDisposable.Dispose();
}

}  // namespace media
