/*
 * Numbers the sounds it plays, so that a handle stops only its own: the one for sound 3 does
 * nothing once sound 4 has begun. Handles refer to the holder weakly and don't keep it alive.
 */
#include "media/audio/audio_holder.h"

#include "engine/log.h"

namespace media {

AudioEventDisposable AudioHolder::Play(AudioData& data) {
  if (_isDisposed) {
    engine::LogError("[AudioHolder] Cannot play audio. This holder already disposed.");
    return {};
  }
  _audioSource->PlayOneShot(data.GetAudioClip(), data.volume);
  // Incremented first, so numbers start at 1; 0 marks an empty handle.
  return {++_eventId, weak_from_this()};
}

void AudioHolder::Stop(int32_t eventId) {
  if (!_isDisposed && eventId == _eventId) _audioSource->Stop();
}

void AudioHolder::SetMute(bool value) {
  if (!_isDisposed) _audioSource->Mute(value);
}

void AudioHolder::SetVolume(float layerVolume) {
  if (!_isDisposed) _audioSource->Volume(layerVolume);
}

void AudioHolder::Dispose() {
  if (std::exchange(_isDisposed, true)) return;
  engine::Destroy(_audioSource->Owner());
}

void AudioEventDisposable::Dispose() const {
  if (const auto holder = _holder.lock()) holder->Stop(_eventId);
}

}  // namespace media
