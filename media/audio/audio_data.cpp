#include "media/audio/audio_data.h"

#include "engine/log.h"
#include "engine/random.h"
#include "engine/time.h"

namespace media {

void AudioData::Initialize() {
  _prevPlayedClip = nullptr;
  _lastPlayTimeS = 0;
  if (!randomize) {
    clip.Prepare();
    return;
  }
  // All are asked, and so prepared.
  if (std::ranges::count_if(clips, [](const auto& entry) { return !entry.Prepare(); }) > 0) {
    engine::LogError(
        engine::Format("[AudioData] Audio data '{0}' has NULL clips. Please remove NULL entries "
                       "for avoid exceptions.",
                       assetName));
  }
}

std::shared_ptr<engine::AudioClip> AudioData::GetAudioClip() {
  if (!randomize) return clip.Get();
  if (clips.empty()) return nullptr;
  const auto draw = [this] {
    return clips[engine::Random::Range(0, static_cast<int32_t>(clips.size()))].Get();
  };
  if (clips.size() == 1 || allowRepeat) return draw();
  const auto isNew = [this](const auto& entry) { return entry.Get() != _prevPlayedClip; };
  if (std::ranges::none_of(clips, isNew)) return _prevPlayedClip;
  std::shared_ptr<engine::AudioClip> drawn = draw();
  while (drawn == _prevPlayedClip) drawn = draw();
  _prevPlayedClip = drawn;
  return drawn;
}

bool AudioData::AllowPlay() {
  if (loop) return true;
  const double now = engine::Time::PreciseNow();
  if (now - _lastPlayTimeS < playDelay) return false;
  _lastPlayTimeS = now;
  return true;
}

}  // namespace media

std::shared_ptr<media::AudioLayerData> engine::AssetFormat<media::AudioLayerData>::Read(
    const std::filesystem::path& file) {
  auto layer = std::make_shared<media::AudioLayerData>();
  ReadValue(detail::ReadJsonFile(file), *layer);
  layer->assetName = file.stem().string();
  return layer;
}
