// A source that plays one sound after another.
#pragma once

#include "media/audio/audio_layer.h"

namespace media {

class AudioHolder : public std::enable_shared_from_this<AudioHolder> {
 public:
  explicit AudioHolder(engine::AudioSource& source) : _audioSource(source) {}

  AudioEventDisposable Play(AudioData& data);
  // Does nothing when another sound plays by now.
  void Stop(int32_t eventId);
  bool IsPlaying() const { return !_isDisposed && _audioSource && _audioSource->IsPlaying(); }
  void SetMute(bool value);
  void SetVolume(float layerVolume);
  // Destroys the source.
  void Dispose();

 private:
  engine::Ref<engine::AudioSource> _audioSource;
  bool _isDisposed = false;
  int32_t _eventId = 0;
};

}  // namespace media
