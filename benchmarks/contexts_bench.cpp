// What it costs to tell views of changed components. After warm-up nothing may allocate.
#include "benchmarks/measure.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/craft_systems.h"
#include "runtime/contexts/game_systems.h"

namespace {

struct View {
  void OnProgress(ecs::GameEntity&, float value) { sum += value; }
  void OnFastest(ecs::CraftEntity&) { sum += 1; }
  float sum = 0;
};

// Each view watches an entity of its own, and all of them changed.
void TellThousandViews(benchmark::State& state) {
  ecs::Contexts contexts;
  ecs::GameEventSystems events(contexts.Game());
  std::vector<View> views(1000);
  for (View& view : views) {
    (void)contexts.Game().CreateEntity().SubscribeProgress(engine::Bind<&View::OnProgress>(&view),
                                                           false);
  }
  bench::Measure(state, [&] {
    for (ecs::GameEntity& entity : contexts.Game().GetEntities()) entity.ReplaceProgress(0.5f);
    events.Update();
  });
  benchmark::DoNotOptimize(views.front().sum);
  state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(views.size()));
}
BENCHMARK(TellThousandViews);

// One change that all of them want to hear of.
void TellThousandViewsOfOneEntity(benchmark::State& state) {
  ecs::Contexts contexts;
  ecs::CraftEventSystems events(contexts.Craft());
  ecs::CraftEntity& order = contexts.Craft().CreateEntity();
  std::vector<View> views(1000);
  for (View& view : views) {
    (void)contexts.Craft().CreateEntity().SubscribeAnyFastest(engine::Bind<&View::OnFastest>(&view),
                                                              false);
  }
  bench::Measure(state, [&] {
    order.IsFastest(false);
    order.IsFastest(true);
    events.Update();
  });
  benchmark::DoNotOptimize(views.front().sum);
  state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(views.size()));
}
BENCHMARK(TellThousandViewsOfOneEntity);

// How much a loop over the game's own entities waits for memory.
void ReadManyGameEntities(benchmark::State& state) {
  ecs::GameContext game;
  const auto count = state.range(0);
  for (int i = 0; i < count; ++i) game.CreateEntity().AddProgress(0.5f);
  auto& group = game.GetGroup(ecs::GameMatcher::Progress());
  bench::Measure(state, [&] {
    float sum = 0;
    for (const ecs::GameEntity& entity : group.GetEntities()) sum += entity.Progress()->Value;
    benchmark::DoNotOptimize(sum);
  });
}
BENCHMARK(ReadManyGameEntities)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMicrosecond);

// An update with nothing to tell.
void NoEvents(benchmark::State& state) {
  ecs::Contexts contexts;
  ecs::GameEventSystems events(contexts.Game());
  bench::Measure(state, [&] { events.Update(); });
}
BENCHMARK(NoEvents);

}  // namespace
