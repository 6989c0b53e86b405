// What buildings cost in every frame while they work.
#include "benchmarks/measure.h"
#include "config/currencies_base.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "economy/wallet_service.h"
#include "engine/application.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/core/command_buffers.h"
#include "world/factories/factory_service.h"
#include "world/factories/factory_systems.h"
#include "world/frame_systems.h"
#include "world/generators/generator_systems.h"

namespace {

struct Packaged : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};
// Time stands still at 0, yet a frame reports 1/60 s, so the 2 seconds of production below equal
// 120 frames.
struct Clock : core::ITimeProvider {
  float Time() const override { return 0; }
  float DeltaTime() const override { return 1.0f / 60; }
  float UnscaledDeltaTime() const override { return DeltaTime(); }
  float FixedDeltaTime() const override { return DeltaTime(); }
  float TimeScale() const override { return 1; }
  engine::UtcTime UtcNow() const override { return {}; }
};

// As many factories as generators. Their stocks never fill up.
struct Works {
  // Odd numbers become generators and even ones factories: a count of 200 gives 100 of each. The
  // number serves as uid, global id and key in the config, so each building has an entry of its
  // own.
  explicit Works(int count) {
    // Close to the largest 32-bit int, 2,147,483,647, so adding much more to such an amount would
    // overflow.
    constexpr int Much = 2'000'000'000;
    for (int i = 1; i <= count; ++i) {
      ecs::GameEntity& building = game.CreateEntity();
      building.AddUid(core::Uid(static_cast<uint32_t>(i)));
      building.AddPrimaryGlobalId(i);
      if (i % 2) {
        generators.Data.dict.Add(
            i, {.produceCurrency = {Fruit, 1}, .produceTimeS = 2, .maxAmount = Much});
        building.IsGeneratorPresent(true);
      } else {
        factories.Data.dict.Add(i, {.inCurrencyAmount = {Fruit, 1},
                                    .outCurrencyAmount = {Money, 1},
                                    .maxOutStackAmount = Much,
                                    .produceDelayS = 2});
        // A factory needs Fruit to work. One is used per cycle, so this stock outlasts the run.
        economy::Add(currencies.GetOrCreateWallet(building), {Fruit, Much});
        building.IsFactoryPresent(true);
      }
    }
    // Countdowns come first, then the systems that end a cycle, then those that start one. Run in
    // this order, a countdown that ends can be followed by a new one in the same frame.
    systems.Add(countdown).Add(endCycle).Add(endInterval).Add(startInterval).Add(startCycle);
    systems.Add(progress);
  }
  // One frame of the game in small: systems, then events to listeners. No other code here empties
  // the buffer, so without the two clears its commands could pile up from frame to frame and
  // distort the measurement.
  void Frame() {
    systems.Update();
    events.Update();
    buffer.Clear<economy::WalletOperationCmd>();
    buffer.Clear<core::UpdateRemainingPriceCmd>();
  }

  static constexpr foundation::GlobalId Fruit = 1, Money = 2;
  // Members are built in the order of declaration, and later ones keep to earlier ones: contexts
  // before game, bases before services, services before systems. Moving one above what it is built
  // from would hand over an object that does not exist yet.
  engine::Application app;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  Packaged packaged;
  Clock clock;
  core::GameCommandBuffer buffer;
  config::CurrenciesBase currenciesBase{packaged};
  config::GeneratorsBase generators{packaged};
  config::FactoriesBase factories{packaged};
  economy::WalletService wallets{contexts.Wallet(), currenciesBase};
  economy::CurrencyService currencies{game, wallets, buffer};
  world::FactoryService service{currencies, factories};
  world::CountdownGameSystem countdown{game, contexts.Attribute(), clock};
  world::FactoriesCountdownRemovedSystem endCycle{game, factories, currencies, service};
  world::GeneratorCountdownRemovedSystem endInterval{game, generators, currencies};
  world::StartGeneratorSystem startInterval{game, generators, currencies};
  world::FactoryCurrencyChangedSystem startCycle{game, clock, factories, service};
  world::UpdateProgressFactorySystem progress{game, clock, factories};
  ecs::Systems systems;
  ecs::GameEventSystems events{game};
};

// The buildings are set up before Measure, so their creation is in neither the time nor the
// allocation count.
void ProducingBuildings(benchmark::State& state) {
  Works works(static_cast<int>(state.range(0)));
  bench::Measure(state, [&] { works.Frame(); });
}
BENCHMARK(ProducingBuildings)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
