// What the entity framework costs in a context as large as the game's largest. After warm-up
// nothing may allocate.
#include "benchmarks/measure.h"
#include "runtime/ecs/reactive_system.h"

namespace {

using bench::Measure;

constexpr int Total = 164;

struct ValueComponent : ecs::IComponent {
  int value = 0;
};

class BenchEntity : public ecs::Entity {
 public:
  void Set(int index, int value) {
    auto& component = CreateComponent<ValueComponent>(index);
    component.value = value;
    ReplaceComponent(index, component);
  }
  int Value(int index) const { return static_cast<ValueComponent*>(FindComponent(index))->value; }
};

class BenchContext : public ecs::Context<BenchEntity> {
 public:
  BenchContext()
      : Context({"Bench", std::vector<std::string>(Total, "Value"),
                 std::vector<std::type_index>(Total, typeid(ValueComponent))}) {}
};

using BenchMatcher = ecs::Matcher<BenchEntity>;

class CountingSystem : public ecs::ReactiveSystem<BenchEntity> {
 public:
  using ReactiveSystem::ReactiveSystem;
  int executed = 0;

 private:
  bool Filter(BenchEntity& entity) override { return entity.IsEnabled(); }
  void Execute(const ecs::Entities<BenchEntity>& entities) override {
    executed += static_cast<int>(entities.size());
  }
};

// Ten groups listen to component 0, with a reactive system on each, and the game's fifty systems
// that watch other components.
struct World {
  World() {
    for (int i = 1; i <= 10; ++i) {
      systems.push_back(std::make_unique<CountingSystem>(
          context, std::vector{BenchMatcher::AllOf({0}).NoneOf({i}).Added()}));
    }
    for (int i = 20; i < 70; ++i) {
      systems.push_back(std::make_unique<CountingSystem>(context, i, ecs::EventType::Added));
    }
  }

  BenchContext context;
  std::vector<std::unique_ptr<CountingSystem>> systems;
};

void CreateAndDestroy(benchmark::State& state) {
  World world;
  Measure(state, [&] { world.context.CreateEntity().Destroy(); });
}
BENCHMARK(CreateAndDestroy);

void CreateFillAndDestroy(benchmark::State& state) {
  World world;
  Measure(state, [&] {
    BenchEntity& entity = world.context.CreateEntity();
    for (int i = 0; i < 10; ++i) entity.Set(i * 7, i);
    entity.Destroy();
  });
}
BENCHMARK(CreateFillAndDestroy);

void AddAndRemove(benchmark::State& state) {
  World world;
  BenchEntity& entity = world.context.CreateEntity();
  const int index = static_cast<int>(state.range(0));
  Measure(state, [&] {
    entity.Set(index, 1);
    entity.RemoveComponent(index);
  });
}
BENCHMARK(AddAndRemove)->ArgName("component")->Arg(0)->Arg(20)->Arg(100);

void Replace(benchmark::State& state) {
  World world;
  BenchEntity& entity = world.context.CreateEntity();
  const int index = static_cast<int>(state.range(0));
  entity.Set(index, 0);
  Measure(state, [&] { entity.Set(index, 1); });
}
BENCHMARK(Replace)->ArgName("component")->Arg(0)->Arg(20)->Arg(100);

void IterateGroupOf10000(benchmark::State& state) {
  World world;
  for (int i = 0; i < 10'000; ++i) world.context.CreateEntity().Set(0, i);
  auto& group = world.context.GetGroup(BenchMatcher::AllOf({0}));
  Measure(state, [&] {
    int64_t sum = 0;
    for (const BenchEntity& entity : group.GetEntities()) sum += entity.Value(0);
    benchmark::DoNotOptimize(sum);
  });
}
BENCHMARK(IterateGroupOf10000)->Unit(benchmark::kMicrosecond);

// Changes in, deliveries out: 100 entities replaced, ten systems run.
void ReactiveFrame(benchmark::State& state) {
  World world;
  for (int i = 0; i < 100; ++i) world.context.CreateEntity().Set(0, i);
  auto& group = world.context.GetGroup(BenchMatcher::AllOf({0}));
  Measure(state, [&] {
    for (BenchEntity& entity : group.GetEntities()) entity.Set(0, 1);
    for (const auto& system : world.systems) system->Update();
  });
}
BENCHMARK(ReactiveFrame)->Unit(benchmark::kMicrosecond);

class EmptySystem : public ecs::IUpdateSystem,
                    public ecs::ILateUpdateSystem,
                    public ecs::ICleanupSystem {
 public:
  void Update() override {}
  void LateUpdate() override {}
  void Cleanup() override {}
};

void EmptyFrameOf215Systems(benchmark::State& state) {
  BenchContext context;
  ecs::Systems systems;
  for (int i = 0; i < 215; ++i) {
    if (i % 2) {
      systems.Add(std::make_unique<EmptySystem>());
    } else {
      systems.Add(std::make_unique<CountingSystem>(context, i % Total, ecs::EventType::Added));
    }
  }
  Measure(state, [&] {
    systems.FixedUpdate();
    systems.Update();
    systems.LateUpdate();
    systems.Cleanup();
  });
}
BENCHMARK(EmptyFrameOf215Systems);

}  // namespace
