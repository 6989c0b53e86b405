#include "engine/audio.h"

#include <SDL.h>
#include <cstdlib>
#include <cstring>
#include <mutex>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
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

struct Voice {
  std::shared_ptr<const AudioClip> clip;
  float scale = 1;
  bool oneShot = false;
  size_t position = 0;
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
    const std::span<const float> samples = voice.clip->Samples();
    const size_t length = voice.clip->FrameCount();
    for (size_t frame = 0; frame < out.size() / 2; ++frame) {
      if (voice.position >= length) {
        if (!channel.loop || voice.oneShot || length == 0) return voice.clip.reset();
        voice.position = 0;
      }
      if (static_cast<float>(frame) < RampFrames) voice.gain += step;
      out[2 * frame] += samples[2 * voice.position] * voice.gain;
      out[2 * frame + 1] += samples[2 * voice.position + 1] * voice.gain;
      ++voice.position;
    }
    if (voice.stopped || voice.position >= length) {
      if (voice.stopped || !channel.loop || voice.oneShot) voice.clip.reset();
    }
  }

  std::mutex _mutex;
  std::vector<std::shared_ptr<AudioSource::Channel>> _channels;
  SDL_AudioDeviceID _device = 0;
  bool _paused = false;
  double _framesDue = 0;
  std::vector<float> _buffer;
};

AudioClip::AudioClip(std::string name, std::vector<float> samples)
    : _name(std::move(name)), _samples(std::move(samples)) {
  _samples.resize(_samples.size() / 2 * 2);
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
  const auto lock = AudioMixer::Current().Lock();
  for (Voice& voice : _channel->voices) voice.stopped |= !voice.oneShot;
  if (_clip) _channel->voices.push_back({_clip});
}

void AudioSource::PlayOneShot(const std::shared_ptr<AudioClip>& clip, float volumeScale) {
  if (!clip || !IsActive() || AudioMixer::Current().Paused()) return;
  const auto lock = AudioMixer::Current().Lock();
  _channel->voices.push_back({clip, std::max(volumeScale, 0.0f), true});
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

RawSound ReadOgg(const std::string& path) {
  int channels = 0, rate = 0;
  short* samples = nullptr;
  const int frames = stb_vorbis_decode_filename(path.c_str(), &channels, &rate, &samples);
  if (frames < 0) throw std::runtime_error("no OGG sound");
  const auto* bytes = reinterpret_cast<const uint8_t*>(samples);
  RawSound sound{AUDIO_S16SYS, channels, rate, {bytes, bytes + sizeof(short) * frames * channels}};
  std::free(samples);
  return sound;
}

}  // namespace

std::shared_ptr<AudioClip> AssetFormat<AudioClip>::Read(const std::filesystem::path& file) {
  RawSound sound = file.extension() == ".ogg" ? ReadOgg(file.string()) : ReadWav(file.string());
  SDL_AudioCVT convert;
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
