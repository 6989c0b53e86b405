// The running game without drawing: its start, and what one frame costs while nobody plays.
#include <filesystem>

#include "benchmarks/measure.h"
#include "content/scenes.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scope.h"

namespace {

constexpr float Frame = 1.0f / 60;

struct YardGame {
  YardGame() : app({.dataFolder = folder}) {
    content::StartGame({});
    engine::SetLogFilter(engine::LogFilter::ErrorsOnly);
  }
  ~YardGame() {
    app.Quit();
    std::filesystem::remove_all(folder);
  }
  ecs::GameContext* World() {
    engine::Scene* game = engine::FindScene("Game");
    if (!game || !game->FindComponent<di::SceneScope>()) return nullptr;  // its scope sleeps
    return &di::GetSceneContainer(*game).Resolve<ecs::Contexts>().Game();
  }

  std::filesystem::path folder = std::filesystem::temp_directory_path() / "renovation-bench";
  engine::Application app;
};

// To the frame in which the player stands in the yard; the start's own waits pass in no time here.
void StartToFirstFrame(benchmark::State& state) {
  for (auto _ : state) {
    YardGame game;
    for (int frame = 0; frame < 3000; ++frame) {
      game.app.Step(Frame);
      ecs::GameContext* world = game.World();
      if (world && world->PlayerEntity()) break;
    }
  }
}
BENCHMARK(StartToFirstFrame)->Unit(benchmark::kMillisecond)->Iterations(5);

void YardFrame(benchmark::State& state) {
  YardGame game;
  for (int frame = 0; frame < 1200; ++frame) game.app.Step(Frame);
  ecs::GameContext& world = *game.World();
  while (world.GetEntities().size() < 300) {
    ecs::GameEntity& entity = world.CreateEntity();
    engine::SceneObject& object = engine::NewObject("Thing");
    entity.AddTransform(object.Transform());
    entity.AddPosition({});
    entity.AddRotation({});
  }
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(YardFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
