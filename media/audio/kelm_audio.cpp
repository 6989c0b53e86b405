/*
 * Keeps the loaded layers and sounds of the running application and plays them by name. Init has
 * to run first, as until then there are no layers or sounds to find. Each call looks up its layer,
 * and its sound if given by name, and hands over to the layer. Unknown names and null sounds end
 * in an empty handle or in nothing being done, so callers needn't check.
 */
#include "media/audio/kelm_audio.h"

#include "engine/application.h"
#include "foundation/scriptable_singleton.h"

namespace media {
namespace {

struct Library {
  // Held by pointer, so that a layer stays at its address when the list grows.
  std::vector<std::unique_ptr<KAudioLayer>> layers;
  KelmAudio::Sounds sounds;
  float masterVolume = 0;
  engine::Ref<engine::Transform> listener;

  static Library& Current() { return engine::Application::Current().Module<Library>(); }
};

// Null for an unknown name, which each caller has to handle. The pointer is good until Init clears
// the list.
KAudioLayer* FindLayer(std::string_view name) {
  const auto& layers = Library::Current().layers;
  const auto found =
      std::ranges::find_if(layers, [&](const auto& layer) { return layer->Name() == name; });
  return found == layers.end() ? nullptr : found->get();
}

}  // namespace

void KelmAudio::Init() {
  Library& library = Library::Current();
  const auto settings = foundation::ScriptableSingleton<AudioSettings>::Instance();
  engine::SceneObject& root = engine::NewObject("[KelmAudio]");
  // The layers put their sources under this object, so they have to outlast the scene in which
  // Init was called.
  root.SurviveSceneLoads();
  library.layers.clear();
  for (auto& data : engine::LoadAll<AudioLayerData>(settings->audioDataPath)) {
    library.layers.push_back(std::make_unique<KAudioLayer>(std::move(data), root));
  }
  // Has to follow the loading of layers, since it passes the value on to those in the list. A
  // layer added later would stay at its own default of 1.
  MasterVolume(settings->defaultMasterVolume);

  library.sounds.clear();
  for (auto& data : engine::LoadAll<AudioData>(settings->audioDataPath)) {
    // Prepares the clips before the sound can be found by name.
    data->Initialize();
    library.sounds.emplace(data->assetName, data);
  }
}

const KelmAudio::Sounds& KelmAudio::AudioDataCache() {
  return Library::Current().sounds;
}

std::shared_ptr<AudioData> KelmAudio::GetAudioData(std::string_view audioName) {
  const Sounds& sounds = AudioDataCache();
  const auto found = sounds.find(audioName);
  return found == sounds.end() ? nullptr : found->second;
}

AudioEventDisposable KelmAudio::Play(std::string_view layerName, std::string_view audioName) {
  // A name that isn't found becomes null here, and the overload below turns that into an empty
  // handle.
  return Play(layerName, GetAudioData(audioName));
}
AudioEventDisposable KelmAudio::Play(std::string_view layerName,
                                     const std::shared_ptr<AudioData>& data) {
  KAudioLayer* layer = FindLayer(layerName);
  return data && layer ? layer->Play(*data) : AudioEventDisposable();
}

AudioEventDisposable KelmAudio::PlayInWorld(std::string_view layerName, std::string_view audioName,
                                            engine::Vector3 position) {
  return PlayInWorld(layerName, GetAudioData(audioName), position);
}
AudioEventDisposable KelmAudio::PlayInWorld(std::string_view layerName,
                                            const std::shared_ptr<AudioData>& data,
                                            engine::Vector3 position) {
  KAudioLayer* layer = FindLayer(layerName);
  // The layer may still refuse: too soon after the last play, too far from the listener, or no
  // free source.
  return data && layer ? layer->Play(*data, position) : AudioEventDisposable();
}

void KelmAudio::PlayMain(std::string_view layerName, std::string_view audioName) {
  PlayMain(layerName, GetAudioData(audioName));
}
void KelmAudio::PlayMain(std::string_view layerName, const std::shared_ptr<AudioData>& data) {
  KAudioLayer* layer = FindLayer(layerName);
  if (data && layer) layer->PlayMain(*data);
}
void KelmAudio::StopMain(std::string_view layerName) {
  if (KAudioLayer* layer = FindLayer(layerName)) layer->StopMain();
}

float KelmAudio::GetVolume(std::string_view layerName) {
  const KAudioLayer* layer = FindLayer(layerName);
  return layer ? layer->Volume() : 0;
}
void KelmAudio::SetVolume(std::string_view layerName, float value) {
  if (KAudioLayer* layer = FindLayer(layerName)) layer->Volume(value);
}
bool KelmAudio::GetMute(std::string_view layerName) {
  const KAudioLayer* layer = FindLayer(layerName);
  // An unknown layer counts as muted, in line with the volume of 0 reported for it.
  return !layer || layer->Mute();
}
void KelmAudio::SetMute(std::string_view layerName, bool value) {
  if (KAudioLayer* layer = FindLayer(layerName)) layer->Mute(value);
}
float KelmAudio::MasterVolume() {
  return Library::Current().masterVolume;
}
void KelmAudio::MasterVolume(float value) {
  // Kept here as well, so that it can be read back even when there are no layers.
  Library::Current().masterVolume = value;
  for (const auto& layer : Layers()) layer->SetMasterVolume(value);
}

// A view of the list itself, not a copy: don't hold it across Init.
std::span<const std::unique_ptr<KAudioLayer>> KelmAudio::Layers() {
  return Library::Current().layers;
}
// Cuts off one-shot sounds, while the main sources play on. Later sounds make new sources as
// needed.
void KelmAudio::ClearPools() {
  for (const auto& layer : Layers()) layer->ClearPool();
}
// Returned by reference so that it can be assigned. While it is empty, layers skip the distance
// test and play sounds from anywhere.
engine::Ref<engine::Transform>& KelmAudio::Listener() {
  return Library::Current().listener;
}

}  // namespace media
