/*
 * Drives audio sources through whole clips and checks the exact samples that come out. In the
 * fixture a listener gathers the mixed sound into one list while Step moves the application on by
 * a chosen time, so lengths and levels can be compared without a sound card. The later tests leave
 * the fixture: one lets the device ask for samples itself, one reads clips from written files, and
 * one compares streamed music with its full decoding.
 */
#include "engine/audio.h"

#include <chrono>
#include <cstdlib>
#include <cstring>
#include <thread>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/storage.h"
#include "engine/time.h"
#include "tests/engine/temporary_folder.h"

namespace engine {
namespace {

// Samples lie in pairs, left then right, hence the factor 2: a quarter of a second at 44100 frames
// gives 11025 pairs. The constant value makes volume and mixing readable from one sample.
std::shared_ptr<AudioClip> Steady(float seconds, float value = 0.5f) {
  return std::make_shared<AudioClip>(
      "Steady", std::vector<float>(ToInt32(seconds * AudioClip::SampleRate) * 2, value));
}

struct AudioTest : testing::Test {
  Application application;
  AudioSource& source = NewObject("Source").AddComponent<AudioSource>();
  std::vector<float> heard;

  // The listener holds a pointer to this fixture and appends, so heard covers the test from its
  // first step.
  AudioTest() {
    ListenToAudio([this](std::span<const float> samples) {
      heard.insert(heard.end(), samples.begin(), samples.end());
    });
  }
  // With nothing heard yet the index wraps round to a huge number, and at() throws instead of
  // reading outside the list.
  float Last() const { return heard.at(heard.size() - 1); }
};

TEST_F(AudioTest, ASoundPlaysForItsLengthInRealTime) {
  source.Clip(Steady(0.25f));
  source.Volume(0.5f);
  // Game time stands still here, yet the clip must still run out: sound follows the real seconds
  // given to Step.
  Time::Scale(0);
  source.Play();
  application.Step(0.1f);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_FLOAT_EQ(Last(), 0.25f);
  application.Step(0.1f);
  application.Step(0.1f);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(heard.size(), 2u * ToInt32(0.3f * AudioClip::SampleRate));
  // Samples of 0.5 at volume 0.5 are heard as 0.25. The exact count shows that the clip starts at
  // full level, without a fade, and is neither cut nor stretched to the length of a step.
  EXPECT_EQ(std::ranges::count(heard, 0.25f), 2 * 11025);
}

TEST_F(AudioTest, OneShotsNeverRepeatAndStopEndsAll) {
  source.Clip(Steady(0.05f, 0.25f));
  source.Loop(true);
  source.Play();
  source.PlayOneShot(Steady(0.05f, 0.5f), 0.5f);
  source.PlayOneShot(nullptr);
  application.Step(0.04f);
  // Both sounds run: the loop gives 0.25 and the one-shot 0.5 * 0.5 = 0.25. By 0.08 seconds the
  // one-shot of 0.05 has ended and the loop, in its second round, is left alone.
  EXPECT_FLOAT_EQ(Last(), 0.5f);
  application.Step(0.04f);
  EXPECT_FLOAT_EQ(Last(), 0.25f);
  // The loop has no gap.
  EXPECT_EQ(std::ranges::count(heard, 0.0f), 0);
  source.PlayOneShot(Steady(9));
  source.Stop();
  EXPECT_FALSE(source.IsPlaying());
  // IsPlaying turns false at once, but silence is checked only after two steps, which leaves room
  // for a short fade.
  application.Step(0.1f);
  application.Step(0.1f);
  EXPECT_EQ(Last(), 0);
}

TEST_F(AudioTest, ChangesOfVolumeDontClick) {
  source.PlayOneShot(Steady(1));
  application.Step(0.1f);
  source.Mute(true);
  application.Step(0.1f);
  EXPECT_NEAR(Last(), 0, 1e-4f);
  source.Mute(false);
  application.Step(0.1f);
  // The sound has to outlive its component for a moment, or the level would drop from 0.5 to 0
  // between two frames.
  Destroy(source);
  application.Step(0.1f);
  application.Step(0.1f);
  EXPECT_EQ(Last(), 0);
  // Neighbours of one channel are two places apart; starting at 3 compares the right channel. A
  // way from 0.5 to 0 in steps below 0.01 takes more than 50 frames.
  for (size_t i = 3; i < heard.size(); i += 2) {
    ASSERT_LT(std::abs(heard[i] - heard[i - 2]), 0.01f) << i;
  }
}

TEST_F(AudioTest, LoudSumsAreCutOff) {
  for (int i = 0; i < 5; ++i) source.PlayOneShot(Steady(1));
  application.Step(0.1f);
  // Five sounds of 0.5 add up to 2.5, which is limited to 1.
  EXPECT_EQ(Last(), 1);
}

TEST(AudioDevice, AsksForSamplesByItself) {
  // Must be set before the application is made, since that is when SDL is told which driver to
  // open. The dummy driver needs no hardware.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Application application({.headless = false});
  auto& source = NewObject("Source").AddComponent<AudioSource>();
  source.PlayOneShot(Steady(0.05f));
  EXPECT_TRUE(source.IsPlaying());
  // Step is never called, so the source can only finish if the device fetches samples on its own.
  // The wait is limited to about five seconds.
  for (int i = 0; i < 500 && source.IsPlaying(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_FALSE(source.IsPlaying());
  unsetenv("SDL_AUDIODRIVER");
}

// A WAV file as any editor writes it: one channel, 16 bits.
std::string Wav(int rate, const std::vector<int16_t>& samples) {
  // Copies the bytes of the value as they lie in memory, so the type passed decides the width of
  // the field; the casts below matter. WAV wants the low byte first, as the usual machines store
  // it.
  const auto number = [](auto value) {
    return std::string(reinterpret_cast<const char*>(&value), sizeof value);
  };
  const uint32_t size = static_cast<uint32_t>(samples.size() * 2);
  // The RIFF size counts what follows its own first 8 bytes: the remaining 36 of the 44 header
  // bytes, then the samples.
  return "RIFF" + number(36 + size) + "WAVEfmt " + number(uint32_t{16}) + number(uint16_t{1}) +
         number(uint16_t{1}) + number(uint32_t(rate)) + number(uint32_t(rate * 2)) +
         number(uint16_t{2}) + number(uint16_t{16}) + "data" + number(size) +
         std::string(reinterpret_cast<const char*>(samples.data()), size);
}

TEST(AudioClips, AreReadFromWavAndOgg) {
  TemporaryFolder folder;
  AssetsFolder(folder.path);
  ReplaceFile(folder.path / "Exact.wav", Wav(44100, {0, 16384, -32768}));
  ReplaceFile(folder.path / "Slow.wav", Wav(22050, std::vector<int16_t>(2205, 16384)));
  std::filesystem::copy("tests/engine/data/tone.ogg", folder.path);
  const auto exact = Load<AudioClip>("Exact");
  ASSERT_TRUE(exact);
  // 16 bit values are divided by 32768, so 16384 becomes 0.5 and -32768 becomes -1. The single
  // channel is doubled into both.
  EXPECT_EQ(std::vector(exact->Samples().begin(), exact->Samples().end()),
            (std::vector<float>{0, 0, 0.5f, 0.5f, -1, -1}));
  const auto slow = Load<AudioClip>("Slow");
  ASSERT_TRUE(slow);
  // 2205 frames at 22050 a second last 0.1 seconds; bringing them to another rate must keep that
  // length.
  EXPECT_NEAR(slow->Length(), 0.1f, 0.002f);
  const auto tone = Load<AudioClip>("tone");
  ASSERT_TRUE(tone);
  EXPECT_EQ(tone->Name(), "tone");
  EXPECT_NEAR(tone->Length(), 0.1f, 0.002f);
  EXPECT_NEAR(*std::ranges::max_element(tone->Samples()), 0.5f, 0.1f);
  AssetsFolder({});
}

TEST(AudioClips, LongOnesPlayAsTheyAreDecoded) {
  Application application;
  EXPECT_TRUE(Prepare<AudioClip>("Content/Audio/MainLoop"));
  EXPECT_FALSE(Prepare<AudioClip>("Content/Audio/Nonsense"));
  const auto music = Load<AudioClip>("Content/Audio/MainLoop");
  ASSERT_TRUE(music);
  EXPECT_FALSE(music->Ogg().empty());
  std::vector<float> heard;
  ListenToAudio([&](std::span<const float> samples) {
    heard.insert(heard.end(), samples.begin(), samples.end());
  });
  auto& source = NewObject("Source").AddComponent<AudioSource>();
  source.Clip(music);
  source.Play();
  // Twice over, to hear it begin anew.
  source.Loop(true);
  while (heard.size() < 3 * music->FrameCount()) application.Step(0.3f);
  const std::span<const float> samples = music->Samples();
  ASSERT_EQ(samples.size(), 2 * music->FrameCount());
  for (size_t i = 0; i < heard.size(); ++i) {
    // The list holds two floats a frame, so 3 * FrameCount floats are one and a half rounds, and
    // the remainder crosses the seam. Decoded music may exceed 1, which the mixer limits, hence
    // the clamp.
    ASSERT_NEAR(heard[i], Clamp(samples[i % samples.size()], -1.0f, 1.0f), 1e-4f) << i;
  }
}

}  // namespace
}  // namespace engine
