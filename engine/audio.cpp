#include "engine/audio.h"

#include <SDL.h>
#include <cstdlib>
#include <cstring>
#include <mutex>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "engine/time.h"

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wall"
#pragma GCC diagnostic ignored "-Wextra"
#define STB_VORBIS_NO_PUSHDATA_API
#include <stb/stb_vorbis.h>
#pragma GCC diagnostic pop

namespace engine {
namespace {

// A sudden change of volume clicks; it is spread over this many frames, 6 ms.
constexpr float RampFrames = 256;

// Longer ones are decoded while they play.
constexpr float LongestInMemory = 10;  // seconds

using Vorbis = std::unique_ptr<stb_vorbis, void (*)(stb_vorbis*)>;

Vorbis OpenOgg(const std::string& content) {
  int error = 0;
  return {stb_vorbis_open_memory(reinterpret_cast<const uint8_t*>(content.data()),
                                 static_cast<int>(content.size()), &error, nullptr),
          stb_vorbis_close};
}

// Goes through a clip's samples, wherever they come from.
class ClipReader {
 public:
  explicit ClipReader(const AudioClip& clip) : _length(clip.FrameCount()) {
    if (clip.Ogg().empty()) {
      _samples = clip.Samples();
    } else {
      _ogg = OpenOgg(clip.Ogg());
      _decoded.resize(2 * DecodedFrames);
    }
  }

  bool IsAtEnd() const { return _position >= _length; }
  void Rewind() {
    _position = 0;
    if (_ogg) stb_vorbis_seek_start(_ogg.get());
  }
  // Some of the next frames, at most so many; none at the end.
  std::span<const float> Read(size_t frames) {
    frames = std::min(frames, _length - _position);
    std::span<const float> read;
    if (_decoded.empty()) {
      read = _samples.subspan(2 * _position, 2 * frames);
    } else if (_ogg && frames > 0) {
      const int count = stb_vorbis_get_samples_float_interleaved(
          _ogg.get(), 2, _decoded.data(), static_cast<int>(2 * std::min(frames, DecodedFrames)));
      read = std::span(_decoded).first(2 * static_cast<size_t>(count));
    }
    _position = read.empty() ? _length : _position + read.size() / 2;
    return read;
  }

 private:
  static constexpr size_t DecodedFrames = 1024;

  size_t _position = 0, _length;
  std::span<const float> _samples;
  Vorbis _ogg{nullptr, stb_vorbis_close};
  std::vector<float> _decoded;
};

struct Voice {
  explicit Voice(std::shared_ptr<const AudioClip> clip, float scale = 1, bool oneShot = false)
      : clip(std::move(clip)), reader(*this->clip), scale(scale), oneShot(oneShot) {}

  std::shared_ptr<const AudioClip> clip;
  ClipReader reader;
  float scale;
  bool oneShot;
  float gain = -1;  // not heard yet
  bool stopped = false;
};

}  // namespace

struct AudioSource::Channel {
  float volume = 1;
  bool mute = false, loop = false;
  std::vector<Voice> voices;

  bool IsPlaying() const {
    return std::ranges::any_of(voices, [](const Voice& voice) { return !voice.stopped; });
  }
};

// Sums up all channels. The sound device asks for samples from a thread of its own, so whatever
// touches a channel holds the lock.
class AudioMixer {
 public:
  static AudioMixer& Current() { return Application::Current().Module<AudioMixer>(); }

  AudioMixer() {
    if (!Application::Current().Options().headless) OpenDevice();
    if (_device) return;
    (void)Application::Current().OnStep(FrameStep::Input, [this] { MixSilently(); });
  }

  ~AudioMixer() {
    if (!_device) return;
    SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  std::unique_lock<std::mutex> Lock() { return std::unique_lock(_mutex); }
  void Add(std::shared_ptr<AudioSource::Channel> channel) {
    const auto lock = Lock();
    _channels.push_back(std::move(channel));
  }
  std::function<void(std::span<const float>)> listener;
  bool Paused() const { return _paused; }
  void Paused(bool paused) {
    _paused = paused;
    if (_device) SDL_PauseAudioDevice(_device, paused);
  }

 private:
  void OpenDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
      LogWarning(Format("[Audio] No sound: {0}", SDL_GetError()));
      return;
    }
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::SampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
      static_cast<AudioMixer*>(mixer)->Mix(
          {reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float)});
    };
    _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!_device) {
      LogWarning(Format("[Audio] No sound: {0}", SDL_GetError()));
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      return;
    }
    SDL_PauseAudioDevice(_device, 0);
  }

  void MixSilently() {
    if (_paused) return;
    _framesDue += double{Time::UnscaledDelta()} * AudioClip::SampleRate;
    const auto frames = static_cast<size_t>(std::max(_framesDue, 0.0));
    _framesDue -= static_cast<double>(frames);
    _buffer.resize(frames * 2);
    Mix(_buffer);
    if (listener) listener(_buffer);
  }

  void Mix(std::span<float> out) {
    std::ranges::fill(out, 0.0f);
    const auto lock = Lock();
    for (const auto& channel : _channels) {
      for (Voice& voice : channel->voices) Mix(*channel, voice, out);
      std::erase_if(channel->voices, [](const Voice& voice) { return !voice.clip; });
    }
    // Only the mixer holds the channel of a source that is gone.
    std::erase_if(_channels, [](const auto& channel) {
      return channel.use_count() == 1 && channel->voices.empty();
    });
    for (float& sample : out) sample = Clamp(sample, -1.0f, 1.0f);
  }

  static void Mix(const AudioSource::Channel& channel, Voice& voice, std::span<float> out) {
    const bool silent = channel.mute || voice.stopped;
    const float target = silent ? 0 : channel.volume * voice.scale;
    if (voice.gain < 0) voice.gain = target;
    const float step = (target - voice.gain) / RampFrames;
    const bool loops = channel.loop && !voice.oneShot;
    for (size_t i = 0; i < out.size();) {
      if (voice.reader.IsAtEnd()) {
        if (!loops) break;
        voice.reader.Rewind();
      }
      const std::span<const float> samples = voice.reader.Read((out.size() - i) / 2);
      if (samples.empty()) return voice.clip.reset();
      for (size_t sample = 0; sample < samples.size(); sample += 2, i += 2) {
        if (static_cast<float>(i) < 2 * RampFrames) voice.gain += step;
        out[i] += samples[sample] * voice.gain;
        out[i + 1] += samples[sample + 1] * voice.gain;
      }
    }
    if (voice.stopped || (voice.reader.IsAtEnd() && !loops)) voice.clip.reset();
  }

  std::mutex _mutex;
  std::vector<std::shared_ptr<AudioSource::Channel>> _channels;
  SDL_AudioDeviceID _device = 0;
  bool _paused = false;
  double _framesDue = 0;
  std::vector<float> _buffer;
};

AudioClip::AudioClip(std::string name, std::vector<float> samples)
    : _name(std::move(name)), _samples(std::move(samples)), _frameCount(_samples.size() / 2) {
  _samples.resize(_frameCount * 2);
}

AudioClip::AudioClip(std::string name, std::string ogg, size_t frameCount)
    : _name(std::move(name)), _ogg(std::move(ogg)), _frameCount(frameCount) {}

std::span<const float> AudioClip::Samples() const {
  if (_samples.empty() && _frameCount > 0) {
    _samples.reserve(2 * _frameCount);
    ClipReader reader(*this);
    while (!reader.IsAtEnd()) {
      const std::span<const float> read = reader.Read(_frameCount);
      _samples.insert(_samples.end(), read.begin(), read.end());
    }
    _samples.resize(2 * _frameCount);
  }
  return _samples;
}

AudioSource::AudioSource() : _channel(std::make_shared<Channel>()) {
  AudioMixer::Current().Add(_channel);
}

void AudioSource::Clip(std::shared_ptr<AudioClip> clip) {
  if (clip == _clip) return;
  const auto lock = AudioMixer::Current().Lock();
  for (Voice& voice : _channel->voices) voice.stopped |= !voice.oneShot;
  _clip = std::move(clip);
}
bool AudioSource::Loop() const {
  return _channel->loop;
}
void AudioSource::Loop(bool loop) {
  const auto lock = AudioMixer::Current().Lock();
  _channel->loop = loop;
}
float AudioSource::Volume() const {
  return _channel->volume;
}
void AudioSource::Volume(float volume) {
  const auto lock = AudioMixer::Current().Lock();
  _channel->volume = Clamp01(volume);
}
bool AudioSource::Mute() const {
  return _channel->mute;
}
void AudioSource::Mute(bool mute) {
  const auto lock = AudioMixer::Current().Lock();
  _channel->mute = mute;
}

void AudioSource::Play() {
  if (!IsActive()) return;
  // Made before the lock: the sound device waits for nobody.
  std::optional<Voice> next;
  if (_clip) next.emplace(_clip);
  const auto lock = AudioMixer::Current().Lock();
  for (Voice& voice : _channel->voices) voice.stopped |= !voice.oneShot;
  if (next) _channel->voices.push_back(std::move(*next));
}

void AudioSource::PlayOneShot(const std::shared_ptr<AudioClip>& clip, float volumeScale) {
  if (!clip || !IsActive() || AudioMixer::Current().Paused()) return;
  Voice voice(clip, std::max(volumeScale, 0.0f), true);
  const auto lock = AudioMixer::Current().Lock();
  _channel->voices.push_back(std::move(voice));
}

void AudioSource::Stop() {
  const auto lock = AudioMixer::Current().Lock();
  for (Voice& voice : _channel->voices) voice.stopped = true;
}

bool AudioSource::IsPlaying() const {
  const auto lock = AudioMixer::Current().Lock();
  return _channel->IsPlaying();
}

void PauseAudio(bool paused) {
  AudioMixer::Current().Paused(paused);
}

void ListenToAudio(std::function<void(std::span<const float>)> listener) {
  AudioMixer::Current().listener = std::move(listener);
}

namespace {

struct RawSound {
  SDL_AudioFormat format;
  int channels, rate;
  std::vector<uint8_t> bytes;
};

RawSound ReadWav(const std::string& path) {
  SDL_AudioSpec spec;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV(path.c_str(), &spec, &bytes, &size)) throw std::runtime_error(SDL_GetError());
  RawSound sound{spec.format, spec.channels, spec.freq, {bytes, bytes + size}};
  SDL_FreeWAV(bytes);
  return sound;
}

RawSound DecodeOgg(const std::string& content) {
  int channels = 0, rate = 0;
  short* samples = nullptr;
  const int frames =
      stb_vorbis_decode_memory(reinterpret_cast<const uint8_t*>(content.data()),
                               static_cast<int>(content.size()), &channels, &rate, &samples);
  if (frames < 0) throw std::runtime_error("no OGG sound");
  const auto* bytes = reinterpret_cast<const uint8_t*>(samples);
  RawSound sound{AUDIO_S16SYS, channels, rate, {bytes, bytes + sizeof(short) * frames * channels}};
  std::free(samples);
  return sound;
}

// 0 for one that is better decoded at once.
size_t FramesToStream(const std::string& ogg) {
  const Vorbis file = OpenOgg(ogg);
  if (!file) return 0;
  const stb_vorbis_info info = stb_vorbis_get_info(file.get());
  const size_t frames = stb_vorbis_stream_length_in_samples(file.get());
  const bool isOurs = info.channels == 2 && info.sample_rate == AudioClip::SampleRate;
  return isOurs && static_cast<float>(frames) > LongestInMemory * AudioClip::SampleRate ? frames
                                                                                        : 0;
}

}  // namespace

std::shared_ptr<AudioClip> AssetFormat<AudioClip>::Read(const std::filesystem::path& file) {
  RawSound sound;
  if (file.extension() == ".ogg") {
    std::string content = ReadFile(file);
    if (const size_t frames = FramesToStream(content)) {
      return std::make_shared<AudioClip>(file.stem().string(), std::move(content), frames);
    }
    sound = DecodeOgg(content);
  } else {
    sound = ReadWav(file.string());
  }
  SDL_AudioCVT convert;
  // The first call chooses the converters for all, and other threads would find them half chosen.
  [[maybe_unused]] static const int chosen = SDL_BuildAudioCVT(
      &convert, AUDIO_S16SYS, 1, AudioClip::SampleRate, AUDIO_F32SYS, 2, AudioClip::SampleRate);
  if (SDL_BuildAudioCVT(&convert, sound.format, static_cast<Uint8>(sound.channels), sound.rate,
                        AUDIO_F32SYS, 2, AudioClip::SampleRate) < 0) {
    throw std::runtime_error(SDL_GetError());
  }
  convert.len = static_cast<int>(sound.bytes.size());
  convert.len_cvt = convert.len;
  sound.bytes.resize(sound.bytes.size() * std::max(convert.len_mult, 1));
  convert.buf = sound.bytes.data();
  if (convert.needed && SDL_ConvertAudio(&convert) != 0) throw std::runtime_error(SDL_GetError());
  std::vector<float> samples(convert.len_cvt / sizeof(float));
  std::memcpy(samples.data(), sound.bytes.data(), samples.size() * sizeof(float));
  return std::make_shared<AudioClip>(file.stem().string(), std::move(samples));
}

}  // namespace engine
