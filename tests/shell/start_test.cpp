// The whole game, from its first frame.
#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/scene.h"
#include "engine/storage.h"
#include "engine/ui/button.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scope.h"
#include "runtime/ecs/systems.h"
#include "services/remote_logger.h"
#include "shell/startup/project_configs.h"
#include "shell/startup/scene_service.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "ui/game/game_window_controller.h"
#include "ui/startup/loading_progress.h"
#include "ui/startup/ok_modal_window.h"
#include "world/location/location_view.h"

namespace {

using testing::ElementsAre;

struct Game {
  // The publisher is set before StartGameIn, so that the start already finds the slow one. The log
  // comes before app among the members and so hears the application from its construction on.
  explicit Game(const TemporaryFolder& folder, content::StartOptions options = {})
      : app({.dataFolder = folder.path}) {
    // Late enough that the game waits for it.
    auto publisher = std::make_shared<engine::PublisherStandIn>();
    publisher->initializationSeconds = 0.55;
    engine::Publisher(publisher);
    StartGameIn("Yard", options);
  }

  // A frame is a tenth of a second here, so Run(60) plays six seconds.
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) app.Step(0.1f);
  }
  template <class T>
  T& Find(const char* scene = nullptr) {
    // Without a scene name the project's container is asked. With one the scene must be loaded
    // already, as the pointer is dereferenced unchecked.
    return (scene ? di::GetSceneContainer(*engine::FindScene(scene)) : di::ProjectContainer())
        .Resolve<T>();
  }
  // False in three cases: the scene isn't there, it has no SceneScope, or its scope has no
  // container yet. A test that needs a scene's container can poll this first.
  bool IsAwake(const char* name) {
    const engine::Scene* scene = engine::FindScene(name);
    const auto* scope = scene ? scene->FindComponent<di::SceneScope>() : nullptr;
    return scope && scope->Container();
  }
  bool IsLoading() { return Find<ui::ILoadingProgressHolder>().Value() != nullptr; }
  // The steps begun so far, in order, without what waits beside them.
  std::vector<std::string> Steps() const {
    std::vector<std::string> steps;
    for (const auto& line : log.Messages()) {
      constexpr std::string_view Prefix = "[ProgressProcessor] ";
      if (!line.message.starts_with(Prefix)) continue;
      // What follows the prefix is cut at its first colon, so "[ProgressProcessor] A: b" gives
      // "A". Without a colon find returns npos and the whole rest is kept.
      const std::string step = line.message.substr(Prefix.size());
      steps.push_back(step.substr(0, step.find(':')));
    }
    return steps;
  }

  engine::LogCapture log;
  engine::Application app;
};

// Both launches share one folder. The inner block destroys the first game before the second is
// made, so the second starts from what the first left behind.
TEST(Start, FirstLaunchTellsTheStoryAndLaterOnesDoNot) {
  const TemporaryFolder folder;
  {
    Game game(folder);
    game.Run(2);
    EXPECT_EQ(engine::ActiveScene().Name(), "Splash");
    float progress = 0;
    int frames = 0;
    // The first five frames run whether or not a loading window is there, so the loop can't end
    // before loading has begun. After that it ends with the window, or after 200 frames.
    for (; frames < 200 && (frames < 5 || game.IsLoading()); ++frames) {
      game.Run(1);
      const auto loading = game.Find<ui::ILoadingProgressHolder>().Value();
      // Once the window is gone the last progress seen is kept, and that is what must have come
      // close to 1 below.
      if (!loading) continue;
      EXPECT_GE(loading->Progress(), progress);
      progress = loading->Progress();
    }
    EXPECT_GT(progress, 0.99f);
    // ElementsAre wants exactly these steps in this order, so a step that is added, dropped or
    // moved in the loading sequence has to be changed here too.
    EXPECT_THAT(
        game.Steps(),
        ElementsAre("OpenWindowProcess<ui.LoadingWindow>", "SetBackgroundPriorityProcess",
                    "ParallelProcess", "OrvaneWaitInitializeProcess", "ParallelProcess",
                    "SetActiveSceneProcess", "SceneUnloadProcess", "StartPlayableIntroProcess",
                    "ActionProcess", "ActionProcess", "ResourceUnloadProcess",
                    "RunActiveSceneScopesProcess", "ScheduleIntervalFrameProcess",
                    "ScheduleDelayProcess", "CloseWindowProcess<ui.LoadingWindow>",
                    "SetBackgroundPriorityProcess"));
    EXPECT_EQ(game.log.Errors(), 0);
  }
  // The folder has been started from once, so the steps of the intro are missing from this list.
  Game game(folder);
  game.Run(60);
  EXPECT_THAT(
      game.Steps(),
      ElementsAre("OpenWindowProcess<ui.LoadingWindow>", "SetBackgroundPriorityProcess",
                  "ParallelProcess", "LoadingProcess", "LoadingProcess", "SetActiveSceneProcess",
                  "SceneUnloadProcess", "RunActiveSceneScopesProcess",
                  "ScheduleIntervalFrameProcess", "ScheduleDelayProcess",
                  "CloseWindowProcess<ui.LoadingWindow>", "SetBackgroundPriorityProcess"));
  EXPECT_EQ(engine::ActiveScene().Name(), "Yard");
  EXPECT_EQ(engine::FindScene("Splash"), nullptr);
  EXPECT_TRUE(game.Find<ui::IProjectWindowController>().OpenedWindows().empty());
  const auto& opened = game.Find<ui::IGameWindowController>("Yard").OpenedWindows();
  ASSERT_FALSE(opened.empty());
  EXPECT_EQ(opened[0]->Name(), "Hud");
  const std::string events = engine::ReadFile(folder.path / "renovation" / "analytics.log");
  // The count is 2 because the first launch reached game_start in the same folder.
  EXPECT_THAT(events, testing::HasSubstr("game_start  count=2"));
  EXPECT_EQ(game.log.Errors(), 0);
}

TEST(Start, CanBeQuitAtAnyFrame) {
  for (const bool isFirstLaunch : {true, false}) {
    // Every frame from 0 to 15 is tried, where loading changes fastest, then each twelfth: 27, 39
    // and so on up to 99. Each try has a new folder, so none sees what another has saved.
    for (int frames = 0; frames < 100; frames += frames < 15 ? 1 : 12) {
      const TemporaryFolder folder;
      // A short-lived game of two frames uses up the first launch, so the one below takes the way
      // without the intro.
      if (!isFirstLaunch) Game(folder).Run(2);
      Game game(folder);
      game.Run(frames);
      game.app.Quit();
      EXPECT_EQ(game.log.Errors(), 0) << "after " << frames << " frames";
    }
  }
}

TEST(Start, RefusesToLoadTwice) {
  const TemporaryFolder folder;
  Game game(folder);
  game.Run(5);
  // No frame runs between this count and the one at the end, so a difference could only come from
  // the second call itself.
  const size_t steps = game.Steps().size();
  game.Find<shell::ISceneService>().LoadGameFromSplash();
  // The error names the load that is still running. It is the one with the intro because the
  // folder is new.
  EXPECT_EQ(game.log.Errors("Execute load before previous load 'LoadGameFromSplashWithIntro'"), 1);
  EXPECT_EQ(game.Steps().size(), steps);
}

TEST(Start, PlayersGetNoDeveloperSettings) {
  const TemporaryFolder folder;
  content::StartOptions players;
  players.buildSetting.buildType = core::EBuildType::Release;
  Game game(folder, players);
  // The bindings of the project are asked for without running a frame, so they must be there as
  // soon as StartGameIn returns.
  EXPECT_FALSE(game.Find<shell::IProjectConfigs>().SkipIntro());
  EXPECT_THROW(game.Find<shell::IDebugSettingsBase>(), di::UnknownContractException);
  // The filter isn't part of the Game and outlives it, so it is set back to All for the tests that
  // follow.
  engine::SetLogFilter(engine::LogFilter::All);
}

TEST(Start, OnlyPlayersSendTheirLog) {
  for (const auto buildType : {core::EBuildType::Release, core::EBuildType::Debug}) {
    const TemporaryFolder folder;
    const auto settings =
        engine::Load<services::RemoteLoggerSettings>("Configs/RemoteLoggerSettings");
    // Set before the Game is made, and to this very machine, so that a Release build under test
    // doesn't send its log to a real server.
    settings->host = "http://127.0.0.1:1";
    content::StartOptions options;
    options.buildSetting.buildType = buildType;
    Game game(folder, options);
    // The cast gives null when the interface is bound to some other logger, so the comparison
    // holds for both builds: a RemoteLogger in Release, and none in Debug.
    EXPECT_EQ(
        dynamic_cast<services::RemoteLogger*>(&game.Find<services::IRemoteLogger>()) != nullptr,
        buildType == core::EBuildType::Release);
  }
  engine::SetLogFilter(engine::LogFilter::All);
}

// All of them at once, whoever finds several missing.
TEST(Start, EveryBindingOfEveryScopeCanBeMade) {
  const TemporaryFolder folder;
  Game(folder).Run(2);
  Game game(folder);
  std::string failures;
  // Failures are gathered in one string instead of being expected one by one, so a single run
  // names them all with their scope.
  const auto check = [&](const char* scope, di::Container& container) {
    for (const std::string& failure : container.CreateAll()) {
      failures += std::string("\n") + scope + ": " + failure + "\n";
    }
  };
  check("Project", di::ProjectContainer());
  // The order is that of the start: Splash is unloaded on the way to the Yard, so it has to be
  // checked first. Each scene gets up to 60 frames to awake.
  for (const char* scene : {"Splash", "Game", "Yard"}) {
    for (int frame = 0; frame < 60 && !game.IsAwake(scene); ++frame) game.Run(1);
    if (game.IsAwake(scene)) check(scene, di::GetSceneContainer(*engine::FindScene(scene)));
  }
  // Exceptions that were only logged, and not returned by CreateAll, count as failures too.
  for (const auto& line : game.log.Messages()) {
    if (line.type == engine::LogType::Exception) failures += line.message + "\n";
  }
  EXPECT_EQ(failures, "");
  // A scene that didn't awake is skipped above without a word, so this makes sure that the Yard
  // really was checked.
  EXPECT_TRUE(game.IsAwake("Yard"));
}

// Three starts share a folder: a good one that saves, one that is broken on purpose, and a good
// one again. The last must find the player of the first, which shows that the broken start didn't
// overwrite him.
TEST(Start, AFailureIsToldToThePlayerAndSavesNothing) {
  const TemporaryFolder folder;
  core::Uid player;
  const auto readPlayer = [](Game& game) {
    return game.Find<ecs::GameContext>("Game").PlayerEntity()->Uid()->Value;
  };
  {
    Game game(folder);
    game.Run(200);
    player = readPlayer(game);
  }
  // Read only after the first game is destroyed, so it holds whatever was written at the end as
  // well.
  const std::string saved = engine::ReadFile(folder.path / "renovation" / "data" / "Yard.data");
  {
    Game game(folder);
    while (!engine::FindScene("Yard")) game.Run(1);
    // Frames are run singly until the scene appears, so the player is taken away in the very frame
    // it is found, before PlayerInitializeSystem looks for him.
    engine::FindScene("Yard")->FindComponent<world::LocationView>()->player = nullptr;
    game.Run(200);
    EXPECT_EQ(game.log.Errors("the Location names no player"), 1);
    EXPECT_EQ(game.log.Errors("PlayerInitializeSystem failed"), 1);
    // The total is checked besides the two messages, so a failed start may not cause any further
    // errors.
    EXPECT_EQ(game.log.Errors(), 2);
    EXPECT_FALSE(game.log.Has("game_start"));
    const auto& windows = game.Find<ui::IProjectWindowController>().OpenedWindows();
    ASSERT_EQ(windows.size(), 1u);
    EXPECT_EQ(windows[0]->Name(), "OkModal");
    EXPECT_FALSE(game.app.QuitRequested());
    // The window alone must not end the game. Only closing it asks to quit, and ten frames give
    // that time to happen.
    game.Find<ui::OkModalView>().closeBtn->OnClick().Raise();
    game.Run(10);
    EXPECT_TRUE(game.app.QuitRequested());
  }
  EXPECT_EQ(engine::ReadFile(folder.path / "renovation" / "data" / "Yard.data"), saved);
  Game game(folder);
  game.Run(60);
  EXPECT_EQ(readPlayer(game), player);
}

// The story is on the screen then, above everything.
TEST(Start, AFailureOfTheFirstStartIsSeenToo) {
  const TemporaryFolder folder;
  Game game(folder);
  while (!engine::FindScene("Yard")) game.Run(1);
  engine::FindScene("Yard")->FindComponent<world::LocationView>()->player = nullptr;
  // Forty seconds instead of twenty, as the intro runs on this first launch.
  game.Run(400);
  const auto& windows = game.Find<ui::IProjectWindowController>().OpenedWindows();
  ASSERT_EQ(windows.size(), 1u);
  EXPECT_EQ(windows[0]->Name(), "OkModal");
  EXPECT_FALSE(game.app.QuitRequested());
  // The tap goes through the input and not straight to the button as in the test above. It only
  // arrives if the message really lies above the story.
  engine::PlayInputFile("0 tap 50% 3%");
  game.Run(10);
  EXPECT_TRUE(game.app.QuitRequested());
}

TEST(Start, SystemsActInTheOrderOfTheLists) {
  const TemporaryFolder folder;
  Game(folder).Run(2);
  Game game(folder);
  game.Run(20);
  std::vector<std::string> names;
  // Local leaves out the systems of the parent containers, so the list is the Game scene's own in
  // the order of its bindings.
  for (const ecs::ISystem* system :
       di::GetSceneContainer(*engine::FindScene("Game")).All<ecs::ISystem>(di::Lookup::Local)) {
    names.push_back(engine::TypeName(typeid(*system)));
  }
  // An assertion that ends the test, because the lines below index the first two names and step
  // back two from the end.
  ASSERT_GT(names.size(), 4);
  EXPECT_EQ(names[0], "TimeProviderSystem");
  EXPECT_EQ(names[1], "SystemCategoryService");
  EXPECT_LT(std::ranges::find(names, "InitializeInputSystem"),
            std::ranges::find(names, "MoveVelocitySystem"));
  EXPECT_THAT(std::vector(names.end() - 2, names.end()),
              ElementsAre("CleanupSystems", "EventSystems"));
}

}  // namespace
