// Plays sounds by name, each on a layer:
//
//   KelmAudio::PlayMain("Music", "MainLoop");
//   KelmAudio::Play("Sfx", "ClickButton");
//
// Names that don't exist play nothing, silently.
#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/transform.h"
#include "media/audio/audio_layer.h"

namespace media {

struct KelmAudio {
  using Sounds = std::map<std::string, std::shared_ptr<AudioData>, std::less<>>;

  // Once an application. Throws when there isn't exactly one AudioSettings.
  static void Init();
  static const Sounds& AudioDataCache();
  static std::shared_ptr<AudioData> GetAudioData(std::string_view audioName);

  static AudioEventDisposable Play(std::string_view layerName, std::string_view audioName);
  static AudioEventDisposable Play(std::string_view layerName,
                                   const std::shared_ptr<AudioData>& data);
  // Only when the listener is near.
  static AudioEventDisposable PlayInWorld(std::string_view layerName, std::string_view audioName,
                                          engine::Vector3 position);
  static AudioEventDisposable PlayInWorld(std::string_view layerName,
                                          const std::shared_ptr<AudioData>& data,
                                          engine::Vector3 position);
  // Music: one at a time on each layer.
  static void PlayMain(std::string_view layerName, std::string_view audioName);
  static void PlayMain(std::string_view layerName, const std::shared_ptr<AudioData>& data);
  static void StopMain(std::string_view layerName);

  // Without the master volume; 0 for unknown layers.
  static float GetVolume(std::string_view layerName);
  static void SetVolume(std::string_view layerName, float value);
  // Unknown layers count as muted.
  static bool GetMute(std::string_view layerName);
  static void SetMute(std::string_view layerName, bool value);
  static float MasterVolume();
  static void MasterVolume(float value);

  static std::span<const std::unique_ptr<KAudioLayer>> Layers();
  static void ClearPools();
  // None: every sound in the world is near.
  static engine::Ref<engine::Transform>& Listener();
};

struct AudioDataExtensions {
  static AudioEventDisposable Play(const std::shared_ptr<AudioData>& audioData,
                                   std::string_view audioLayer) {
    return KelmAudio::Play(audioLayer, audioData);
  }
};

}  // namespace media
