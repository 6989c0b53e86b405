/*
 * Chooses the clip for each play and limits how often a sound may start. Initialize prepares the
 * clips, AllowPlay checks the delay, and GetAudioClip returns the single clip, a copy at another
 * pitch or a random one. Choosing moves the state on, so it should be asked once per play.
 */
#include "media/audio/audio_data.h"

#include <cmath>

#include "engine/log.h"
#include "engine/random.h"
#include "engine/time.h"

namespace media {
namespace {

// Resamples interleaved stereo by stepping through the source at the given pitch: at 2, the new
// frames 0, 1, 2 come from 0, 2, 4, and the sound lasts half as long. The pitch must be above
// zero, or the position would not advance and the loop would not end; so pitchSpread has to stay
// below 1.
std::shared_ptr<engine::AudioClip> AtPitch(const engine::AudioClip& clip, float pitch) {
  const std::span<const float> from = clip.Samples();
  std::vector<float> samples;
  samples.reserve(static_cast<size_t>(static_cast<float>(from.size()) / pitch));
  for (size_t frame = 0;; ++frame) {
    const float at = static_cast<float>(frame) * pitch;
    const size_t left = static_cast<size_t>(at) * 2;
    // Blending needs both samples of the next frame too, up to index left + 3.
    if (left + 3 >= from.size()) break;
    const float part = at - std::floor(at);
    for (const size_t side : {left, left + 1}) {
      samples.push_back(engine::Lerp(from[side], from[side + 2], part));
    }
  }
  return std::make_shared<engine::AudioClip>(clip.Name(), std::move(samples));
}

}  // namespace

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
  if (!randomize) return (climbs || pitchSpread > 0) && clip ? NextPitch() : clip.Get();
  if (clips.empty()) return nullptr;
  const auto draw = [this] {
    return clips[engine::Random::Range(0, static_cast<int32_t>(clips.size()))].Get();
  };
  if (clips.size() == 1 || allowRepeat) return draw();
  const auto isNew = [this](const auto& entry) { return entry.Get() != _prevPlayedClip; };
  // Different entries may hold the same clip. If none differs from the last one, the loop below
  // could not end.
  if (std::ranges::none_of(clips, isNew)) return _prevPlayedClip;
  std::shared_ptr<engine::AudioClip> drawn = draw();
  while (drawn == _prevPlayedClip) drawn = draw();
  _prevPlayedClip = drawn;
  return drawn;
}

// In a fixed order: chance is for what counts in the game.
std::shared_ptr<engine::AudioClip> AudioData::NextPitch() {
  constexpr float Steps[] = {0, 1, -0.5f, 0.5f, -1};
  constexpr float Scale[] = {0, 2, 4, 7, 9, 12};  // in semitones
  _pitches.resize(climbs ? std::size(Scale) : std::size(Steps));
  const double now = engine::Time::PreciseNow();
  const bool isAfterPause = now - _lastPitchTimeS > 0.6;
  // Noted on each request, so a pause is measured from the latest note, not from the start of the
  // climb.
  _lastPitchTimeS = now;
  if (!climbs) {
    // With a spread of 0.1 the pitches go 1.1, 0.95, 1.05, 0.9, 1 and round again.
    _lastPitch = (_lastPitch + 1) % _pitches.size();
  } else if (isAfterPause) {
    _lastPitch = 0;
  } else {
    // The top note again and again would tire: back two notes, and up once more.
    _lastPitch = _lastPitch + 1 < _pitches.size() ? _lastPitch + 1 : _pitches.size() - 3;
  }
  std::shared_ptr<engine::AudioClip>& pitch = _pitches[_lastPitch];
  if (!pitch) {
    // Twelve semitones double the pitch: 7 of them give about 1.5, and 12 give 2.
    pitch = AtPitch(*clip.Get(), climbs ? std::exp2(Scale[_lastPitch] / 12)
                                        : 1 + Steps[_lastPitch] * pitchSpread);
  }
  return pitch;
}

// A refused call leaves the time as it was, so the delay counts from the last allowed play. With
// 0.5, calls at 10, 10.3 and 10.5 give yes, no, yes.
bool AudioData::AllowPlay() {
  if (loop) return true;
  const double now = engine::Time::PreciseNow();
  if (now - _lastPlayTimeS < playDelay) return false;
  _lastPlayTimeS = now;
  return true;
}

}  // namespace media
