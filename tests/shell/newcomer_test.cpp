// Who knows nothing but what the screen shows comes from a new game to the end, and is never lost.
// PICTURES=folder keeps the screen of every moment in which he was, and PLAYING=1 tells every step.
#include "tests/shell/newcomer.h"

#include <cstdio>
#include <gmock/gmock.h>

#include "config/missions_base.h"
#include "engine/display.h"
#include "engine/random.h"
#include "runtime/contexts/mission_context.h"
#include "tests/engine/temporary_folder.h"

namespace {

// Game time in seconds.
constexpr float LongestMission = 6 * 60;
// Stops a run that moves from mission to mission within their limits and still never ends: 3600
// seconds are an hour of play.
constexpr float LongestStory = 60 * 60;

// One way to play. NameOf makes the name part of the test's name, so it must be unique and hold
// nothing but letters, digits and underscores.
struct Habit {
  const char* name;
  engine::Vector2 screen;
  bool asks;
};

class NewcomerTest : public testing::TestWithParam<Habit> {
 protected:
  NewcomerTest() {
    engine::Random::Seed(FirstSeed());
    player.asks = GetParam().asks;
  }

  // The story ends when the current mission is complete and the yard has none with the next index:
  // after mission 7, say, it looks for an 8. Without a current mission it isn't over yet.
  bool IsOver() {
    const ecs::MissionEntity* mission = player.Contexts().Mission().CurrentEntity();
    return mission && mission->IsComplete() &&
           !player.Get<config::IMissionsBase>().HasMissionIndex("Yard",
                                                                mission->Index()->Value + 1);
  }
  // The display exists just for the picture, and one frame is played so that something is drawn on
  // it. The number is the count of lost moments so far.
  void KeepPicture() {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    const auto display = engine::Display::Offscreen(GetParam().screen);
    player.Wait(0.05f);
    const std::string name = engine::Format("{0}/lost-{1}.png", folder, lost.size());
    if (const auto picture = display->Capture()) engine::SavePng(*picture, name);
  }

  // Must stay above the player, who is built with its path and has to be gone before the folder
  // is.
  const TemporaryFolder folder;
  Newcomer player{folder.path, GetParam().screen};
  std::vector<std::string> lost;
};

TEST_P(NewcomerTest, IsNeverLost) {
  std::string mission;
  float missionBegan = 0;
  bool isLost = false;
  while (!IsOver()) {
    player.Act();
    if (std::getenv("PLAYING")) {
      std::printf("%5.0f %3.0f %s: %s\n", player.Time(), player.LostSeconds(),
                  player.Mission().c_str(), player.Doing().c_str());
    }
    if (player.Mission() != mission) {
      std::printf("[ PLAYING  ] minute %4.1f: %s\n", player.Time() / 60, player.Mission().c_str());
      mission = player.Mission();
      missionBegan = player.Time();
    }
    // Comes before the assertion, because a failed ASSERT leaves the test at once.
    if (player.Time() - missionBegan >= LongestMission) KeepPicture();
    ASSERT_LT(player.Time() - missionBegan, LongestMission) << "Stuck at " << mission;
    ASSERT_LT(player.Time(), LongestStory) << "The yard takes too long";
    // Counts each spell once: exchange stores the new state and returns the old one. With 5, 7, 8,
    // 0 and 7 quiet seconds, he is noted at the first 7 and at the last.
    if (std::exchange(isLost, player.LostSeconds() > Newcomer::Lost) || !isLost) continue;
    lost.push_back(
        engine::Format("{0}, {1}. He reads: {2}", mission, player.Doing(), player.ReadScreen()));
    std::printf("[ PLAYING  ] minute %4.1f: lost %s\n", player.Time() / 60, lost.back().c_str());
    KeepPicture();
  }
  std::printf("[ PLAYING  ] %.0f minutes\n", player.Time() / 60);
  // Judged at the end, so that one run shows the other places where he gets lost, too.
  EXPECT_THAT(lost, testing::IsEmpty());
}

std::string NameOf(const testing::TestParamInfo<Habit>& habit) {
  return habit.param.name;
}
constexpr Habit Upright{"Upright", {720, 1280}, true},
    Small{"SmallWithoutAsking", {800, 600}, false}, Wide{"Wide", {1280, 720}, true};
#ifdef __SANITIZE_ADDRESS__
INSTANTIATE_TEST_SUITE_P(Some, NewcomerTest, testing::Values(Upright), NameOf);
#else
INSTANTIATE_TEST_SUITE_P(Some, NewcomerTest, testing::Values(Upright, Small, Wide), NameOf);
#endif

}  // namespace
