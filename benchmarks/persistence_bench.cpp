// What a save costs the frame it happens in, and a load: a location of 1,000 objects, 200 of which
// have a wallet.
#include <benchmark/benchmark.h>
#include <thread>

#include "benchmarks/allocations.h"
#include "engine/storage.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/state_daos.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/wallet_context.h"

namespace {

struct FixedVersion : persistence::IAppVersionService {
  persistence::Version Version() const override { return {2, 0, 0}; }
};

struct Location {
  // The indices are added while the contexts are still empty, before Fill or a load creates
  // entities.
  Location() {
    AddEntityIndices(game);
    AddEntityIndices(wallets);
    AddEntityIndices(locations);
  }

  // The remainder by 5 picks the kind: 200 factories, 200 constructions, 200 decor slots and 400
  // blockages, since 3 and 4 both fall to the default. Object 5, for example, is a factory, and 6
  // a construction with a stage.
  void Fill() {
    for (int i = 1; i <= 1000; ++i) {
      ecs::GameEntity& object = game.CreateEntity();
      object.AddUid(core::Uid(i));
      object.AddPrimaryGlobalId(i);
      object.AddProgress(0.5f);
      switch (i % 5) {
        case 0:
          object.IsFactoryPresent(true);
          break;
        case 1:
          object.IsConstructionPresent(true);
          object.AddStageIndex(1);
          object.AddStageProgress(0.5f);
          break;
        case 2:
          object.IsDecorSlotPresent(true);
          object.AddBlueprintId(i);
          break;
        default:
          object.IsBlockagePresent(true);
      }
      // Factories alone go on to get a wallet. It lives in another context and carries the same
      // uid as its object, which is what ties the two together.
      if (i % 5 != 0) continue;
      ecs::WalletEntity& wallet = wallets.CreateEntity();
      wallet.AddUid(core::Uid(i));
      wallet.AddCurrencies({{1, i}, {2, i}, {3, i}, {4, i}});
      wallet.IsLocationScope(true);
    }
  }

  ecs::GameContext game;
  ecs::WalletContext wallets;
  ecs::CraftContext crafts;
  ecs::ActionContext actions;
  ecs::MissionContext missions;
  ecs::LocationContext locations;
  ecs::AttributeContext attributes;
  ecs::BuffContext buffs;
  FixedVersion version;
  // Comes last, because it is built from the contexts and the version above.
  persistence::LocationStateAccess access{game,      wallets,    crafts, actions, missions,
                                          locations, attributes, buffs,  version};
};

class LocationBench : public benchmark::Fixture {
 public:
  void SetUp(benchmark::State&) override {
    engine::DataLocation(std::filesystem::temp_directory_path() / "renovation-bench");
    location = std::make_unique<Location>();
    location->Fill();
    dao = std::make_unique<persistence::LocationStateDao>("Bench", location->version);
    // The saves leave a file for LoadLocation to read, and give the record its size before
    // SaveLocation is timed.
    for (int i = 0; i < 3; ++i) Save();
  }
  void TearDown(benchmark::State&) override {
    // Removed while the data location still points to the temporary folder; after the reset the
    // name could lead elsewhere.
    dao->Remove();
    engine::DataLocation({});
  }
  // The record is kept between saves, so one save can write into what the last one left.
  void Save() {
    location->access.Write(record);
    dao->Save(record);
  }

  std::unique_ptr<Location> location;
  std::unique_ptr<persistence::LocationStateDao> dao;
  persistence::LocationStateVo record;
};

BENCHMARK_DEFINE_F(LocationBench, SaveLocation)(benchmark::State& state) {
  uint64_t allocations = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // Saves are seconds apart: none waits for the one before to reach the disk.
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    // Counts the allocations of all threads, so those of a thread that works beside Save are
    // included as far as they happen before it returns. Read after the sleep, which keeps what is
    // allocated meanwhile out of the sum.
    const uint64_t before = bench::Allocations();
    state.ResumeTiming();
    Save();
    allocations += bench::Allocations() - before;
  }
  // The sum is divided by the iterations: 5,000 allocations in 100 saves are shown as 50.
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations), benchmark::Counter::kAvgIterations);
}
// The number is fixed because the pauses are not timed. Left to choose, the library would repeat
// short saves until their own time sufficed, with 30 ms of sleep for each; 100 of them sleep about
// 3 seconds.
BENCHMARK_REGISTER_F(LocationBench, SaveLocation)->Unit(benchmark::kMicrosecond)->Iterations(100);

BENCHMARK_DEFINE_F(LocationBench, LoadLocation)(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    // Every load needs empty contexts, or it would meet the entities of the load before. Building
    // the new location and destroying the old one both happen while the timer is stopped.
    location = std::make_unique<Location>();
    state.ResumeTiming();
    location->access.Read(dao->Load());
  }
}
BENCHMARK_REGISTER_F(LocationBench, LoadLocation)->Unit(benchmark::kMicrosecond);

}  // namespace
