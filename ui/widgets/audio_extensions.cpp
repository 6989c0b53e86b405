/*
 * Gives buttons and toggles a sound and plays single sounds at once. A sound is tied to a control
 * by an audio component on the control's own object. The overloads that take a name look up the
 * data and pass it on, so the wiring itself is written once for buttons and once for toggles.
 */
#include "ui/widgets/audio_extensions.h"

#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "media/audio/audio_components.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"

namespace ui {
namespace {

using media::AudioLayers;
using media::AudioNames;
using media::KelmAudio;

// Reuses a component that is already there, so repeated calls don't pile up several on one object.
template <class T>
T& GetOrAdd(const engine::Component& component) {
  T* found = component.Owner().GetComponent<T>();
  return found ? *found : component.Owner().AddComponent<T>();
}

}  // namespace

void AddAudioEvents(const engine::Component& behaviour) {
  // Looked up once and shared by all controls below.
  const auto click = KelmAudio::GetAudioData(AudioNames::CLICK_BUTTON);
  const engine::SceneObject& object = behaviour.Owner();
  for (auto* button : object.GetComponentsInChildren<engine::Button>(engine::Search::All)) {
    AddAudioEvent(*button, click);
  }
  for (auto* toggle : object.GetComponentsInChildren<engine::Toggle>(engine::Search::All)) {
    AddAudioEvent(*toggle, click);
  }
}

void AddAudioEvent(engine::Button& button, const std::shared_ptr<media::AudioData>& audioData) {
  auto& audio = GetOrAdd<media::KelmAudioButton>(button);
  // Done for a reused component too: this is what connects it again after the button's listeners
  // were removed.
  audio.SetButton(&button);
  audio.SetAudio(std::string(AudioLayers::SFX), audioData);
}
void AddAudioEvent(engine::Button& button, std::string_view audioName) {
  AddAudioEvent(button, KelmAudio::GetAudioData(audioName));
}

void AddAudioEvent(engine::Toggle& toggle, const std::shared_ptr<media::AudioData>& audioData) {
  auto& audio = GetOrAdd<media::KelmAudioToggle>(toggle);
  audio.SetToggle(&toggle);
  audio.SetAudio(std::string(AudioLayers::SFX), audioData);
}
void AddAudioEvent(engine::Toggle& toggle, std::string_view audioName) {
  AddAudioEvent(toggle, KelmAudio::GetAudioData(audioName));
}

// Both overloads play on the SFX layer, the same one the controls use.
void PlaySfx(const std::shared_ptr<media::AudioData>& audioData) {
  KelmAudio::Play(AudioLayers::SFX, audioData);
}
void PlaySfx(std::string_view audioName) {
  KelmAudio::Play(AudioLayers::SFX, audioName);
}
void PlayClick() {
  PlaySfx(AudioNames::CLICK_BUTTON);
}

}  // namespace ui
