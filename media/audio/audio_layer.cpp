/*
 * Plays the sounds of one layer through a main source and a pool that grows on demand. A one-shot
 * sound first passes its own delay, then the distance test if it has a position, and then takes an
 * idle source or a new one. Volume and mute are kept here and passed on to all sources when they
 * change.
 */
#include "media/audio/audio_layer.h"

#include "media/audio/audio_holder.h"
#include "media/audio/kelm_audio.h"

namespace media {

// _layerData must stay declared before _volume, which is read through it after the parameter has
// been moved from.
KAudioLayer::KAudioLayer(std::shared_ptr<AudioLayerData> layerData, engine::SceneObject& root)
    : _layerData(std::move(layerData)), _volume(_layerData->defaultLayerVolume) {
  _audioSource = NewSource(root);
  _audioSource->Owner().Name("[AudioLayer] " + Name());
  _audioSource->Loop(true);
  _audioSourcePool.reserve(8);
}

engine::AudioSource& KAudioLayer::NewSource(engine::SceneObject& parent) const {
  if (_layerData->audioPrefab) return Instantiate(_layerData->audioPrefab, {.parent = &parent});
  return engine::NewObject("Source", &parent).AddComponent<engine::AudioSource>();
}

void KAudioLayer::Mute(bool mute) {
  _mute = mute;
  _audioSource->Mute(mute);
  for (const auto& holder : _audioSourcePool) holder->SetMute(mute);
}

void KAudioLayer::Volume(float volume) {
  _volume = volume;
  UpdateVolume();
}

void KAudioLayer::SetMasterVolume(float value) {
  _masterVolume = value;
  UpdateVolume();
}

// Pool sources get only the layer's volume, because each sound's own is passed along when it
// plays. For the main source it is multiplied in here: 0.5 for the sound, 0.8 for the layer and
// 0.5 for the master make 0.2.
void KAudioLayer::UpdateVolume() {
  _audioSource->Volume(_mainVolume * GetLayerVolume());
  for (const auto& holder : _audioSourcePool) holder->SetVolume(GetLayerVolume());
}

void KAudioLayer::PlayMain(AudioData& data) {
  _mainVolume = data.volume;
  _audioSource->Clip(data.GetAudioClip());
  _audioSource->Loop(data.loop);
  _audioSource->Volume(_mainVolume * GetLayerVolume());
  _audioSource->Play();
}

void KAudioLayer::StopMain() {
  _audioSource->Stop();
}

AudioEventDisposable KAudioLayer::Play(AudioData& data) {
  return data.AllowPlay() ? PlayOnFreeSource(data) : AudioEventDisposable();
}

AudioEventDisposable KAudioLayer::Play(AudioData& data, engine::Vector3 position) {
  if (!data.AllowPlay()) return {};
  const float distance = _layerData->maxAudioDistance;
  const engine::Ref<engine::Transform>& listener = KelmAudio::Listener();
  // Squares are compared, which saves a root: a limit of 10 is tested as 100, and a sound exactly
  // that far away still plays.
  if (listener && distance > 0 &&
      (listener->Position() - position).SqrMagnitude() > distance * distance) {
    return {};
  }
  return PlayOnFreeSource(data);
}

AudioEventDisposable KAudioLayer::PlayOnFreeSource(AudioData& data) {
  AudioHolder* holder = GetFreeAudioSourceOrNew();
  return holder ? holder->Play(data) : AudioEventDisposable();
}

AudioHolder* KAudioLayer::GetFreeAudioSourceOrNew() {
  for (const auto& holder : _audioSourcePool) {
    if (!holder->IsPlaying()) return holder.get();
  }
  // When all sources are busy at the limit, the new sound is dropped and no older one is cut off.
  if (static_cast<int32_t>(_audioSourcePool.size()) >= _layerData->maxPoolSize) return nullptr;
  auto holder = std::make_shared<AudioHolder>(NewSource(_audioSource->Owner()));
  // Earlier changes reached only the holders that existed then, so a new one has to catch up.
  holder->SetMute(_mute);
  holder->SetVolume(GetLayerVolume());
  return _audioSourcePool.emplace_back(std::move(holder)).get();
}

void KAudioLayer::ClearPool() {
  // Dropping a holder doesn't destroy its source; Dispose does.
  for (const auto& holder : _audioSourcePool) holder->Dispose();
  _audioSourcePool.clear();
}

}  // namespace media
