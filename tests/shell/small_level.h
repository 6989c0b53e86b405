// The whole game in a small level of the test's own, without missions. The test walks the player
// about.
#pragma once

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <memory>
#include <string_view>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "world/location/location_view.h"

// From one start of the game to the next.
class Visit {
 public:
  // Steps up to 600 times 0.05, which is 30 seconds of game time, until the log has game_start and
  // the Splash scene is gone. One more second then lets the level settle before a test touches it.
  explicit Visit(const std::filesystem::path& folder, const std::string& location = "Yard")
      : app({.dataFolder = folder, .assetsFolder = folder / "assets"}) {
    StartGameIn(location);
    for (int i = 0; i < 600 && !(log.Has("game_start") && !engine::FindScene("Splash")); ++i) {
      Run(0.05f);
    }
    Run(1);
  }
  // Errors are counted before Quit, so what is logged while quitting isn't part of this check.
  ~Visit() {
    EXPECT_EQ(log.Errors(), 0);
    app.Quit();
  }

  void Run(float seconds) {
    // The limit is 0.001 rather than zero because repeated subtraction of 0.05 leaves a rounding
    // rest, which would cost an extra step. Run(1) makes 20 steps.
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
  }
  void Stand(engine::Vector3 place, float yaw = 0) {
    Player().NavMeshAgent()->Value->Warp(place);
    Player().Transform()->Value->Rotation(engine::Quaternion::Euler(0, yaw, 0));
  }

  template <class T>
  T& Get() {
    // The Game scene must be loaded, since the result of FindScene is dereferenced unchecked.
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  template <class T>
  std::vector<T*> All() {
    return Get<world::ILocationViewHolder>().Value()->All<T>();
  }
  ecs::GameContext& Game() { return Get<ecs::Contexts>().Game(); }
  ecs::GameEntity& Player() { return *Game().PlayerEntity(); }

  // Declared before app, so it is there while the application is built and still there when it is
  // destroyed.
  engine::LogCapture log;
  engine::Application app;
};

struct SmallLevel {
  // The texts of the level's objects and of its actions.
  SmallLevel(std::string_view objects, std::string_view actionGraph) {
    // The level's own files replace those of the copied assets. All of them must be written before
    // ComeBack, which starts the game on this folder.
    const std::filesystem::path assets = folder.path / "assets";
    std::filesystem::copy(engine::AssetsFolder(), assets, std::filesystem::copy_options::recursive);
    std::ofstream(assets / "Levels/Yard.json") << objects;
    std::ofstream(assets / "RemoteConfigs/ActionGraphData.json") << actionGraph;
    std::ofstream(assets / "RemoteConfigs/MissionsData.json")
        << R"({"dict": {"Yard": {"missions": []}}})";
    // They name an action of the Yard.
    engine::Json settings = *engine::Load<engine::Json>("RemoteConfigs/GameSettingsData");
    settings["Common"]["ShowRateAppOnCompleteActionId"] = nullptr;
    std::ofstream(assets / "RemoteConfigs/GameSettingsData.json") << settings.Write();
    ComeBack();
  }
  void ComeBack() {
    // The old visit has to end first. Assigning alone would build the new Visit while the old
    // application still ran on the same folder.
    visit.reset();
    visit = std::make_unique<Visit>(folder.path);
  }

  // Declared before visit and so destroyed after it, which means that the game quits while its
  // folder still exists.
  TemporaryFolder folder;
  std::unique_ptr<Visit> visit;
};
