// One kind of sounds, with a volume of its own: a main source for music, and a few sources for
// sounds that play once. A sound's volume is its own times the layer's times the master's.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "media/audio/audio_data.h"

namespace media {

class AudioHolder;

// Stops the sound it was returned for, if that still plays. Dropping it does nothing.
class AudioEventDisposable {
 public:
  // For a sound that wasn't played.
  AudioEventDisposable() = default;
  AudioEventDisposable(int32_t eventId, std::weak_ptr<AudioHolder> holder)
      : _eventId(eventId), _holder(std::move(holder)) {}

  void Dispose() const;
  bool IsEmpty() const { return _eventId == 0; }

 private:
  int32_t _eventId = 0;
  std::weak_ptr<AudioHolder> _holder;
};

class KAudioLayer {
 public:
  KAudioLayer(std::shared_ptr<AudioLayerData> layerData, engine::SceneObject& root);

  const std::string& Name() const { return _layerData->assetName; }
  bool Mute() const { return _mute; }
  void Mute(bool mute);
  float Volume() const { return _volume; }
  void Volume(float volume);
  void SetMasterVolume(float value);
  float GetLayerVolume() const { return _volume * _masterVolume; }

  void PlayMain(AudioData& data);
  void StopMain();
  // Empty when the sound was just played or too many play.
  AudioEventDisposable Play(AudioData& data);
  // Only when the listener is near.
  AudioEventDisposable Play(AudioData& data, engine::Vector3 position);
  void ClearPool();

 private:
  void UpdateVolume();
  AudioEventDisposable PlayOnFreeSource(AudioData& data);
  AudioHolder* GetFreeAudioSourceOrNew();
  engine::AudioSource& NewSource(engine::SceneObject& parent) const;

  std::shared_ptr<AudioLayerData> _layerData;
  engine::Ref<engine::AudioSource> _audioSource;
  float _mainVolume = 1;  // of the main sound itself
  std::vector<std::shared_ptr<AudioHolder>> _audioSourcePool;
  bool _mute = false;
  float _masterVolume = 1;
  float _volume = 1;
};

}  // namespace media
