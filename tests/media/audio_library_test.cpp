/*
 * Steps a simulated game through time and judges the sound library by the samples that come out.
 * The fixture's listener appends the mixed output to one vector, and a test either compares that
 * recording with a clip or reads its newest value as the loudness. The clips made here hold one
 * constant value, so a sample equals the product of the volumes and sounds playing together add
 * up. The listener and the library have to be set up before time is stepped, because only stepping
 * makes sound.
 */
#include <chrono>
#include <set>
#include <thread>

#include "benchmarks/allocations.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "media/audio/audio_components.h"
#include "media/audio/kelm_audio.h"

namespace media {
namespace {

using engine::AudioClip;
using engine::NewObject;

// Two values go in for every moment of SampleRate, one per channel, so a second needs twice
// SampleRate values.
std::shared_ptr<AudioClip> Steady(float seconds, float value = 1) {
  return std::make_shared<AudioClip>(
      "Steady", std::vector<float>(engine::ToInt32(seconds * AudioClip::SampleRate) * 2, value));
}

// With samples of 1 the default volume is heard as 0.5, and two such sounds at once as 1.
std::shared_ptr<AudioData> Sound(float seconds, float volume = 0.5f) {
  auto data = std::make_shared<AudioData>();
  data->clip = Steady(seconds);
  data->volume = volume;
  return data;
}

struct AudioLibraryTest : testing::Test {
  // Built before the constructor's body runs, which already steps it.
  engine::Application app;
  std::vector<float> heard;

  AudioLibraryTest() {
    engine::ListenToAudio([this](std::span<const float> samples) {
      heard.insert(heard.end(), samples.begin(), samples.end());
    });
    KelmAudio::Init();
    // The volumes expected further down count this layer as 1.
    KelmAudio::SetVolume("Music", 1);
    // A sound is refused while the game is younger than its delay.
    Run(1);
    // Drops the silence of that second, so that heard[0] is the first sample a test causes.
    heard.clear();
  }
  void Run(float seconds, float step = 0.1f) {
    // Rounds because a quotient of floats may end just below a whole number, and cutting it off
    // would lose a step.
    for (int i = engine::ToInt32(std::round(seconds / step)); i > 0; --i) app.Step(step);
  }
  // How loud it is now, after changes of volume have settled.
  float Loudness() {
    Run(0.1f);
    // With nothing recorded the index wraps to a huge value and at() throws, so a missing output
    // fails the test instead of reading outside the vector.
    return heard.at(heard.size() - 1);
  }
};

TEST_F(AudioLibraryTest, TheGamesSoundsAreHeard) {
  for (const char* name : {"ClaimButton", "ClickButton", "RenovationComplete", "MissionComplete",
                           "PlayerLevelUp", "PopUpClose", "PopUpOpen"}) {
    const auto data = KelmAudio::GetAudioData(name);
    ASSERT_TRUE(data) << name;
    const auto samples = data->clip.Get()->Samples();
    KelmAudio::Play("Sfx", name);
    // Has to outlast the longest of these sounds, which the next check confirms.
    Run(3);
    ASSERT_GT(heard.size(), samples.size()) << name;
    for (size_t i = 0; i < samples.size(); ++i) {
      // Matching index by index also shows that the sound starts with the first sample of the step
      // and that no other volume or pitch is applied.
      ASSERT_NEAR(heard[i], samples[i] * data->volume, 1e-5f) << name << " " << i;
    }
    // A nearly silent clip would pass the comparison above, so it needs some real peak.
    EXPECT_GT(*std::ranges::max_element(samples), 0.3f) << name;
    heard.clear();
  }
}

TEST_F(AudioLibraryTest, TheMusicGoesRoundWithoutASeam) {
  KelmAudio::PlayMain("Music", "MainLoop");
  const auto music = KelmAudio::GetAudioData("MainLoop")->clip.Get();
  // The extra second carries the recording across the point where the music starts again.
  Run(music->Length() + 1);
  // Channels alternate, so the previous value of the same channel lies two places back.
  const auto step = [&](size_t i) { return std::abs(heard[i] - heard[i - 2]); };
  float usual = 0;
  for (size_t i = 2; i < music->Samples().size(); ++i) usual = std::max(usual, step(i));
  const size_t seam = music->Samples().size();
  // A click at the seam would be a jump between neighbours. The 200 values around it must stay
  // under a fifth of the largest jump within the music itself.
  for (size_t i = seam - 100; i < seam + 100; ++i) EXPECT_LT(step(i), usual / 5);
  // Silence after the seam would be smooth too, so the music must still be heard there.
  EXPECT_GT(*std::max_element(heard.begin() + static_cast<std::ptrdiff_t>(seam), heard.end()), 0.1);
}

TEST_F(AudioLibraryTest, NothingIsAllocatedWhileSoundsPlay) {
  // The recording vector would allocate while it grows and spoil the count.
  engine::ListenToAudio(nullptr);
  KelmAudio::PlayMain("Music", "MainLoop");
  KelmAudio::Play("Sfx", "PlayerLevelUp");
  Run(0.2f);
  // What is decoded beside the game has to be ready first.
  uint64_t before = 0;
  // Ends once the count has stood still over one pause. With readings of 500, 520 and 520 the
  // rounds compare 0 with 500, 500 with 520 and 520 with 520, and before is left at 520 for the
  // final check.
  while (std::exchange(before, bench::Allocations()) != bench::Allocations()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
  Run(1);
  EXPECT_EQ(bench::Allocations(), before);
}

TEST_F(AudioLibraryTest, VolumesMultiplyOnce) {
  const auto sound = Sound(9), music = Sound(9);
  // The sound's 0.5 is multiplied by the layer and the master: 0.5 * 0.5 * 0.5 gives 0.125. The
  // last step restores both to 1, so the table can run a second time.
  const std::pair<std::function<void()>, float> steps[] = {
      {[] {}, 0.5f},
      {[] { KelmAudio::SetVolume("Music", 0.5f); }, 0.25f},
      {[] { KelmAudio::MasterVolume(0.5f); }, 0.125f},
      {[] { KelmAudio::SetVolume("Music", 0); }, 0},
      {[] { KelmAudio::SetVolume("Music", 1); }, 0.25f},
      {[] { KelmAudio::MasterVolume(1); }, 0.5f},
  };
  for (const bool main : {true, false}) {
    // The cast gives both branches the type void, which the conditional operator needs here.
    main ? KelmAudio::PlayMain("Music", music) : (void)KelmAudio::Play("Music", sound);
    for (size_t i = 0; i < std::size(steps); ++i) {
      steps[i].first();
      EXPECT_NEAR(Loudness(), steps[i].second, 1e-4f) << main << " " << i;
    }
    // If the main sound went on, the second round would hear 1 where it expects 0.5.
    KelmAudio::StopMain("Music");
  }
}

TEST_F(AudioLibraryTest, ASourceThatWasIdleFollowsItsLayer) {
  KelmAudio::SetVolume("Sfx", 0);
  KelmAudio::Play("Sfx", Sound(0.1f));
  // The first sound ends here, so the layer's volume changes while its source is idle. A source
  // that kept the old volume would play the next sound at 0.
  Run(0.3f);
  KelmAudio::SetVolume("Sfx", 1);
  KelmAudio::Play("Sfx", Sound(9));
  EXPECT_NEAR(Loudness(), 0.5f, 1e-4f);
}

TEST_F(AudioLibraryTest, SourcesAreLimitedAndUsedAgain) {
  const auto layer = std::make_shared<AudioLayerData>();
  layer->maxPoolSize = 2;
  KAudioLayer tested(layer, NewObject("Root"));
  const auto brief = Sound(0.2f), lasting = Sound(9);
  const AudioEventDisposable first = tested.Play(*brief);
  EXPECT_FALSE(first.IsEmpty());
  EXPECT_FALSE(tested.Play(*lasting).IsEmpty());
  // Both sources are busy, so the third sound is refused with an empty handle.
  EXPECT_TRUE(tested.Play(*lasting).IsEmpty());
  // The brief sound is over after 0.2 s, which frees its source for the next one.
  Run(0.4f);
  const AudioEventDisposable second = tested.Play(*lasting);
  EXPECT_FALSE(second.IsEmpty());
  // The first handle's source plays another sound by now.
  first.Dispose();
  // Both lasting sounds still play, 0.5 each. Had the old handle stopped the reused source, this
  // would be 0.5.
  EXPECT_NEAR(Loudness(), 1, 1e-4f);
  second.Dispose();
  EXPECT_NEAR(Loudness(), 0.5f, 1e-4f);
  tested.ClearPool();
  // Disposing again after the pool is gone, or disposing an empty handle, must do nothing.
  second.Dispose();
  AudioEventDisposable().Dispose();
  Run(0.1f);
  EXPECT_NEAR(Loudness(), 0, 1e-4f);
}

TEST_F(AudioLibraryTest, AMutedLayerIsSilentAlsoForNewSources) {
  KelmAudio::PlayMain("Music", Sound(9));
  KelmAudio::SetMute("Music", true);
  // This source starts after the muting and has to take it over. Unmuted, both are heard: 0.5 +
  // 0.5.
  KelmAudio::Play("Music", Sound(9));
  EXPECT_NEAR(Loudness(), 0, 1e-4f);
  KelmAudio::SetMute("Music", false);
  EXPECT_NEAR(Loudness(), 1, 1e-4f);
}

TEST_F(AudioLibraryTest, UnknownNamesPlayNothing) {
  EXPECT_TRUE(KelmAudio::Play("Sfx", "Nonsense").IsEmpty());
  EXPECT_TRUE(KelmAudio::Play("Nonsense", "ClickButton").IsEmpty());
  KelmAudio::PlayMain("Nonsense", "Nonsense");
  KelmAudio::StopMain("Nonsense");
  KelmAudio::SetMute("Nonsense", false);
  // A layer that doesn't exist reads as silent, both here and by its volume of 0.
  EXPECT_TRUE(KelmAudio::GetMute("Nonsense"));
  EXPECT_EQ(KelmAudio::GetVolume("Nonsense"), 0);
  // "Music" names a layer, and layers are not found among the sounds.
  EXPECT_EQ(KelmAudio::GetAudioData("Music"), nullptr);
}

TEST_F(AudioLibraryTest, ASoundIsNotRepeatedTooSoon) {
  const auto sound = Sound(0.1f);
  sound->playDelay = 0.2f;
  const auto plays = [&] { return !KelmAudio::Play("Sfx", sound).IsEmpty(); };
  EXPECT_TRUE(plays());
  Run(0.1f);
  EXPECT_FALSE(plays());
  // Now 0.25 s after the first play. Had the refused attempt restarted the delay of 0.2 s, only
  // 0.15 s would have passed and this would be refused too.
  Run(0.15f, 0.05f);
  EXPECT_TRUE(plays());
  // A looping sound is exempt from the delay.
  sound->loop = true;
  EXPECT_TRUE(plays());
}

TEST_F(AudioLibraryTest, FarSoundsAreNotPlayed) {
  const auto plays = [](float x) {
    return !KelmAudio::PlayInWorld("Sfx", Sound(0.1f), {x, 0, 0}).IsEmpty();
  };
  // Without a listener there is no distance to measure, so nothing counts as far.
  EXPECT_TRUE(plays(1000));
  KelmAudio::Listener() = NewObject("Ear").Transform();
  EXPECT_FALSE(plays(1000));
  EXPECT_TRUE(plays(3));
}

TEST_F(AudioLibraryTest, RandomClipsDontRepeatUnlessNothingElseIsLeft) {
  AudioData data;
  data.randomize = true;
  data.allowRepeat = false;
  EXPECT_EQ(data.GetAudioClip(), nullptr);
  const auto same = Steady(1);
  data.clips = {same, same};
  // Two entries with the same clip leave no alternative, so it repeats rather than giving null.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(data.GetAudioClip(), same);
  data.clips = {same, Steady(1), Steady(1)};
  std::shared_ptr<AudioClip> last;
  // The first draw is compared with null; the other 49 would hardly all differ by chance among
  // three clips.
  for (int i = 0; i < 50; ++i) {
    const auto next = data.GetAudioClip();
    EXPECT_NE(next, last);
    last = next;
  }
  data.clips.emplace_back();
  engine::LogCapture log;
  data.Initialize();
  EXPECT_EQ(log.Errors("has NULL clips"), 1);
}

TEST_F(AudioLibraryTest, AFrequentSoundVariesItsPitch) {
  AudioData data;
  data.clip = Steady(1);
  data.pitchSpread = 0.1f;
  // The set sorts and drops duplicates, so the order of the pitches doesn't matter. Length is
  // divided by pitch: 1 / 1.1 gives 91 and 1 / 0.9 gives 111, with steps of 0.05 between.
  std::set<int> lengths;
  for (int i = 0; i < 20; ++i) {
    lengths.insert(static_cast<int>(std::lround(data.GetAudioClip()->Length() * 100)));
  }
  EXPECT_THAT(lengths, testing::ElementsAre(91, 95, 100, 105, 111));
}

TEST_F(AudioLibraryTest, GoodsThatArriveInARowClimbTheScale) {
  AudioData data;
  data.clip = Steady(1);
  data.climbs = true;
  std::vector<int> lengths;
  for (int i = 0; i < 11; ++i) {
    if (i == 10) Run(1);  // a pause
    lengths.push_back(static_cast<int>(std::lround(data.GetAudioClip()->Length() * 100)));
  }
  // The lengths fit rises of 0, 2, 4, 7, 9 and 12 semitones, as 2^(-7/12) is 0.67. After the
  // octave it goes on from 7, and a pause starts it anew.
  EXPECT_THAT(lengths, testing::ElementsAre(100, 89, 79, 67, 59, 50, 67, 59, 50, 67, 100));
}

TEST_F(AudioLibraryTest, ButtonsTogglesAndEventsHaveSounds) {
  engine::SceneObject& object = engine::NewElement("Object");
  auto& button = object.AddComponent<engine::Button>();
  auto& toggle = object.AddComponent<engine::Toggle>();
  auto& buttonSound = object.AddComponent<KelmAudioButton>();
  buttonSound.SetButton(&button);
  // Setting the same button twice must not subscribe twice, or the click would be heard at 0.2.
  buttonSound.SetButton(&button);
  buttonSound.SetAudio("Sfx", Sound(9, 0.1f));
  auto& toggleSound = object.AddComponent<KelmAudioToggle>();
  toggleSound.SetToggle(&toggle);
  toggleSound.SetAudio("Sfx", Sound(9, 0.2f), Sound(9, 0.3f));
  EXPECT_NEAR(Loudness(), 0, 1e-4f);
  button.Click();
  EXPECT_NEAR(Loudness(), 0.1f, 1e-4f);
  // The sounds last 9 s and pile up: switching on adds 0.2 to the button's 0.1, switching off adds
  // 0.3.
  toggle.IsOn(true);
  EXPECT_NEAR(Loudness(), 0.3f, 1e-4f);
  toggle.IsOn(false);
  EXPECT_NEAR(Loudness(), 0.6f, 1e-4f);

  auto& event = object.AddComponent<KelmAudioEvent>();
  event.data = Sound(9, 0.2f);
  // Stopping before anything was played has to be harmless.
  event.StopEvent();
  {
    engine::LogCapture log;
    event.PlayEvent();
    EXPECT_EQ(log.Errors("[KelmAudioEvent] Layer name not set"), 1);
  }
  event.layerName = "Sfx";
  event.PlayEvent();
  EXPECT_NEAR(Loudness(), 0.8f, 1e-4f);
  event.StopEvent();
  // Stops its own 0.2 and leaves the others on the layer alone.
  EXPECT_NEAR(Loudness(), 0.6f, 1e-4f);

  engine::Destroy(buttonSound);
  Run(0.1f);
  button.Click();
  // The button outlives its sound component, so a click must no longer reach it.
  EXPECT_NEAR(Loudness(), 0.6f, 1e-4f);
}

}  // namespace
}  // namespace media
