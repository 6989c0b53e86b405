/*
 * Checks the services around the game: analytics, session recording, audio settings and ads. They
 * run in a real application with a temporary data folder and a publisher made for tests, which
 * writes the calls it gets to the log. Most tests set up a service, step the time by hand and then
 * compare the log lines below a certain name. Reading these lines clears the log, so each check
 * sees what happened since the last one.
 */
#include <gmock/gmock.h>

#include "config/game_settings_base.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/storage.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "services/analytics_log.h"
#include "services/audio_settings.h"
#include "services/orvane_analytic_wrapper.h"
#include "services/remote_config_service.h"
#include "services/session_recording_service.h"
#include "tests/engine/temporary_folder.h"

namespace services {
namespace {

using testing::ElementsAre;

// Fixed answers for the tests: the publisher's analytics are on and the remote configuration is
// off.
struct Switches : config::IAppConfigService {
  bool UseOrvane() const override { return true; }
  bool UseRemoteConfig() const override { return false; }
};

struct ServicesTest : testing::Test {
  TemporaryFolder folder;
  engine::Application app{{.dataFolder = folder.path}};
  engine::LogCapture log;
  std::shared_ptr<engine::PublisherStandIn> publisher =
      std::make_shared<engine::PublisherStandIn>();
  Switches switches;

  // Set here because the members, the application among them, are complete by then.
  ServicesTest() { engine::Publisher(publisher); }

  void Run(float seconds) {
    // Steps of a tenth of a second. The small margin absorbs rounding in the sum, so 0.2 seconds
    // give two steps and not sometimes three.
    for (float time = 0; time < seconds - 0.01f; time += 0.1f) app.Step(0.1f);
  }
  // What the log holds below this name, in order.
  std::vector<std::string> Lines(const std::string& name) {
    std::vector<std::string> lines;
    for (const auto& line : log.Messages()) {
      if (line.message.starts_with(name)) lines.push_back(line.message.substr(name.size()));
    }
    // Drops everything, also lines of other names, so any check with log.Has must come before this
    // call.
    log.Clear();
    return lines;
  }
};

TEST_F(ServicesTest, EventsWaitForThePublisherAndKeepTheirOrder) {
  // Lies between the two runs below: after 0.2 seconds the publisher is not ready, after 0.4 it
  // is, and the waiting events go out in the order they came.
  publisher->initializationSeconds = 0.25;
  RemoteConfigService remoteConfig;
  OrvaneAnalyticWrapper wrapper(switches, remoteConfig);
  Analytics analytics({&wrapper});
  remoteConfig.Initialize();
  wrapper.Initialize();

  AnalyticEvents::ApplicationLoad();
  AnalyticEvents::GameStart(3);
  AnalyticEvents::BlockageFixed("gate");  // not the publisher's business
  Run(0.2f);
  EXPECT_THAT(Lines("[Publisher]"), ElementsAre());
  Run(0.2f);
  EXPECT_THAT(Lines("[Publisher]"), ElementsAre(" trackApplicationLoaded", " game_start 3"));

  // Some enumerations go by name, some by number; each kind has its own order of parameters.
  AnalyticEvents::CraftInteraction(ECraftAction::claimed, "wood");
  AnalyticEvents::DecorInteraction("hall", ECraftAction::claimed, "bed");
  AnalyticEvents::WeaponUpgrade("bench", ECraftAction::completed, "hammer", 2);
  AnalyticEvents::LevelComplete("yard", 1);
  // The claimed action goes by name in the first event and as 4 in the second, where it also moves
  // to the front. In the third the action 3 and the level 2 come before the names.
  EXPECT_THAT(Lines("[Publisher]"),
              ElementsAre(" craft_interaction claimed wood", " decor_interaction 4 hall bed",
                          " weapon_upgrade 3 2 bench hammer", " trackLevelCompleted yard 1 0"));

  int calls = 0;
  (void)remoteConfig.OnInitialized([&] { ++calls; });
  // The service was initialized long ago, so a late listener is called at once.
  EXPECT_EQ(calls, 1);
}

TEST_F(ServicesTest, ScreensAreRecordedDuringTheChosenMissionsOnly) {
  struct Case {
    int start, stop;
    std::vector<int> missions;
    std::vector<std::string> expected;
  };
  // Start belongs to the recorded range and stop does not. In the second case mission 2 is
  // skipped, but 3 lies within 2 to 5 and starts the recording, and 7 ends it. An empty or
  // reversed range records nothing.
  const Case cases[] = {
      {2, 5, {0, 1, 2, 3, 4, 5, 6}, {"StartRecord", "StopRecord"}},
      {2, 5, {3, 7}, {"StartRecord", "StopRecord"}},
      {2, 2, {1, 2, 3}, {}},
      {5, 2, {1, 3, 6}, {}},
  };
  config::GameSettingsBase settings(switches);
  settings.Initialize();
  for (const auto& [start, stop, missions, expected] : cases) {
    settings.ReadRemoteJson(engine::ToJson(
        config::GameSettingsVo{.SessionRecording = {true, "secret", 5, start, stop}}));
    // A new service for each case, so that a recording still running can't carry over to the next.
    SessionRecordingService service(settings);
    service.Initialize();
    EXPECT_TRUE(log.Has("Init -> 5"));
    // The key is handed on but must not appear in the log.
    EXPECT_FALSE(log.Has("secret"));
    log.Clear();
    for (const int mission : missions) service.TriggerMission(mission);
    EXPECT_EQ(Lines("[SessionRecordingBridgeStub] "), expected) << start << " to " << stop;
  }
  SessionRecordingService service(settings);
  service.Initialize();
  log.Clear();
  Analytics analytics({&service});
  // The settings are still those of the last case, whose range records nothing; events are passed
  // on all the same. The start of a level is, its completion is not.
  AnalyticEvents::LevelStart("yard", 3);
  AnalyticEvents::LevelComplete("yard", 3);
  EXPECT_THAT(Lines("[SessionRecordingBridgeStub] "),
              ElementsAre("TrackEvent -> level_start (yard, 3)"));

  // Default settings leave the recording off, so neither the initialization nor the mission may
  // reach the bridge.
  settings.ReadRemoteJson(engine::ToJson(config::GameSettingsVo{}));
  SessionRecordingService disabled(settings);
  disabled.Initialize();
  disabled.TriggerMission(0);
  EXPECT_THAT(Lines("[SessionRecordingBridgeStub] "), ElementsAre());
}

TEST_F(ServicesTest, EventsCanBeReadInAFile) {
  AnalyticsLog file(true);
  Analytics analytics({&file});
  AnalyticEvents::LevelStart("yard", 1);
  AnalyticEvents::Offers::Active(std::array<std::string_view, 1>{"starter"});
  // Read while the log object still exists, so each event must be in the file at once and not only
  // when it is closed.
  const std::string text = engine::ReadFile(folder.path / "renovation" / "analytics.log");
  // The application has not been stepped, so the time is 0.0. An offer without a value is written
  // as null.
  EXPECT_THAT(text, testing::MatchesRegex(" *0.0s  level_start  id=\"yard\"  number=1\n"
                                          " *0.0s  offers  starter=null\n"));
  EXPECT_TRUE(log.Has("level_start -> {\"id\":\"yard\",\"number\":1}"));
}

TEST_F(ServicesTest, AudioSettingsAreKeptAndADamagedFileIsNoObstacle) {
  const persistence::AppVersionService version;
  AudioSettingsDao dao(version);
  {
    AudioSettingsState settings(dao);
    settings.Initialize();
    EXPECT_FALSE(settings.MusicMute());
    settings.MusicMute(true);
    // Gives the change a frame before the state goes away. The next state shares only the dao with
    // this one, so it must get the value from there.
    app.Step(0.1f);
  }
  AudioSettingsState settings(dao);
  settings.Initialize();
  EXPECT_TRUE(settings.MusicMute());
  EXPECT_FALSE(settings.SfxMute());

  dao.Remove();
  engine::ReplaceFile(engine::DataFolder() / "audio-settings.data", "no settings");
  // The state still holds the muted music from before. That it is off afterwards shows that a file
  // that can't be read leads to the defaults, besides being logged as an error.
  settings.Initialize();
  EXPECT_FALSE(settings.MusicMute());
  EXPECT_GT(log.Errors(), 0);
}

struct AdsTest : ServicesTest {
  config::GameSettingsBase settings{switches};

  // The values are, in order: seconds without a touch until an ad comes by itself, seconds a
  // requested ad waits, whether a new request drops the waiting one, and seconds between forced
  // ads. A value of 1000 keeps a timer from ending within a test.
  std::unique_ptr<AdsService> Make(config::AdsSettingsVo ads) {
    settings.ReadRemoteJson(engine::ToJson(config::GameSettingsVo{.Ads = ads}));
    publisher->showsInterstitials = true;
    return std::make_unique<AdsService>(settings);
  }
  std::vector<std::string> Shown() { return Lines("[Publisher] showInterstitial "); }
};

TEST_F(AdsTest, RequestsWaitAndOnlyTheNewestIsShownWhenToldSo) {
  for (const bool disposePrevious : {true, false}) {
    const auto ads = Make({1000, 2, disposePrevious, 1000});
    int completed = 0;
    ads->ShowInterstitial("first", [&] { ++completed; });
    Run(1);
    ads->ShowInterstitial("second", [&] { ++completed; });
    EXPECT_THAT(Shown(), ElementsAre());
    // Now at 2.2 seconds. The first request was due at 2 and is shown unless the second dropped
    // it; the second, made at 1, is due at 3.
    Run(1.2f);
    EXPECT_EQ(Shown().size(), disposePrevious ? 0 : 1);
    Run(1);
    EXPECT_THAT(Shown(), ElementsAre("second"));
    // A dropped request is not reported as completed.
    EXPECT_EQ(completed, disposePrevious ? 1 : 2);
    // Ends the service before the next pass makes its own, so that no old timer shows an ad there.
    ads->Dispose();
  }
}

TEST_F(AdsTest, ForcedOnesCountFromTheLastOneClosed) {
  const auto ads = Make({1000, 0, true, 3});
  Run(2);
  ads->ShowRewarded("reward", nullptr, nullptr);
  Run(2);
  // At 4 seconds a forced ad would have come at 3, had the rewarded one at 2 not started the count
  // again. The next is due shortly after 5 and is there at 5.3.
  EXPECT_THAT(Shown(), ElementsAre());
  Run(1.3f);
  EXPECT_THAT(Shown(), ElementsAre("ad_interstitial_force"));
  ads->Dispose();
  // Longer than the 3 seconds between forced ads, so a timer still running would show.
  Run(5);
  EXPECT_THAT(Shown(), ElementsAre());
}

TEST_F(AdsTest, ComeWhenNobodyTouchesTheScreen) {
  const auto ads = Make({2, 0, true, 1000});
  // Holds a touch in the middle of the screen for the first 3 seconds.
  engine::PlayInputFile("0 hold 50% 50% 3");
  const auto play = [&](float seconds) {
    for (float time = 0; time < seconds - 0.01f; time += 0.1f) {
      app.Step(0.1f);
      // Run does not call this, so this test needs its own loop: the touches are looked at in the
      // service's Update.
      ads->Update();
    }
  };
  play(3);
  // More than 2 seconds have passed, but the screen was touched all the time.
  EXPECT_THAT(Shown(), ElementsAre());
  play(2.5f);
  EXPECT_THAT(Shown(), ElementsAre("ad_interstitial_timeout"));
  play(2.2f);
  // The count starts again after each ad: released at 3, the ads come at about 5 and 7, and this
  // run ends at 7.7.
  EXPECT_THAT(Shown(), ElementsAre("ad_interstitial_timeout"));
  ads->Dispose();
}

TEST_F(AdsTest, TellWhetherTheRewardWasEarned) {
  const auto ads = Make({1000, 0, true, 1000});
  for (const bool earned : {true, false}) {
    publisher->earnsReward = earned;
    std::vector<std::string> told;
    ads->ShowRewarded(
        "reward", [&] { told.push_back("rewarded"); }, [&] { told.push_back("failed"); });
    // The answer comes with a later step and not from within the call. Both callbacks write to a
    // local list, so it has to arrive before the pass ends.
    EXPECT_THAT(told, ElementsAre());
    Run(0.1f);
    EXPECT_THAT(told, ElementsAre(earned ? "rewarded" : "failed"));
  }
  ads->Dispose();
}

}  // namespace
}  // namespace services
