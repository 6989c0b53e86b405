// What the audio library plays, and where.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/audio.h"
#include "engine/template.h"

namespace media {

struct AudioSettings {
  std::string audioDataPath = "Content/Audio/";
  float defaultMasterVolume = 1;

  template <class V>
  void Fields(V& v) {
    v("audioDataPath", audioDataPath);
    v("defaultMasterVolume", defaultMasterVolume);
  }
};

// Files that end in .layer, as they lie among the sounds.
struct AudioLayerData : engine::SettingsAsset {
  static constexpr std::string_view FileExtension = ".layer";

  engine::Template<engine::AudioSource> audioPrefab;  // none: a plain source
  float defaultLayerVolume = 1;
  int32_t maxPoolSize = 5;      // sounds at the same time
  float maxAudioDistance = 10;  // from the listener; 0 for any

  template <class V>
  void Fields(V& v) {
    v("audioPrefab", audioPrefab);
    v("defaultLayerVolume", defaultLayerVolume);
    v("maxPoolSize", maxPoolSize);
    v("maxAudioDistance", maxAudioDistance);
  }
};

class AudioData : public engine::SettingsAsset {
 public:
  std::string description;
  bool loop = false;    // as a layer's main sound
  float playDelay = 0;  // seconds of game time in which it is not played again
  float volume = 0.5f;
  bool randomize = false;  // takes one of the clips at random
  bool allowRepeat = true;
  engine::AssetRef<engine::AudioClip> clip;
  std::vector<engine::AssetRef<engine::AudioClip>> clips;
  // Plays `clip` up to this part higher or lower, so that what is heard often doesn't tire.
  float pitchSpread = 0;
  // Plays `clip` a note higher each time until there is a pause; from an octave above it goes back
  // two notes and climbs again.
  bool climbs = false;

  // Loads its clips, and forgets what was played.
  void Initialize();
  // None when there is nothing to play.
  std::shared_ptr<engine::AudioClip> GetAudioClip();
  // Also counts as played, if so.
  bool AllowPlay();

  template <class V>
  void Fields(V& v) {
    v("description", description);
    v("loop", loop);
    v("playDelay", playDelay);
    v("volume", volume);
    v("randomize", randomize);
    v("allowRepeat", allowRepeat);
    v("clip", clip);
    v("clips", clips);
    v("pitchSpread", pitchSpread);
    v("climbs", climbs);
  }

 private:
  std::shared_ptr<engine::AudioClip> NextPitch();

  std::vector<std::shared_ptr<engine::AudioClip>> _pitches;  // each made when first heard
  size_t _lastPitch = 0;
  double _lastPitchTimeS = 0;
  double _lastPlayTimeS = 0;
  std::shared_ptr<engine::AudioClip> _prevPlayedClip;
};

}  // namespace media
