/*
 * Checks what a location remembers: its district's level and experience, its state on disk, the
 * upgrade of old records and the start of its intro. Most save tests build a Playing, change
 * entities, let time pass, destroy it and build another, which shares nothing with the first but
 * the files in the fixture's temporary folder. Saves run over several steps, so a test has to pass
 * time after one has begun, or end the game by its events, before it looks at the files. One test
 * forks children and kills them at successive file calls to show that the two files on disk still
 * agree.
 */
#include <csignal>
#include <sys/wait.h>
#include <unistd.h>

#include "combat/weapons/weapon_operations.h"
#include "config/design_text.h"
#include "config/locations_base.h"
#include "persistence/dao/app_version_service.h"
#include "persistence/states/general_state.h"
#include "persistence/states/general_state_access.h"
#include "persistence/states/location_state_access.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/game_ecs_installer.h"
#include "runtime/core/system_category_service.h"
#include "runtime/core/uid_generator.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/failing_files.h"
#include "tests/world/world_fixture.h"
#include "world/location/location_service.h"
#include "world/location/location_state_systems.h"
#include "world/location/location_view.h"
#include "world/location/old_saves.h"
#include "world/location/start_intro_system.h"

namespace world {
namespace {

using core::Uid;
using ecs::GameEntity;
using ecs::LocationEntity;

// Only "Yard" is configured, with Money as its experience currency, so experience can be read from
// an ordinary wallet.
struct DistrictTest : economy::EconomyTest {
  DistrictTest() { locationsBase.Data.dict.Add("Yard", {.name = "Yard", .xpCurrency = Money}); }
  TemporaryDataFolder folder;
  config::LocationsBase locationsBase{appConfig};
  LocationService service{contexts.Location(), currencyService, locationsBase};
};

TEST_F(DistrictTest, TheCurrentOneMovesAndTheOthersStay) {
  LocationEntity& yard = service.GetOrCreateCurrent("Yard");
  EXPECT_EQ(&service.GetOrCreateCurrent("Yard"), &yard);
  yard.ReplaceLocationLevel(3);
  // "Farm" has no entry in locationsBase and still becomes current, at level 1.
  EXPECT_EQ(service.GetOrCreateCurrent("Farm").LocationLevel()->Value, 1);
  EXPECT_FALSE(yard.IsCurrent());
  service.GetOrCreateCurrent("Yard");
  EXPECT_EQ(service.Current(), &yard);
  EXPECT_EQ(service.CurrentLevel(), 3);
  // Going back to "Yard" has found the old entity, so there are two and not three.
  EXPECT_EQ(contexts.Location().GetEntities().size(), 2u);
}

TEST_F(DistrictTest, ExperienceFillsTheWalletAtMost) {
  LocationEntity& yard = service.GetOrCreateCurrent("Yard");
  // The wallet belongs to the district's Uid. With a limit of 10, 7 + 7 = 14 ends at 10.
  economy::SetLimit(currencyService.GetOrCreateWallet(yard.Uid()->Value, {}), Money, 10);
  service.AddDistrictXpToCurrent(7);
  service.AddDistrictXpToCurrent(7);
  EXPECT_EQ(currencyService.Get(yard, Money), 10);
}

TEST_F(DistrictTest, ItsLevelUnlocks) {
  struct QuarterSeconds : FakeTime {
    QuarterSeconds() { delta = 0.25f; }
  } time;
  UnlockByDistrictLevelSystem system(game, service, time);
  game.CreateEntity().AddLockedByDistrictLevel(2);
  game.CreateEntity().AddLockedByDistrictLevel(3);
  // No district is current yet at this first update, so the system has to cope without one.
  system.Update();
  service.GetOrCreateCurrent("Yard").ReplaceLocationLevel(2);
  system.Update();
  // Level 2 opens the entity that asks for 2 and leaves the one that asks for 3.
  EXPECT_EQ(game.GetGroup(ecs::GameMatcher::LockedByDistrictLevel()).Count(), 1);
}

// One run of a location's systems; a second one finds what the first saved.
struct Playing {
  // Starts a run in the order the systems need: the view is in the holder and the general state is
  // initialized before the location is loaded, and saving starts last. Game entities that a test
  // creates afterwards have a Uid without being given one.
  Playing() {
    auto& view = engine::NewObject("Location").AddComponent<LocationView>();
    view.locationName = "Yard";
    view.playerNavMeshSurface = view.trajectoryNavigation =
        view.Owner().AddComponent<engine::NavMeshSurface>();
    holder.Value(view);
    generalState.Initialize();
    load.Initialize();
    gameUid.Initialize();
    save.Initialize();
  }
  // Ends the run without writing what has changed since the last save. A test that wants its final
  // state on disk raises OnPaused or OnQuitting first.
  ~Playing() {
    save.TearDown();
    gameUid.TearDown();
  }
  // One frame of the given length. Cleanup may begin a save, and the application's step then
  // carries it on, so a save that begins here usually needs further calls to be finished.
  void Pass(float seconds) {
    time.delta = seconds;
    save.Cleanup();
    engine::Application::Current().Step(seconds);
  }

  // The members below hold references to those above, so the order of declaration matters:
  // contexts is made first and destroyed last.
  ecs::Contexts contexts;
  FakeTime time;
  struct : persistence::IAppVersionService {
    persistence::Version Version() const override { return {2, 0, 0}; }
  } version;
  LocationViewHolder holder;
  persistence::GeneralStateDao generalStateDao{version};
  persistence::GeneralState generalState{generalStateDao, "Yard"};
  persistence::LocationStateAccess locationStateAccess{
      contexts.Game(),      contexts.Wallet(),  contexts.Craft(),
      contexts.Action(),    contexts.Mission(), contexts.Location(),
      contexts.Attribute(), contexts.Buff(),    version};
  persistence::GeneralStateAccess generalStateAccess{contexts.Game(), contexts.Wallet(),
                                                     contexts.Location(), contexts.Blueprint(),
                                                     contexts.Weapon()};
  core::EventSystems events{contexts};
  struct : core::ISystemCategoryService {
    void Activate(core::ESystemCategory) override {}
    void Deactivate(core::ESystemCategory) override {}
  } categories;
  LoadLocationSystem load{
      holder, version, locationStateAccess, generalStateAccess, generalState, categories, events};
  GameUidEntitySystem gameUid{contexts.Game()};
  SaveLocationSystem save{
      time,         holder, version, locationStateAccess, generalStateAccess, generalStateDao,
      generalState, {},     nullptr};
};

// The folder belongs to the test and not to a run, so each Playing of one test finds the files of
// those before it.
struct LocationStateTest : testing::Test {
  TemporaryDataFolder folder;
  engine::Application app;
  engine::LogCapture log;
};

TEST_F(LocationStateTest, IsKeptEveryFiveSeconds) {
  Uid playerUid, districtUid;
  {
    Playing run;
    EXPECT_TRUE(run.locationStateAccess.IsLoaded);
    GameEntity& player = run.contexts.Game().CreateEntity();
    player.IsPlayer(true);
    player.AddLevel(4);
    player.AddPosition({1, 2, 3});
    playerUid = player.Uid()->Value;
    districtUid = CreateDistrict(run.contexts.Location(), "Yard").Uid()->Value;
    run.Pass(4.9f);
    EXPECT_FALSE(std::filesystem::exists(engine::DataFolder() / "Yard.data"));
    // 4.9 + 0.1 reaches the five seconds. The state is taken at this moment, so level 4 is what
    // the next run finds.
    run.Pass(0.1f);
    player.ReplaceLevel(5);  // too late for this save
    // These two short steps give the save that has begun the time to reach the disk.
    run.Pass(0.1f);
    run.Pass(0.1f);
  }
  {
    Playing run;
    const GameEntity* player = run.contexts.Game().PlayerEntity();
    ASSERT_NE(player, nullptr);
    EXPECT_EQ(player->Uid()->Value, playerUid);
    EXPECT_EQ(player->Level()->Value, 4);
    EXPECT_TRUE(player->IsLoaded());
    const LocationEntity* district = ecs::GetEntityWithName(run.contexts.Location(), "Yard");
    ASSERT_NE(district, nullptr);
    EXPECT_EQ(district->Uid()->Value, districtUid);
    // The district had the last Uid of the first run. New ones must go on above the loaded ones,
    // or two entities would share a Uid.
    EXPECT_GT(uint32_t{run.contexts.Game().CreateEntity().Uid()->Value}, uint32_t{districtUid});
  }
  EXPECT_EQ(log.Errors(""), 0);
}

TEST(OldSaves, GoOnAtTheSameMission) {
  using config::IdNamed;
  // done holds the actions already in the record, tidy those the upgrade has to append. A record
  // at mission 31 moves to 32 and gains "clearKitchen"; one at 30 keeps its index, and gains the
  // action only if "cleanKitchenFloor" was done.
  struct Case {
    int before, after;
    std::vector<const char*> done, tidy;
  };
  for (const auto& [before, after, done, tidy] : {
           Case{30, 30, {}, {}},
           {30, 30, {"cleanKitchenFloor"}, {"clearKitchen"}},
           {31, 32, {}, {"clearKitchen"}},
           {50, 52, {"cleanBedroomWalls"}, {"clearKitchen", "clearLivingRoom", "clearBedroom"}},
           {62, 67, {}, {"clearKitchen", "clearLivingRoom", "clearBedroom", "clearMachines"}},
       }) {
    persistence::LocationStateVo record;
    record.Mission.Index = before;
    for (const char* action : done) record.Actions.GlobalIdSet.push_back(IdNamed(action));
    BringUpToDate(record);
    EXPECT_EQ(record.Mission.Index, after);
    std::vector<foundation::GlobalId> expected;
    for (const char* action : done) expected.push_back(IdNamed(action));
    // The order counts in the comparison: old actions stay in front and the added ones follow.
    for (const char* action : tidy) expected.push_back(IdNamed(action));
    EXPECT_EQ(record.Actions.GlobalIdSet, expected) << before;
  }
  // A record whose mission index was never set must not be given one.
  persistence::LocationStateVo none;
  BringUpToDate(none);
  EXPECT_FALSE(none.Mission.Index);
}

TEST_F(LocationStateTest, OldPlayersWithoutIncomeGetWhatTheWayThereCostsOnce) {
  using config::IdNamed;
  const int64_t money = IdNamed("money");
  const decltype(Playing::version) version;
  // Only the first case gets money: the second already has an income from its juice stand, and the
  // third has a newer revision.
  struct Case {
    int revision;
    const char* done;
    bool gets;
  };
  for (const auto& [revision, done, gets] :
       {Case{0, "openGate", true}, {0, "buyJuiceStand", false}, {1, "openGate", false}}) {
    SCOPED_TRACE(std::to_string(revision) + " " + done);
    persistence::LocationStateVo record;
    record.Revision = revision;
    record.Player.Uid = Uid(7);
    record.Player.Level = 1;
    // The wallet of Uid 6 is a decoy with 1. The player's own starts with 2, so more than 2 in it
    // means that he was paid.
    record.Wallets = {{Uid(6), {money}, {1}}, {Uid(7), {money}, {2}}};
    record.Actions.GlobalIdSet = {IdNamed(done)};
    persistence::LocationStateDao dao("Yard", version);
    const auto moneyAfterwards = [&] {
      Playing run;
      const auto* wallet = GetEntityWithUid(run.contexts.Wallet(), Uid(7));
      const int64_t held = wallet ? wallet->Currencies()->Value.At(money) : 0;
      // The amount is read before this step. The step is still needed, because the end of the game
      // is only written for a run that has had a frame.
      run.Pass(1);
      app.OnQuitting().Raise();
      return held;
    };
    dao.Save(record);
    const int64_t held = moneyAfterwards();
    EXPECT_EQ(held > 2, gets) << held;
    // The second run loads what the first wrote on quitting; a payment made again would raise the
    // amount.
    EXPECT_EQ(moneyAfterwards(), held) << "once";
  }
}

TEST_F(LocationStateTest, TheLastStateIsWrittenWhenTheGameEnds) {
  // The temporary run lives until the end of the return statement, and the level is copied out
  // before it is destroyed.
  const auto level = [] { return Playing().contexts.Game().PlayerEntity()->Level()->Value; };
  {
    Playing run;
    GameEntity& player = run.contexts.Game().CreateEntity();
    player.IsPlayer(true);
    player.AddLevel(4);
    app.OnPaused().Raise();  // too early: it has not run yet
    EXPECT_FALSE(std::filesystem::exists(engine::DataFolder() / "Yard.data"));
    run.Pass(1);
    app.OnPaused().Raise();
    // Nothing saves after this change, so the pause's level 4 is what remains.
    player.ReplaceLevel(5);
  }
  EXPECT_EQ(level(), 4);
  {
    Playing run;
    run.Pass(1);
    run.contexts.Game().PlayerEntity()->ReplaceLevel(6);
    // Quitting has to write level 6 by itself, as no time passes after it and the run is destroyed
    // at once.
    app.OnQuitting().Raise();
  }
  EXPECT_EQ(level(), 6);
}

// A tool and what it has cost lie in two files, which are never replaced at once.
TEST_F(LocationStateTest, AKillAtAnyWritingCallKeepsBothFilesTogether) {
  // Gives the player and his tool the same level and saves both. As they lie in different files,
  // equal levels after loading show that the files belong together.
  const auto reach = [](Playing& run, int32_t level) {
    run.contexts.Game().PlayerEntity()->ReplaceLevel(level);
    run.contexts.Weapon().GetEntities()[0].ReplaceLevel(level);
    run.Pass(5);
    run.Pass(0.2f);
    persistence::FinishSaves();
  };
  // The player's level, when his tool has the same.
  const auto reached = []() -> std::optional<int32_t> {
    Playing run;
    const int32_t level = run.contexts.Game().PlayerEntity()->Level()->Value;
    const auto tools = run.contexts.Weapon().GetEntities();
    if (tools.size() != 1 || tools[0].Level()->Value != level) return std::nullopt;
    return level;
  };
  {
    Playing run;
    GameEntity& player = run.contexts.Game().CreateEntity();
    player.IsPlayer(true);
    combat::CreateWeapon(run.contexts.Weapon(), 7, 1, player.Uid()->Value)
        .AddUid(core::UidGenerator::Next());
    reach(run, 1);
    reach(run, 2);
  }
  int32_t before = 2;
  int turn = 0;
  // Each turn kills a child one file call later than the turn before. The loop ends with the first
  // child that gets through both saves and exits normally, as by then every call has had its kill.
  for (bool isKilled = true; isKilled; ++turn) {
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
      Playing run;
      // Made after the run has loaded, so that only the calls of the two saves are counted.
      const FailingFiles killing(turn, FailingFiles::Fate::Kill);
      reach(run, before + 1);
      reach(run, before + 2);
      // Leaves without running destructors, so the child can't clean up the folder its parent
      // still uses.
      _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    isKilled = WIFSIGNALED(status);
    const std::optional<int32_t> now = reached();
    ASSERT_TRUE(now) << "killed at call " << turn;
    // A kill may keep the old state or let a new one through, but must not lead back behind what
    // was already reached. The next child goes on from there.
    EXPECT_GE(*now, before);
    before = *now;
  }
  // Guards against a loop that ended early because no kill took effect.
  EXPECT_GT(turn, 10);

  // Either file alone may also be damaged, and one of them be lost altogether.
  const auto remove = [](const char* name) {
    std::filesystem::remove(engine::DataFolder() / name);
  };
  // After each loss a new run must still find a player and a single tool of the same level in what
  // is left.
  for (const char* name : {"generalState.data", "generalState.data.bak", "Yard.data"}) {
    remove(name);
    EXPECT_TRUE(reached()) << name;
  }
}

// Storage may still be locked, or another program hold a file.
TEST_F(LocationStateTest, NothingIsSavedWhenProgressCouldNotBeRead) {
  // Plays one session at the given level, with a periodic save and one on quitting, and returns
  // the level it found at the start, or 0 for a new player.
  const auto play = [&](int32_t level) {
    Playing run;
    GameEntity* player = run.contexts.Game().PlayerEntity();
    if (!player) {
      player = &run.contexts.Game().CreateEntity();
      player->IsPlayer(true);
    }
    const int32_t before = player->HasLevel() ? player->Level()->Value : 0;
    player->ReplaceLevel(level);
    run.Pass(5);
    run.Pass(0.2f);
    app.OnQuitting().Raise();
    persistence::FinishSaves();
    return before;
  };
  play(1);
  // The second session also leaves a .bak beside each file, which swap needs, since renaming a
  // file that isn't there throws.
  play(2);
  namespace fs = std::filesystem;
  for (const char* name : {"generalState.data", "Yard.data"}) {
    SCOPED_TRACE(name);
    const fs::path file = engine::DataFolder() / name;
    const auto swap = [&](const char* from, const char* to) {
      for (const char* suffix : {"", ".bak"}) {
        const std::string path = file.string() + suffix;
        if (*to) fs::rename(path, path + to);
        // A link to itself exists but can't be opened. That is a read error and differs from a
        // missing file, which would rightly count as a new game.
        if (*to) fs::create_symlink(path, path);
        if (*from) fs::remove(path), fs::rename(path + from, path);
      }
    };
    swap("", ".kept");
    // The session finds no player, makes one at level 7 and tries to save it twice; neither
    // attempt may reach the disk.
    play(7);
    EXPECT_TRUE(persistence::IsProgressLeftUnread()) << "the player is told";
    swap(".kept", "");
    // Finding 2 and not 7 proves that the real progress survived. Playing at 2 again leaves the
    // same start for the next file.
    EXPECT_EQ(play(2), 2);
  }
}

TEST_F(LocationStateTest, LeavingEndsASaveInTime) {
  {
    Playing run;
    // Cleanup alone begins the save. Without a step of the application it can't finish, so the
    // destructor's TearDown meets it half done and cancels it.
    run.time.delta = 5;
    run.save.Cleanup();
  }
  EXPECT_FALSE(std::filesystem::exists(engine::DataFolder() / "Yard.data"));
  EXPECT_TRUE(log.Has("[SaveLocationSystem] Save operation canceled"));
}

TEST_F(LocationStateTest, TheIntroIsPlayedOnceBeforeTheTutorial) {
  struct : IJoystickTutorial {
    void ShowTutorialView() override { ++shown; }
    int shown = 0;
  } tutorial;
  core::ProjectCommandBuffer buffer;
  LocationViewHolder holder;
  auto& view = engine::NewObject("Location").AddComponent<LocationView>();
  view.playerNavMeshSurface = view.trajectoryNavigation =
      view.Owner().AddComponent<engine::NavMeshSurface>();
  holder.Value(view);
  StartIntroCommandSystem system(buffer, holder, &tutorial);
  const auto start = [&] {
    // Two commands in one update must start only one intro or tutorial.
    buffer.Create<core::StartIntroCmd>();
    buffer.Create<core::StartIntroCmd>();
    system.Update();
    return tutorial.shown;
  };
  EXPECT_EQ(start(), 1);

  auto& intro = view.Owner().AddComponent<engine::TimelinePlayer>();
  intro.duration = 1;
  view.introPlayable = intro;
  // The intro runs first, so the count stays at 1 until it is over.
  EXPECT_EQ(start(), 1);
  // 12 steps of 0.1 s make 1.2 s, past the intro's length of 1 s. The count rises by one although
  // there were two commands.
  for (int frame = 0; frame < 12; ++frame) app.Step(0.1f);
  EXPECT_EQ(tutorial.shown, 2);
}

}  // namespace
}  // namespace world
