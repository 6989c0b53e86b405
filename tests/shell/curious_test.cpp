// Nobody gets stuck, whatever he buys, wastes and leaves, and whenever he goes. SEED=17 lets
// others play, from that one on, and PLAYING=1 tells every step.
#include <cstdio>
#include <gmock/gmock.h>

#include "config/design_text.h"
#include "config/missions_base.h"
#include "engine/random.h"
#include "persistence/dao/bytes_storage_dao.h"
#include "runtime/contexts/mission_context.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/curious_player.h"

namespace {

// Game time in seconds.
constexpr double LongestPlay = 5 * 60;     // with one mission, until he wants to get on
// Together with the time above, one mission may take 300 + 420 = 720 seconds before he counts as
// stuck.
constexpr double LongestMission = 7 * 60;  // from then on
constexpr double LongestQuestion = 10;     // something may just end
constexpr double LongestStory = 4 * 60 * 60;

class CuriousTest : public testing::TestWithParam<unsigned> {
  const TemporaryFolder _folder;

 protected:
  // Seeds the engine's own generator like _chance, so that the seed governs both.
  CuriousTest() { engine::Random::Seed(seed); }

  // The game ends, saved or killed.
  void Leave() {
    const bool isKilled = _chance() % 2;
    const std::filesystem::path before = _folder.path / "before", data = _folder.path / "data";
    // Copied while the player still lives, so whatever is written as he goes isn't in the copy.
    // Putting it back below then looks as if the game had stopped at this moment.
    if (isKilled) {
      persistence::FinishSaves();
      std::filesystem::copy(data, before, std::filesystem::copy_options::recursive);
    }
    player.reset();
    if (isKilled) {
      std::filesystem::remove_all(data);
      // The old data must be gone first. Renaming also clears the name for the next copy, which
      // would fail on files that are already there.
      std::filesystem::rename(before, data);
    }
  }
  void ComeBack() {
    std::filesystem::create_directories(_folder.path / "data");
    player = std::make_unique<CuriousPlayer>(_folder.path / "data", _chance);
    // Two visits in three are drawn from 1 to 300 seconds, the others from 1 to 20.
    const unsigned longest = _chance() % 3 ? 300 : 20;
    _visit = 1 + _chance() % longest;
  }
  void Act(bool isSerious) {
    if (player && player->Time() > _visit) Leave();
    if (!player) ComeBack();
    // Read after ComeBack, so that both times belong to the same player. Adding up differences
    // keeps seconds running across visits.
    const float before = player->Time();
    player->isSerious = isSerious;
    player->Act();
    seconds += player->Time() - before;
  }
  std::string State() {
    std::string text =
        engine::Format("seed {0}, mission {1}: {2}. He has", seed, mission, player->Doing());
    for (const char* goods :
         {"money", "wood", "stone", "metal", "food", "planks", "tiles", "paint"}) {
      text += engine::Format(" {0} {1}", player->Held(config::IdNamed(goods)), goods);
    }
    return text;
  }
  std::string Errors() {
    std::string errors;
    for (const engine::LogMessage& line : player->log.Messages()) {
      if (line.type != engine::LogType::Log && line.type != engine::LogType::Warning) {
        errors += line.message + "\n" + line.stackTrace;
      }
    }
    return errors;
  }

  const unsigned seed = FirstSeed() + GetParam();
  std::unique_ptr<CuriousPlayer> player;
  double seconds = 0;
  std::string mission;

 private:
  // Has to stay below seed, for members are initialized in the order of their declaration.
  std::mt19937 _chance{seed};
  double _visit = 0;
};

TEST_P(CuriousTest, ComesToTheEnd) {
  double missionBegan = 0, lost = 0;
  for (;;) {
    // A new mission moves missionBegan, and with that he may be curious again.
    Act(seconds - missionBegan > LongestPlay);
    const ecs::MissionEntity* current = player->Mission();
    if (std::getenv("PLAYING")) std::printf("%5.0f %s\n", seconds, State().c_str());
    // These three checks come before the continue, so errors and endless waiting are also found
    // while there is no mission.
    ASSERT_EQ(Errors(), "") << State();
    ASSERT_LT(seconds - missionBegan, LongestPlay + LongestMission) << "Stuck with " << State();
    ASSERT_LT(seconds, LongestStory) << State();
    if (!current || !current->HasData()) continue;
    const std::string& name = current->Data()->Value->name;
    if (name != mission) {
      mission = name;
      missionBegan = seconds;
    }
    const std::string question = player->FindQuestion();
    // Holds the last time without a question. Ten seconds of questions without a break fail, even
    // if they are different ones.
    if (question.empty()) lost = seconds;
    ASSERT_LT(seconds - lost, LongestQuestion) << question << " Asks " << State();
    // The last mission is the one with no other at the next index.
    const bool isLast =
        !player->Get<config::IMissionsBase>().HasMissionIndex("Yard", current->Index()->Value + 1);
    if (current->IsComplete() && isLast) break;
  }
  std::printf("[ PLAYING  ] seed %u: %.0f minutes\n", seed, seconds / 60);
}

#ifdef __SANITIZE_ADDRESS__
constexpr unsigned Players = 1;  // slow ones
#else
constexpr unsigned Players = 3;
#endif
INSTANTIATE_TEST_SUITE_P(Seeds, CuriousTest, testing::Range(0u, Players));

}  // namespace
