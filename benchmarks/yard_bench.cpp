// The running game without drawing: its start, and what one frame costs while nobody plays.
#include <chrono>
#include <filesystem>

#include "benchmarks/measure.h"
#include "combat/damage/damage.h"
#include "config/design_text.h"
#include "economy/currency_drop_service.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/audio.h"
#include "engine/display.h"
#include "engine/gfx/draw_list.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/transform.h"
#include "presentation/characters/ai_ep.h"
#include "presentation/garbage/garbage_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/damage_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scope.h"
#include "tests/shell/start_game.h"

namespace {

constexpr float Frame = 1.0f / 60;

struct YardGame {
  explicit YardGame(const engine::ApplicationOptions& options = {.dataFolder = folder})
      : app(options) {
    StartGameIn("Yard");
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

  static inline const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / "renovation-bench";
  engine::Application app;
};

// To the frame in which the player stands in the yard; the start's own waits pass in no time here.
template <class Step>
void RunToFirstFrame(YardGame& game, Step step) {
  for (int frame = 0; frame < 3000; ++frame) {
    step();
    ecs::GameContext* world = game.World();
    if (world && world->PlayerEntity()) break;
  }
}

void StartToFirstFrame(benchmark::State& state) {
  const bool cold = state.range(0) == 1;
  for (auto _ : state) {
    if (cold) engine::AssetsFolder({});  // forgets what was loaded
    YardGame game;
    RunToFirstFrame(game, [&] { game.app.Step(Frame); });
  }
}
BENCHMARK(StartToFirstFrame)
    ->ArgName("cold")
    ->Arg(1)
    ->Arg(0)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);

// How long the loading window stands still, as players have it.
void LongestFrameOfStart(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  for (auto _ : state) {
    engine::AssetsFolder({});
    // Not headless: else what has a thread of its own would be part of the frame.
    YardGame game({.dataFolder = YardGame::folder, .headless = false, .loadingSlice = 0.008});
    std::vector<engine::CanvasLayer> layers;
    std::chrono::duration<double> longest{};
    RunToFirstFrame(game, [&] {
      const Clock::time_point begin = Clock::now();
      game.app.Step(Frame);
      // All that is written appears, whatever the machine takes to draw it.
      if (engine::GetCanvasPainter()) engine::GetCanvasPainter()(layers);
      longest = std::max<std::chrono::duration<double>>(longest, Clock::now() - begin);
    });
    state.SetIterationTime(longest.count());
  }
}
BENCHMARK(LongestFrameOfStart)->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();

// The player stands in the yard, and nothing happens.
void RunUntilQuiet(YardGame& game) {
  for (int frame = 0; frame < 1200; ++frame) game.app.Step(Frame);
  // Where it can be heard, sound is mixed beside the frame.
  engine::PauseAudio(true);
}

void DrawnYardFrame(benchmark::State& state) {
  YardGame game;
  std::unique_ptr<engine::Display> display;
  try {
    display = engine::Display::Offscreen({360, 640});
  } catch (const engine::DisplayError& error) {
    return state.SkipWithError(error.what());
  }
  display->Drawing(false);
  RunUntilQuiet(game);
  display->Drawing(true);
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(DrawnYardFrame)->Unit(benchmark::kMillisecond);

// Nearly all of its entities stand still.
void YardFrame(benchmark::State& state) {
  YardGame game;
  RunUntilQuiet(game);
  ecs::GameContext& world = *game.World();
  while (world.GetEntities().size() < static_cast<size_t>(state.range(0))) {
    ecs::GameEntity& entity = world.CreateEntity();
    engine::SceneObject& object = engine::NewObject("Thing");
    entity.AddTransform(object.Transform());
    entity.AddPosition({});
    entity.AddRotation({});
  }
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(YardFrame)->ArgName("entities")->Arg(300)->Arg(3000)->Unit(benchmark::kMicrosecond);

// It rests on the screen where it would steer.
void YardFrameWithThumb(benchmark::State& state) {
  YardGame game;
  RunUntilQuiet(game);
  engine::Input::Source([](std::vector<engine::InputEvent>& events) {
    events.push_back({engine::InputEvent::Type::TouchDown, {360, 300}});
  });
  game.app.Step(Frame);
  engine::Input::Source({});
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(YardFrameWithThumb)->Unit(benchmark::kMicrosecond);

// They have nothing to do.
void YardFrameWithPeople(benchmark::State& state) {
  YardGame game;
  RunUntilQuiet(game);
  const engine::Template<presentation::VersatileWorkerEp> worker("VersatileWorker");
  for (int i = 0; i < state.range(0); ++i) {
    const engine::Vector3 place{static_cast<float>(i % 10) - 5, 0, static_cast<float>(i / 10)};
    core::Initialize(engine::Instantiate(worker, {.position = place}), *game.World());
  }
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(YardFrameWithPeople)->ArgName("people")->Arg(30)->Unit(benchmark::kMicrosecond);

// Nobody picks them up.
void YardFrameWithLoot(benchmark::State& state) {
  YardGame game;
  RunUntilQuiet(game);
  auto& drops =
      di::GetSceneContainer(*engine::FindScene("Game")).Resolve<economy::ICurrencyDropService>();
  constexpr foundation::GlobalId Wood = 2;
  for (int i = 0; i < state.range(0); ++i) {
    drops.DropOnGround({Wood, 1}, {static_cast<float>(i % 40) - 20, 0, static_cast<float>(i / 40)});
  }
  bench::Measure(state, [&] { game.app.Step(Frame); });
}
BENCHMARK(YardFrameWithLoot)->ArgName("piles")->Arg(0)->Arg(1000)->Unit(benchmark::kMicrosecond);

// A coin in every frame flies from the player to what he pays.
void YardFrameWithPayment(benchmark::State& state) {
  YardGame game;
  for (int frame = 0; frame < 1200; ++frame) game.app.Step(Frame);
  di::Container& services = di::GetSceneContainer(*engine::FindScene("Game"));
  ecs::GameContext& world = *game.World();
  const ecs::GameEntity& player = *world.PlayerEntity();
  ecs::GameEntity& paid = world.CreateEntity();
  paid.AddTransform(engine::NewObject("Paid").Transform());
  constexpr config::CurrencyAmount Coin{1, 1};
  services.Resolve<economy::ICurrencyService>().Add(player, {Coin.id, 1'000'000'000});
  auto& drops = services.Resolve<economy::ICurrencyDropService>();
  bench::Measure(state, [&] {
    for (int i = 0; i < state.range(0); ++i) drops.Move(player, paid, Coin);
    game.app.Step(Frame);
  });
}
BENCHMARK(YardFrameWithPayment)->ArgName("coins")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// Junk everywhere, and hands full of work.
void YardFrameWithGarbage(benchmark::State& state) {
  YardGame game;
  RunUntilQuiet(game);
  ecs::Contexts& contexts =
      di::GetSceneContainer(*engine::FindScene("Game")).Resolve<ecs::Contexts>();
  ecs::GameContext& world = contexts.Game();
  const engine::Template<presentation::OutsideGarbageEp> heap("RubblePile");
  std::vector<core::Uid> heaps;
  for (int i = 0; i < 300; ++i) {
    const engine::Vector3 place{static_cast<float>(i % 30) - 15, 0, static_cast<float>(i / 30)};
    auto& present = engine::Instantiate(heap, {.position = place});
    ecs::GameEntity& entity = core::Initialize(present, world);
    entity.AddAttributeId(config::IdNamed("rubbleAttributes"));
    heaps.push_back(entity.Uid()->Value);
  }
  game.app.Step(Frame);
  // Never enough to break them.
  const core::Uid player = world.PlayerEntity()->Uid()->Value;
  bench::Measure(state, [&] {
    for (int i = 0; i < state.range(0); ++i) {
      combat::CreatePureDamage(contexts.Damage(), player, heaps[i], 1e-6f, 0);
    }
    game.app.Step(Frame);
  });
}
BENCHMARK(YardFrameWithGarbage)->ArgName("hit")->Arg(0)->Arg(20)->Unit(benchmark::kMicrosecond);

}  // namespace
