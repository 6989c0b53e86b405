// The game as a player plays it: with a finger, and coming back later.
#include <algorithm>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "config/design_text.h"
#include "config/missions_base.h"
#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/storage.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "persistence/dao/bytes_storage_dao.h"
#include "presentation/camera/house_tour.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/bootstrap.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "ui/crafting/craft_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/startup/ok_modal_window.h"
#include "ui/startup/project_window_controller.h"
#include "world/location/navigation_service.h"

namespace {

using engine::Vector3;
using testing::AnyOf;
using testing::HasSubstr;

// One run of the whole game inside the test process. A second Play on the same folder is the
// player coming back, so the first has to be destroyed before the next one starts.
struct Play {
  explicit Play(const TemporaryFolder& folder, const std::filesystem::path& assets = {})
      : app({.dataFolder = folder.path, .assetsFolder = assets}) {
    StartGameIn("Yard");
    // Waits at most 600 frames of 0.05 seconds, that is 30 seconds of game time. If the game isn't
    // ready by then the loop just ends, and the checks of the test fail instead.
    for (int frame = 0; frame < 600 && !IsReady(); ++frame) Run(0.05f);
    Run(1);  // the loading window fades
  }
  // Steps in frames of 0.05 seconds, so 2.5 seconds are 50 frames. The limit of 0.001 instead of
  // zero keeps the rounding of the repeated subtraction from adding a frame.
  void Run(float seconds) {
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
  }

  // Looks the scene up on each call, so the result also fits after a reset. The Game scene must be
  // loaded, since the pointer is dereferenced unchecked.
  di::Container& Container() { return di::GetSceneContainer(*engine::FindScene("Game")); }
  ecs::Contexts& Contexts() { return Container().Resolve<ecs::Contexts>(); }
  ecs::GameEntity& Player() { return *Contexts().Game().PlayerEntity(); }
  Vector3 Place() { return Player().Position()->Value; }
  // What the window over everything says, if there is one.
  std::string Told() {
    // An empty text means that no window is open. A window other than OkModal fails the check but
    // doesn't stop the test.
    const auto& opened =
        di::ProjectContainer().Resolve<ui::IProjectWindowController>().OpenedWindows();
    if (opened.empty()) return "";
    EXPECT_EQ(opened[0]->Name(), "OkModal");
    return di::ProjectContainer().Resolve<ui::OkModalView>().messageText->Text();
  }
  int64_t Money() {
    return Container().Resolve<economy::ICurrencyService>().PlayerGet(foundation::GlobalId(1));
  }
  // Adds up the piles of money and leaves out loot of other currencies. Tests add this to the
  // balance before they leave, because on the next start money that was left lying is expected in
  // the wallet.
  int64_t MoneyOnTheGround() {
    int64_t money = 0;
    for (const ecs::GameEntity& pile :
         Contexts().Game().GetGroup(ecs::GameMatcher::CurrencyLoot()).GetEntities()) {
      const auto& [id, amount] = pile.CurrencyLoot()->Value;
      if (id == config::IdNamed("money")) money += amount;
    }
    return money;
  }

  // Declared before the application, so it already listens while the application is built and
  // still does while that is destroyed.
  engine::LogCapture log;
  engine::Application app;

 private:
  // Behind the loading window the player may stand there already, but nobody steers.
  bool IsReady() {
    // All four conditions are needed: both scenes are there, the splash is gone, and the game has
    // logged its start.
    return engine::FindScene("Game") && engine::FindScene("Yard") && !engine::FindScene("Splash") &&
           log.Has("game_start");
  }
};

struct PlayTest : testing::Test {
  TemporaryFolder folder;
};

TEST_F(PlayTest, ThePlayerWalksAndFindsEverythingAgain) {
  core::Uid player, wallet, district;
  Vector3 place;
  int64_t money = 0;
  {
    Play play(folder);
    const Vector3 start = play.Place();
    // Percentages count from the lower left corner, so a drag from 32% down to 20% walks south,
    // towards smaller z. It starts after 0.1 seconds and takes 2, which the 2.5 seconds below
    // cover.
    engine::PlayInputFile("0.1 drag 50% 32% 50% 20% 2");
    play.Run(2.5f);
    place = play.Place();
    EXPECT_LT(place.z, start.z - 3);
    // The position in the entity and the one of the visible object must agree, or saves would hold
    // another place than the one the player sees.
    EXPECT_NEAR(Distance(place, play.Player().Transform()->Value->Position()), 0, 0.01f);
    player = play.Player().Uid()->Value;
    wallet = play.Contexts().Wallet().PlayerEntity()->Uid()->Value;
    district = play.Contexts().Location().CurrentEntity()->Uid()->Value;
    // He works on what lies beside him.
    play.Run(5.5f);
    // Pausing stands for the player leaving the game. No frame runs between it and the sum below,
    // so that sum is exactly what the second run must find.
    play.app.OnPaused().Raise();
    money = play.Money() + play.MoneyOnTheGround();
    EXPECT_GT(money, 0);
    EXPECT_EQ(play.log.Errors(), 0);
  }
  Play play(folder);
  EXPECT_NEAR(Distance(play.Place(), place), 0, 0.05f);
  EXPECT_EQ(play.Player().Uid()->Value, player);
  EXPECT_EQ(play.Contexts().Wallet().PlayerEntity()->Uid()->Value, wallet);
  EXPECT_EQ(play.Contexts().Location().CurrentEntity()->Uid()->Value, district);
  EXPECT_EQ(play.Money(), money);
  EXPECT_EQ(play.log.Errors(), 0);
}

TEST_F(PlayTest, HeStandsWhileAWindowIsOpenAndGoesOnWithTheSameTouch) {
  Play play(folder);
  auto& windows = play.Container().Resolve<ui::IGameWindowController>();
  // One drag of 5 seconds spans the whole test, whose runs add up to 3.5 seconds. The finger is
  // never lifted, so walking on after the window closes needs no new touch.
  engine::PlayInputFile("0 drag 50% 32% 90% 32% 5");
  // Measures the straight distance between the places before and after, not the length of the way.
  const auto walked = [&](float seconds) {
    const Vector3 before = play.Place();
    play.Run(seconds);
    return Distance(play.Place(), before);
  };
  EXPECT_GT(walked(1.5f), 0.5f);
  windows.Open<ui::CraftWindow>();
  // Not measured: the player gets 0.3 seconds to come to rest after the window opens, and as long
  // to get going after it closes.
  play.Run(0.3f);
  EXPECT_LT(walked(0.7f), 0.01f);
  windows.Close<ui::CraftWindow>();
  play.Run(0.3f);
  EXPECT_GT(walked(0.7f), 0.5f);
}

TEST_F(PlayTest, StartingOverGoesOnFromTheLastSave) {
  Play play(folder);
  // Saves come about every five seconds, so after six there is one to go back to.
  play.Run(6);
  const core::Uid player = play.Player().Uid()->Value;
  // The second round shows that a game which has been reset once can be reset and steered again.
  for (int time = 0; time < 2; ++time) {
    play.Container().Resolve<core::Bootstrap>().Reset();
    play.Run(1);
    EXPECT_EQ(play.Player().Uid()->Value, player);
    const Vector3 start = play.Place();
    engine::PlayInputFile("0 drag 50% 32% 50% 20% 2");
    play.Run(2.5f);
    EXPECT_LT(play.Place().z, start.z - 3);
    EXPECT_NEAR(Distance(play.Place(), play.Player().Transform()->Value->Position()), 0, 0.01f);
  }
  EXPECT_EQ(play.log.Errors(), 0);
}

// Each round reaches a level, runs one to four frames more and quits. The next start must then
// show the old balance plus exactly one reward: less would mean a lost reward, more a second
// payment.
TEST_F(PlayTest, ANewLevelIsPaidOnceAlsoWhenTheGameEndsJustThen) {
  std::optional<int64_t> money;
  for (int framesLeft = 0; framesLeft < 4; ++framesLeft) {
    Play play(folder);
    // In the first round there is no expectation yet, so the balance is compared with itself.
    EXPECT_EQ(play.Money(), money.value_or(play.Money()));
    auto& wallet = play.Container().Resolve<economy::ICurrencyService>();
    const auto& levels = play.Container().Resolve<config::IPlayerLevelBase>();
    const int32_t level = play.Player().Level()->Value;
    // Exactly the experience that is lacking: with 30 points in the wallet and a total of 100 for
    // the next level, 70 are added.
    const config::CurrencyAmount missing{
        levels.Get(level).xpCurrency,
        levels.GetLevelTotalXp(level + 1) - wallet.PlayerGet(levels.Get(level).xpCurrency)};
    // Worked out before the experience is added, since the reward may be paid in any of the frames
    // that follow.
    money = play.Money() + levels.Get(level).reward.value;
    wallet.PlayerAdd(missing);
    for (int frame = 0; frame <= framesLeft; ++frame) play.Run(0.05f);
    EXPECT_EQ(play.Player().Level()->Value, level + 1);
    play.app.Quit();
  }
}

TEST_F(PlayTest, TheStorysEndIsCelebratedOnceForWhoLeavesOrGoesOn) {
  // Has to be called again after each start, because the tour belongs to the scene of that run.
  // The counter lives outside the runs and adds up over all three.
  const auto countCheers = [](int& cheers) {
    engine::FindScene("Yard")->FindComponent<presentation::HouseTour>()->onWhole.Bind(
        [&cheers](Vector3) { ++cheers; });
  };
  int cheers = 0;
  {
    Play play(folder);
    countCheers(cheers);
    const auto& missions = play.Container().Resolve<config::IMissionsBase>();
    // Tries one index after the other until one is missing. With missions up to 7, the question
    // for 8 fails and 7 stays as the last.
    int last = 0;
    while (missions.HasMissionIndex("Yard", last + 1)) ++last;
    ecs::MissionEntity& mission = *play.Contexts().Mission().CurrentEntity();
    mission.ReplaceIndex(last);
    mission.IsComplete(true);
    // Two frames are enough to take in the finished mission but not to celebrate it, so the
    // celebration is still owed when the player leaves.
    play.Run(0.1f);
    play.app.OnPaused().Raise();
  }
  EXPECT_EQ(cheers, 0);
  {
    Play play(folder);
    countCheers(cheers);
    const auto& panels =
        *engine::FindScene("Game")->FindComponent<presentation::FloatingUiRootView>()->panels;
    // Without a touch the celebration waits, and the floating panels stay invisible meanwhile.
    // Only the drag below sets it off.
    play.Run(3);
    EXPECT_EQ(cheers, 0);
    EXPECT_EQ(panels.Alpha(), 0) << "nobody wants to trade now";
    engine::PlayInputFile("0 drag 50% 32% 50% 20% 1");
    play.Run(0.5f);
    EXPECT_EQ(cheers, 1) << "where he is";
    EXPECT_EQ(panels.Alpha(), 1);
    // Gives the celebration time to end before the state is saved. The third run then must not
    // repeat it.
    play.Run(15);
    play.app.OnPaused().Raise();
    EXPECT_EQ(play.log.Errors(), 0);
  }
  Play play(folder);
  countCheers(cheers);
  play.Run(15);
  EXPECT_EQ(cheers, 1);
}

TEST_F(PlayTest, TheWindowsOfTheUpperEdgeOpenAndCloseByATap) {
  Play play(folder);
  // Gives the name of the window opened last. The list is never empty here, because Tutorial stays
  // open beneath the others and is what remains once they are closed.
  const auto tap = [&](const char* place) {
    engine::PlayInputFile(engine::Format("0 tap {0}", place));
    play.Run(1);
    const auto& opened = play.Container().Resolve<ui::IGameWindowController>().OpenedWindows();
    return opened.back()->Name();
  };
  EXPECT_EQ(tap("50% 96%"), "PlayerLevel");
  EXPECT_EQ(tap("50% 3%"), "Tutorial");
  EXPECT_EQ(tap("92% 96%"), "Settings");
  EXPECT_FALSE(media::KelmAudio::GetMute(media::AudioLayers::MUSIC));
  // This tap hits the music switch inside the window: Settings stays open and only the mute
  // changes.
  EXPECT_EQ(tap("30% 58%"), "Settings");
  EXPECT_TRUE(media::KelmAudio::GetMute(media::AudioLayers::MUSIC));
  EXPECT_EQ(tap("50% 3%"), "Tutorial");
  EXPECT_EQ(play.log.Errors(), 0);
}

// Sees the heaps and touches the screen, no more.
struct Sweeper {
  Play& play;

  // Counts only heaps that aren't cleared yet and lie south of z = -11.5, which is the entrance.
  // The list is built anew on each call, so it shrinks as the player works.
  std::vector<Vector3> Heaps() const {
    std::vector<Vector3> heaps;
    for (const ecs::GameEntity& garbage :
         play.Contexts().Game().GetGroup(ecs::GameMatcher::OutsideGarbagePresent()).GetEntities()) {
      if (garbage.IsComplete()) continue;
      const Vector3 place = garbage.Position()->Value;
      if (place.z < -11.5f) heaps.push_back(place);
    }
    return heaps;
  }
  // Up on the screen is north.
  void WalkTowards(Vector3 place) const {
    // The direction gets a length of 20 percent of the screen width. Percentages of the height are
    // larger in pixels, hence the factor 720 / 1280: due east ends at 70% 30%, due north at 50%
    // 41.25%, both 144 pixels from the start.
    const Vector3 way = (place - play.Place()).Normalized() * 20;
    engine::PlayInputFile(
        engine::Format("0 drag 50% 30% {0}% {1}% 0.3", 50 + way.x, 30 + way.z * 720 / 1280));
    // Slightly longer than the drag of 0.3 seconds, so the finger is up again before the next one
    // begins.
    play.Run(0.4f);
  }
};

TEST_F(PlayTest, TheEntranceIsClearedByHandAndStaysClear) {
  int64_t money = 0;
  {
    Play play(folder);
    const Sweeper sweeper{play};
    EXPECT_EQ(sweeper.Heaps().size(), 8u);
    money = play.Money();
    // The limit keeps a player who is stuck from looping forever: 400 steps of at most 0.5 seconds
    // are 200 seconds of game time.
    for (int step = 0; step < 400 && !sweeper.Heaps().empty(); ++step) {
      const std::vector<Vector3> heaps = sweeper.Heaps();
      // The list can't be empty here, since no frame has run since the loop asked for it, so the
      // iterator may be dereferenced.
      const auto nearest = std::ranges::min_element(
          heaps, {}, [&](Vector3 heap) { return Distance(heap, play.Place()); });
      // Closer than 1.3 he stands still and lets the tool work for half a second. Farther away he
      // takes another short walk and then chooses the nearest heap again.
      if (Distance(*nearest, play.Place()) > 1.3f) {
        sweeper.WalkTowards(*nearest);
      } else {
        play.Run(0.5f);
      }
    }
    EXPECT_TRUE(sweeper.Heaps().empty());
    play.Run(8);
    EXPECT_GT(play.Money(), money + 8) << "what lay in them was picked up on the way";
    EXPECT_GT(
        play.Container().Resolve<economy::ICurrencyService>().PlayerGet(config::IdNamed("xp")), 0);
    money = play.Money() + play.MoneyOnTheGround();
    EXPECT_EQ(play.log.Errors(), 0);
  }
  Play play(folder);
  EXPECT_TRUE(Sweeper{play}.Heaps().empty());
  EXPECT_EQ(play.Money(), money) << "with what was left lying";
  EXPECT_EQ(play.log.Errors(), 0);
}

TEST_F(PlayTest, WallsAndPropsStandInTheWay) {
  Play play(folder);
  // What lies behind blockages can't be reached around them.
  for (const Vector3 blocked : {Vector3{-8, 0, 4.3f}, Vector3{14, 0, -1}}) {
    engine::NavMeshPath path;
    // The path may end somewhere on the way, but it must not be complete. Otherwise there would be
    // a gap beside the blockage.
    engine::NavMesh::CalculatePath(play.Place(), blocked, engine::NavMesh::MaskOf(0), path);
    EXPECT_NE(path.Status(), engine::NavMeshPathStatus::Complete) << blocked.x;
  }
  for (ecs::GameEntity& blockage :
       play.Contexts().Game().GetGroup(ecs::GameMatcher::BlockagePresent()).GetEntities()) {
    blockage.IsLocked(false);
    blockage.IsComplete(true);
  }
  for (ecs::GameEntity& junk :
       play.Contexts().Game().GetGroup(ecs::GameMatcher::OutsideGarbagePresent()).GetEntities()) {
    // Not every heap has such a modifier, so it is asked for first. Switched off, the heaps no
    // longer cut holes into the player's mesh.
    if (junk.HasNavMeshPlayerModifier()) junk.NavMeshPlayerModifier()->Value->Enabled(false);
  }
  play.Run(4);
  // The mesh has to be rebuilt after blockages and heaps have changed, or the walk below would
  // still stop at them.
  play.Container().Resolve<world::INavigationService>().UpdatePlayerNavMesh();
  play.Run(0.5f);
  // Straight on through gate and doors, until the house ends.
  engine::PlayInputFile("0 drag 50% 20% 50% 40% 20");
  play.Run(15);
  const Vector3 end = play.Place();
  EXPECT_GT(end.z, 12);
  EXPECT_LT(end.z, 13.3f);
  // The drag of 20 seconds is still going on, so he keeps pushing against the wall and may slide a
  // little, but not get through.
  play.Run(1);
  EXPECT_LT(Distance(end, play.Place()), 0.6f);
  Vector3 ground;
  EXPECT_TRUE(engine::NavMesh::SamplePosition(end, 0.2f, engine::NavMesh::MaskOf(0), ground));
}

TEST_F(PlayTest, AKillWhileSavingLosesAtMostThatSave) {
  core::Uid player;
  {
    Play play(folder);
    player = play.Player().Uid()->Value;
    play.Run(6);
  }
  // The kill comes 0 to 14.3 milliseconds after loading, in steps of 1.3, so that it hits
  // different moments of a save.
  for (int moment = 0; moment < 12; ++moment) {
    // No Play exists in the parent at this point, so the child begins with its own game and shares
    // none that is running.
    const pid_t game = fork();
    ASSERT_GE(game, 0);
    if (game == 0) {
      Play play(folder);
      // Without a display five seconds pass in some milliseconds, so saving never rests long.
      std::thread killer([moment] {
        std::this_thread::sleep_for(std::chrono::microseconds(moment * 1300));
        kill(getpid(), SIGKILL);
      });
      // Never returns, so the child can't reach the checks below. The signal ends it without any
      // destructor, and nothing is saved on the way out.
      for (;;) play.Run(0.05f);
    }
    int status = 0;
    waitpid(game, &status, 0);
    // Makes sure that the child was ended by a signal. Had it exited by itself, the round would
    // prove nothing.
    ASSERT_TRUE(WIFSIGNALED(status));
    Play play(folder);
    EXPECT_EQ(play.Player().Uid()->Value, player) << moment;
    EXPECT_EQ(play.Money(), 10) << moment;
    EXPECT_EQ(play.log.Errors(), 0) << moment;
  }
}

TEST_F(PlayTest, ALostPlayerComesToTheEntrance) {
  Vector3 start;
  {
    Play play(folder);
    start = play.Place();
    // Far off the level and below the ground. The pause saves this place, so the next start has to
    // deal with it.
    play.Player().ReplacePosition({3000, -50, 0});
    engine::Application::Current().OnPaused().Raise();
  }
  Play play(folder);
  play.Run(6);
  EXPECT_LT(Distance(play.Place(), start), 0.5f);
  // Being back at the start isn't enough: he must also stand where walking is possible.
  engine::PlayInputFile("0 drag 50% 32% 50% 20% 2");
  play.Run(2);
  EXPECT_GT(Distance(play.Place(), start), 2);
}

TEST_F(PlayTest, WithoutAFolderTheGameIsPlayedUnsaved) {
  // A plain file takes the name of the folder that the game saves into, so that folder can't be
  // created.
  std::ofstream(folder.path / "renovation") << "in the way";
  Play play(folder);
  EXPECT_EQ(play.Money(), 10);
  EXPECT_THAT(play.Told(), HasSubstr("The game can't save"));
}

TEST_F(PlayTest, WhoseSaveCannotBeReadIsToldToStartAgain) {
  // Each start checks the balance it finds, adds 5 and runs long enough for a save. Three good
  // starts therefore see 10, 15 and 20.
  const auto startWith = [&](int64_t money) {
    Play play(folder);
    EXPECT_EQ(play.Money(), money);
    play.Container().Resolve<economy::ICurrencyService>().PlayerAdd({foundation::GlobalId(1), 5});
    play.Run(6);
    return play.Told();
  };
  EXPECT_EQ(startWith(10), "");
  EXPECT_EQ(startWith(15), "");
  const std::filesystem::path data = folder.path / "renovation/data";
  const auto swap = [&](const char* from, const char* to) {
    for (const char* file : {"Yard.data", "Yard.data.bak"}) {
      const std::filesystem::path path = data / file;
      std::filesystem::rename(path.string() + from, path.string() + to);
    }
  };
  swap("", ".kept");
  for (const char* file : {"Yard.data", "Yard.data.bak"}) {
    // Each link points to its own name, so opening it fails although the entry exists. That
    // differs from a missing save, which would be an ordinary new game.
    std::filesystem::create_symlink(file, data / file);  // leads nowhere
  }
  EXPECT_THAT(startWith(10), HasSubstr("Your progress is safe"));
  // Renaming replaces the links. The balance of 20 is the 15 of the second start plus its 5, so
  // nothing of the run in between has got into the kept save.
  swap(".kept", "");
  EXPECT_EQ(startWith(20), "");
}

TEST_F(PlayTest, ADiskThatFillsLaterIsToldAtTheFirstSaveThatFails) {
  Play play(folder);
  play.Run(6);
  EXPECT_EQ(play.Told(), "");
  // Waits for writes under way, so their temporary files are gone: creating a link fails where an
  // entry already exists.
  persistence::FinishSaves();
  for (const char* file : {"Yard.data.tmp", "generalState.data.tmp"}) {
    // Every write to /dev/full fails as on a full disk, while opening it works.
    std::filesystem::create_symlink("/dev/full", engine::DataFolder() / file);
  }
  play.Run(6);
  persistence::FinishSaves();
  // The write has failed by now, but the game needs frames to take notice and open the window.
  play.Run(0.1f);
  EXPECT_THAT(play.Told(), HasSubstr("The game can't save"));
}

// One settings file after the other is missing or cut off: the game starts, and all that the player
// has reached is there when they are back.
TEST_F(PlayTest, NoSettingsFileCostsProgress) {
  const foundation::GlobalId crowbar = config::IdNamed("crowbar");
  const auto countRepaired = [](Play& play) {
    return std::ranges::count_if(
        play.Contexts().Game().GetGroup(ecs::GameMatcher::RepairablePresent()).GetEntities(),
        [](const ecs::GameEntity& thing) { return thing.IsComplete(); });
  };
  ptrdiff_t repaired = 0;
  {
    Play play(folder);
    combat::CreateWeapon(play.Contexts().Weapon(), crowbar, 2, play.Player().Uid()->Value);
    for (ecs::GameEntity& thing :
         play.Contexts().Game().GetGroup(ecs::GameMatcher::RepairablePresent()).GetEntities()) {
      thing.IsComplete(true);
    }
    play.Run(6);
    repaired = countRepaired(play);
    EXPECT_GT(repaired, 0);
  }
  const auto saved = [&] { return engine::ReadFile(folder.path / "renovation/data/Yard.data"); };
  const std::filesystem::path assets = folder.path / "assets";
  // The files are damaged in a copy, so other tests keep whole assets.
  std::filesystem::copy(engine::AssetsFolder(), assets, std::filesystem::copy_options::recursive);
  std::vector<std::filesystem::path> files;
  for (const char* place : {"Configs", "RemoteConfigs"}) {
    for (const auto& entry : std::filesystem::directory_iterator(assets / place)) {
      if (entry.is_regular_file()) files.push_back(entry.path());
    }
  }
  // A directory is listed in no certain order. Sorting makes sure that the same file is cut off or
  // removed in each run of the test.
  std::ranges::sort(files);
  bool isCutOff = false;
  for (const std::filesystem::path& file : files) {
    const std::string content = engine::ReadFile(file), before = saved();
    isCutOff = !isCutOff;
    // Takes turns: the first file loses its second half, the second is removed, the third is cut
    // again.
    if (isCutOff) {
      engine::ReplaceFile(file, content.substr(0, content.size() / 2));
    } else {
      std::filesystem::remove(file);
    }
    {
      Play play(folder, assets);
      EXPECT_TRUE(play.Contexts().Game().PlayerEntity()) << file;
      play.Run(6);
      if (file.parent_path().filename() == "RemoteConfigs") {
        EXPECT_THAT(play.Told(), AnyOf(HasSubstr("damaged"), HasSubstr("could not start"))) << file;
        play.app.Quit();
        // Compared outside of the macro, so a failure names the file instead of printing two whole
        // saves. With damaged remote settings the save must stay as it was, byte for byte, even
        // after quitting.
        EXPECT_TRUE(saved() == before) << file;
      }
    }
    // Puts the file back before the next one is damaged, so that only one is broken at a time. The
    // game of this round has already ended.
    engine::ReplaceFile(file, content);
  }
  Play play(folder, assets);
  EXPECT_GE(play.Money(), 10) << "what could not be done is paid for";
  EXPECT_EQ(countRepaired(play), repaired);
  auto& tools = play.Container().Resolve<combat::IWeaponService>();
  EXPECT_EQ(tools.GetWeapon(play.Player().Uid()->Value, crowbar)->Level()->Value, 2);
  EXPECT_EQ(play.log.Errors(), 0);
}

}  // namespace
