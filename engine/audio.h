// Sounds: clips, and the components that play them. They run in real time, also while the game is
// paused. Without a sound device nothing is heard, but everything plays for its length all the
// same.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/scene_object.h"

namespace engine {

// Loaded from WAV or OGG with Load<AudioClip>, or made from samples. Long files, music mostly, are
// kept as they are and decoded while they play.
class AudioClip {
 public:
  static constexpr int SampleRate = 44100;

  // Left and right in turn, -1..1.
  AudioClip(std::string name, std::vector<float> samples);
  // The content of an OGG file that has two channels and our sample rate.
  AudioClip(std::string name, std::string ogg, size_t frameCount);

  const std::string& Name() const { return _name; }
  // Of a long file these are decoded at the first call, and kept.
  std::span<const float> Samples() const;
  // Empty when there are samples only.
  const std::string& Ogg() const { return _ogg; }
  size_t FrameCount() const { return _frameCount; }
  float Length() const { return static_cast<float>(FrameCount()) / SampleRate; }

 private:
  std::string _name, _ogg;
  mutable std::vector<float> _samples;
  size_t _frameCount;
};

class AudioSource : public Component {
 public:
  AudioSource();

  const std::shared_ptr<AudioClip>& Clip() const { return _clip; }
  // Stops the one that plays.
  void Clip(std::shared_ptr<AudioClip> clip);
  bool Loop() const;
  void Loop(bool loop);
  float Volume() const;
  void Volume(float volume);
  bool Mute() const;
  void Mute(bool mute);

  // The clip, from its start.
  void Play();
  // Beside whatever plays, once even on a looping source; its volume is the source's times the
  // scale.
  void PlayOneShot(const std::shared_ptr<AudioClip>& clip, float volumeScale = 1);
  // One-shots too.
  void Stop();
  bool IsPlaying() const;

  void OnDisabled() override { Stop(); }

 private:
  friend class AudioMixer;
  struct Channel;
  std::shared_ptr<Channel> _channel;  // shared with the mixer
  std::shared_ptr<AudioClip> _clip;
};

// Nobody can hear the game now: what plays halts, and nothing short begins.
void PauseAudio(bool paused);

// For tests: hears what is mixed, as left and right in turn, while there is no sound device.
void ListenToAudio(std::function<void(std::span<const float>)> listener);

}  // namespace engine
