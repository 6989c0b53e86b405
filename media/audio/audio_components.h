// Sounds of buttons, toggles and template events.
#pragma once

#include <memory>
#include <string>

#include "media/audio/audio_layer.h"

namespace engine {
// Components that give sounds to controls and events. The button and toggle ones hold a
// subscription, replaced when another control is set and ended when the component is destroyed.
// The event one is set up through its public fields and played by calling it.
class Button;
class Toggle;
}  // namespace engine

namespace media {

class KelmAudioButton : public engine::Component {
 public:
  // In place of the one before; none is fine.
  void SetButton(engine::Button* button);
  void SetAudio(std::string audioLayer, std::shared_ptr<AudioData> audioData);
  void OnClick();

  void OnDestroyed() override { _click.Dispose(); }

 private:
  engine::Subscription _click;
  std::string _audioLayer;
  std::shared_ptr<AudioData> _audioData;
};

class KelmAudioToggle : public engine::Component {
 public:
  void SetToggle(engine::Toggle* toggle);
  void SetAudio(std::string audioLayer, const std::shared_ptr<AudioData>& audioData);
  void SetAudio(std::string audioLayer, std::shared_ptr<AudioData> onAudioData,
                std::shared_ptr<AudioData> offAudioData);
  void OnClick(bool value);

  void OnDestroyed() override { _change.Dispose(); }

 private:
  engine::Subscription _change;
  std::string _audioLayer;
  // Both point to the same data when SetAudio was given a single sound.
  std::shared_ptr<AudioData> _onAudioData, _offAudioData;
};

class KelmAudioEvent : public engine::Component {
 public:
  bool playInWorld = false;
  bool useThisTransform = true;
  // Used only with playInWorld on and useThisTransform off.
  engine::Ref<engine::Transform> audioPoint;
  std::string layerName;
  std::shared_ptr<AudioData> data;

  void PlayEvent();
  void StopEvent();

 private:
  // Empty until something has played, so stopping before that does nothing.
  AudioEventDisposable _audioEventDisposable;
};

}  // namespace media
