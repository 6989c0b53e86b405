// The yard from the first leaf to the last room, by touch alone, left and come back to on the way.
#include <cstdio>
#include <gmock/gmock.h>
#include <set>

#include "config/action_graph_base.h"
#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "config/design_text.h"
#include "config/missions_base.h"
#include "economy/currency_service.h"
#include "engine/random.h"
#include "presentation/generators/generator_panel.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/story_player.h"
#include "ui/weapons/weapon_panel_window.h"

namespace {

// Game time in seconds.
constexpr double Visit = 200;  // before the player leaves the game
constexpr double Stuck = 400;  // in one mission
constexpr double LongestStory = 90 * 60;

class Playthrough {
 public:
  explicit Playthrough(const TemporaryFolder& folder, bool isWasteful = false,
                       engine::Vector2 screen = {720, 1280})
      : _folder(folder), _isWasteful(isWasteful), _screen(screen) {
    engine::Random::Seed(FirstSeed());
    ComeBack();
  }

  StoryPlayer& Player() { return *_player; }
  double Seconds() const { return _seconds; }
  double MissionSeconds() const { return _seconds - _missionBegan; }
  double Waited() const { return _waited; }
  double LongestWait() const { return _longestWait; }
  const std::string& LongestWaitPlace() const { return _longestWaitPlace; }
  double LongestMission() const { return _longestMission; }
  // How much of the second half goes by with selling fruit.
  double EarningShare() const {
    double earning = 0;
    for (const auto& [end, seconds] : _earning) earning += end > _seconds / 2 ? seconds : 0;
    return earning / (_seconds / 2);
  }
  std::string Where() const { return _mission + ":" + _player->Doing(); }

  // False at the end of the story.
  bool GoOn() {
    if (_seconds - _visitBegan > Visit) ComeBack();
    const float before = _player->Time();
    _player->Act();
    const double seconds = _player->Time() - before;
    _seconds += seconds;
    NoteWaiting(seconds);
    if (_player->IsEarning()) {
      _earning.emplace_back(_seconds, seconds);
      _missionEarned += seconds;
    }
    const ecs::MissionEntity* mission = _player->Mission();
    if (!mission || !mission->HasData()) return true;
    if (mission->Data()->Value->name != _mission) {
      EndMission();
      _mission = mission->Data()->Value->name;
      _missionBegan = _seconds;
    }
    const auto& missions = _player->Get<config::IMissionsBase>();
    if (!mission->IsComplete() || missions.HasMissionIndex("Yard", mission->Index()->Value + 1)) {
      return true;
    }
    EndMission();
    return false;
  }

  // The mission's panel shows a timer that should have ended.
  bool IsKeptWaiting() {
    constexpr double Patience = 2;
    ecs::MissionEntity* mission = _player->Mission();
    if (!mission || !mission->HasTimer()) {
      _timerEnds = LongestStory;
      return false;
    }
    const double end = _seconds + mission->Timer()->Remainder;
    _timerEnds = std::min(_timerEnds, end);
    return _seconds > _timerEnds + Patience;
  }

  void ComeBack() {
    _player.reset();
    _player = std::make_unique<StoryPlayer>(_folder.path, _screen);
    _player->isWasteful = _isWasteful;
    _visitBegan = _seconds;
  }

 private:
  // A breath between two deeds is none.
  void NoteWaiting(double seconds) {
    constexpr double Breath = 3;
    const double idle = _player->IdleSeconds();
    if (idle <= Breath) return;
    const double waited = idle - seconds > Breath ? seconds : idle;
    _waited += waited;
    _missionWaited += waited;
    if (idle <= _longestWait) return;
    _longestWait = idle;
    _longestWaitPlace = Where();
  }
  void EndMission() {
    if (_mission.empty()) return;
    std::printf(
        "[ PLAYING  ] minute %4.1f, after %3.0f s, %2.0f of them waiting, %2.0f earning: %s\n",
        _seconds / 60, MissionSeconds(), _missionWaited, _missionEarned, _mission.c_str());
    _longestMission = std::max(_longestMission, MissionSeconds());
    _missionWaited = _missionEarned = 0;
  }

  const TemporaryFolder& _folder;
  const bool _isWasteful;
  const engine::Vector2 _screen;
  std::unique_ptr<StoryPlayer> _player;
  double _waited = 0, _missionWaited = 0, _missionEarned = 0, _longestWait = 0, _longestMission = 0;
  double _seconds = 0, _visitBegan = 0, _missionBegan = 0, _timerEnds = LongestStory;
  std::vector<std::pair<double, double>> _earning;  // when, and for how long
  std::string _mission, _longestWaitPlace;
};

// To the end of the story.
void Play(Playthrough& play) {
  while (play.GoOn()) {
    if (std::getenv("PLAYING")) std::printf("%5.0f %s\n", play.Seconds(), play.Where().c_str());
    for (const engine::LogMessage& line : play.Player().log.Messages()) {
      const bool isError =
          line.type != engine::LogType::Log && line.type != engine::LogType::Warning;
      ASSERT_FALSE(isError) << line.message << " during " << play.Where();
    }
    ASSERT_FALSE(play.IsKeptWaiting()) << "The timer is late during " << play.Where();
    ASSERT_LT(play.MissionSeconds(), Stuck) << "Stuck at " << play.Where();
    ASSERT_LT(play.Seconds(), LongestStory) << "The yard takes too long";
  }
}

TEST(Story, IsPlayedToItsEndByTouchAlone) {
  const TemporaryFolder folder;
  Playthrough play(folder);
  Play(play);
  if (HasFatalFailure()) return;
  std::printf("[ PLAYING  ] %2.0f %% waiting, %2.0f s at most; the longest mission took %3.0f s\n",
              100 * play.Waited() / play.Seconds(), play.LongestWait(), play.LongestMission());
  std::printf("[ PLAYING  ] %2.0f %% of the second half is selling fruit\n",
              100 * play.EarningShare());
  // Who knows the way is kept busy, and finds enough to do. Luck moves all of this a little.
  EXPECT_LT(play.Waited(), 0.2 * play.Seconds());
  EXPECT_LT(play.LongestWait(), 15) << play.LongestWaitPlace();
  EXPECT_LT(play.LongestMission(), 90);
  EXPECT_LT(play.EarningShare(), 0.3);  // 24 to 29 %, by luck
  EXPECT_GT(play.Seconds(), 25 * 60);
  EXPECT_LT(play.Seconds(), 33 * 60);

  // The missions leave nothing out but what is for afterwards.
  const auto& actions = play.Player().Get<config::IActionGraphBase>().GetActions("Yard");
  for (const ecs::ActionEntity& action :
       play.Player().Contexts().Action().GetGroup(ecs::ActionMatcher::Started()).GetEntities()) {
    const foundation::GlobalId id = action.PrimaryGlobalId()->Value;
    const bool isForAfterwards = actions.At(id).stageId == config::IdNamed("afterwardsStage");
    EXPECT_NE(action.IsComplete(), isForAfterwards) << config::NameOfId(id);
  }
  // Nothing that is of no use any more is for sale, asked for or made, now or when he comes back.
  const auto expectOpen = [&](const std::set<std::string_view>& open) {
    for (const bool isBack : {false, true}) {
      if (isBack) play.ComeBack();
      StoryPlayer& player = play.Player();
      player.Wait(5);
      ecs::GameContext& game = player.Contexts().Game();
      for (const ecs::GameEntity& trader :
           game.GetGroup(ecs::GameMatcher::ConverterPresent()).GetEntities()) {
        EXPECT_FALSE(trader.IsCurrencyDropActive()) << isBack;
      }
      for (const char* name :
           {"workbench", "sawmill", "woodTrader", "juiceStand", "appleTree", "berryBushes"}) {
        const auto* building = GetEntityWithPrimaryGlobalId(game, config::IdNamed(name));
        EXPECT_NE(building->IsIgnoreInteracting(), open.contains(name)) << name << isBack;
      }
      for (const auto* fill : player.FindAll<presentation::GeneratorFloatingUiView>()) {
        EXPECT_EQ(fill->IsShowed(), !open.empty()) << isBack;
      }
      EXPECT_FALSE(player.FindShown<ui::WeaponPanelUiView>()) << isBack;
    }
  };
  expectOpen({"juiceStand", "appleTree", "berryBushes"});

  StoryPlayer& player = play.Player();
  ecs::GameContext& game = player.Contexts().Game();
  const auto& trader = *GetEntityWithPrimaryGlobalId(game, config::IdNamed("metalTrader"));
  const foundation::GlobalId fruit = config::IdNamed("food");
  const int64_t held = player.Held(fruit);
  player.Get<economy::ICurrencyService>().Add(trader, {fruit, 14});
  player.Wait(1);
  EXPECT_EQ(player.HeldBy(trader, fruit), 0);
  EXPECT_EQ(player.Held(fruit), held + 14) << "what was paid for a trader that closed";

  for (ecs::GameEntity& slot : game.GetGroup(ecs::GameMatcher::DecorSlotPresent()).GetEntities()) {
    if (slot.HasBlueprintId()) continue;
    const auto& place = player.Get<config::IDecorSlotBase>().Get(slot.PrimaryGlobalId()->Value);
    const auto& furniture = player.Get<config::IBlueprintBase>();
    slot.AddBlueprintId(furniture.GetByBlueprintType(place.blueprintType)[0]);
    slot.IsComplete(true);
  }
  expectOpen({});

  // The trees rest, also while the game starts.
  const auto tree = [&]() -> ecs::GameEntity& {
    return *GetEntityWithPrimaryGlobalId(play.Player().Contexts().Game(),
                                         config::IdNamed("appleTree"));
  };
  play.Player().Get<economy::ICurrencyService>().Sub(tree(),
                                                     {fruit, play.Player().HeldBy(tree(), fruit)});
  tree().IsComplete(false);
  play.Player().Wait(2);
  play.ComeBack();
  EXPECT_EQ(play.Player().HeldBy(tree(), fruit), 0);
}

// There is little room for panels between the HUD and the player.
TEST(Story, IsPlayedToItsEndInASmallWideWindow) {
  const TemporaryFolder folder;
  Playthrough play(folder, false, {800, 600});
  Play(play);
}

// All the wood is gone for planks when the tool shed wants some, and the stone when the anvil does.
TEST(Story, GoesOnForWhoWastesEverything) {
  const TemporaryFolder folder;
  Playthrough play(folder, true);
  Play(play);
}

}  // namespace
