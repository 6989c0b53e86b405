// What the entity framework costs in a context as large as the game's largest. After warm-up
// nothing may allocate.
#include "benchmarks/measure.h"
#include "runtime/ecs/reactive_system.h"

namespace {

using bench::Measure;

// Component indices must stay below this. The highest used here is 162, from i % Total in the last
// benchmark.
constexpr int Total = 164;

struct ValueComponent : ecs::IComponent {
  int value = 0;
};

class BenchEntity : public ecs::Entity {
 public:
  // Adds the component where it is missing and replaces it otherwise. The value is written before
  // ReplaceComponent, so whoever hears of the change finds it complete.
  void Set(int index, int value) {
    auto& component = CreateComponent<ValueComponent>(index);
    component.value = value;
    ReplaceComponent(index, component);
  }
  // The entity must have the component: the result of the search is used without a check.
  int Value(int index) const { return static_cast<ValueComponent*>(FindComponent(index))->value; }
};

class BenchContext : public ecs::Context<BenchEntity> {
 public:
  // All indices share one name and one type, so components are told apart by index alone.
  BenchContext()
      : Context({"Bench", std::vector<std::string>(Total, "Value"),
                 std::vector<std::type_index>(Total, typeid(ValueComponent))}) {}
};

using BenchMatcher = ecs::Matcher<BenchEntity>;

// Its work is a single addition, which leaves the cost of collecting and delivering entities as
// what is measured.
class CountingSystem : public ecs::ReactiveSystem<BenchEntity> {
 public:
  using ReactiveSystem::ReactiveSystem;
  int executed = 0;

 private:
  // An entity may be destroyed between its change and the update that delivers it; such an entity
  // is left out.
  bool Filter(BenchEntity& entity) override { return entity.IsEnabled(); }
  void Execute(const ecs::Entities<BenchEntity>& entities) override {
    executed += static_cast<int>(entities.size());
  }
};

// Ten groups hold the entities with component 0, and nobody listens.
struct QuietWorld {
  // GetGroup is called for its effect on the context, and the result is dropped. An entity with
  // component 0 alone is in all ten groups; when it also gets component 7, it leaves the group of
  // Matcher(7) and stays in the other nine.
  QuietWorld() {
    for (int i = 1; i <= 10; ++i) context.GetGroup(Matcher(i));
  }
  static BenchMatcher Matcher(int i) { return BenchMatcher::AllOf({0}).NoneOf({i}); }

  BenchContext context;
};

// A reactive system on each of the groups, and the game's fifty systems that watch other
// components.
struct BusyWorld : QuietWorld {
  // The base has already made the groups, and the first ten systems use the same matchers. The
  // other fifty watch components 20 to 69, one each.
  BusyWorld() {
    for (int i = 1; i <= 10; ++i) {
      systems.push_back(std::make_unique<CountingSystem>(context, std::vector{Matcher(i).Added()}));
    }
    for (int i = 20; i < 70; ++i) {
      systems.push_back(std::make_unique<CountingSystem>(context, i, ecs::EventType::Added));
    }
  }

  // Declared in the derived struct, so the systems are destroyed before the context they were
  // built on.
  std::vector<std::unique_ptr<CountingSystem>> systems;
};

template <class TWorld>
void CreateAndDestroy(benchmark::State& state) {
  TWorld world;
  Measure(state, [&] { world.context.CreateEntity().Destroy(); });
}
BENCHMARK_TEMPLATE(CreateAndDestroy, QuietWorld);
BENCHMARK_TEMPLATE(CreateAndDestroy, BusyWorld);

template <class TWorld>
void CreateFillAndDestroy(benchmark::State& state) {
  TWorld world;
  Measure(state, [&] {
    BenchEntity& entity = world.context.CreateEntity();
    // Sets components 0, 7, 14 and so on up to 63. Component 0 brings the entity into the ten
    // groups and 7 takes it out of one. In BusyWorld the seven from 21 to 63 have a system
    // watching each.
    for (int i = 0; i < 10; ++i) entity.Set(i * 7, i);
    entity.Destroy();
  });
}
BENCHMARK_TEMPLATE(CreateFillAndDestroy, QuietWorld);
BENCHMARK_TEMPLATE(CreateFillAndDestroy, BusyWorld);

// Component 0 has ten groups, 20 one system, 100 nothing.
void Components(benchmark::internal::Benchmark* row) {
  row->ArgName("component")->Arg(0)->Arg(20)->Arg(100);
}

template <class TWorld>
void AddAndRemove(benchmark::State& state) {
  TWorld world;
  BenchEntity& entity = world.context.CreateEntity();
  const int index = static_cast<int>(state.range(0));
  // The step ends as it began, without the component, so Set is an addition every time and never a
  // replacement.
  Measure(state, [&] {
    entity.Set(index, 1);
    entity.RemoveComponent(index);
  });
}
BENCHMARK_TEMPLATE(AddAndRemove, QuietWorld)->ArgName("component")->Arg(0);
BENCHMARK_TEMPLATE(AddAndRemove, BusyWorld)->Apply(Components);

template <class TWorld>
void Replace(benchmark::State& state) {
  TWorld world;
  BenchEntity& entity = world.context.CreateEntity();
  const int index = static_cast<int>(state.range(0));
  // Present before the measurement starts, so that the measured Set replaces and the entity's
  // groups stay the same.
  entity.Set(index, 0);
  Measure(state, [&] { entity.Set(index, 1); });
}
BENCHMARK_TEMPLATE(Replace, QuietWorld)->ArgName("component")->Arg(0);
BENCHMARK_TEMPLATE(Replace, BusyWorld)->Apply(Components);

// Entities of four components, of which as many are read.
void IterateGroupOf10000(benchmark::State& state) {
  QuietWorld world;
  for (int i = 0; i < 10'000; ++i) {
    BenchEntity& entity = world.context.CreateEntity();
    // None of these is from 1 to 10, so the entities remain in all ten groups of the world.
    for (int component : {0, 30, 60, 90}) entity.Set(component, i);
  }
  const int read = static_cast<int>(state.range(0));
  // Has no excluded component, unlike the ten groups of QuietWorld, and so is one more group. It
  // is asked for after the entities exist and has to take them in then.
  auto& group = world.context.GetGroup(BenchMatcher::AllOf({0}));
  Measure(state, [&] {
    int64_t sum = 0;
    for (const BenchEntity& entity : group.GetEntities()) {
      sum += entity.Value(0);
      // With read at 1 the loop touches one component of an entity, with 2 also the last one that
      // was set. The difference is the price of the second lookup.
      if (read > 1) sum += entity.Value(90);
    }
    benchmark::DoNotOptimize(sum);
  });
}
BENCHMARK(IterateGroupOf10000)->ArgName("read")->Arg(1)->Arg(2)->Unit(benchmark::kMicrosecond);

// Changes in, deliveries out: 100 entities replaced, ten systems run.
void ReactiveFrame(benchmark::State& state) {
  BusyWorld world;
  for (int i = 0; i < 100; ++i) world.context.CreateEntity().Set(0, i);
  auto& group = world.context.GetGroup(BenchMatcher::AllOf({0}));
  Measure(state, [&] {
    // Each entity has component 0 alone and so belongs to the groups of ten systems: 100 changes
    // can mean up to 1,000 deliveries in a frame. The update loop also visits the fifty systems
    // that watch other components, which have nothing to deliver.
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
  // Even numbers, 108 of them, become reactive systems, and the 107 odd ones empty systems. From
  // 164 on the index wraps, so 164 watches component 0 again. No entity is ever created in this
  // context, which leaves the reactive systems without work.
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
