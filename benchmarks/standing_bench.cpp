// What it costs to know who stands where, in every frame.
#include "benchmarks/measure.h"
#include "config/character_type.h"
#include "config/currencies_base.h"
#include "config/currencies_setting.h"
#include "config/game_settings_base.h"
#include "economy/currency_drop_service.h"
#include "economy/currency_pool_service.h"
#include "economy/currency_service.h"
#include "economy/wallet_service.h"
#include "engine/application.h"
#include "engine/random.h"
#include "engine/transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/time_provider.h"
#include "world/game_groups.h"
#include "world/interaction/interactable_subsystems.h"
#include "world/interaction/interactable_values.h"
#include "world/interaction/interaction_systems.h"
#include "world/payment/currency_drop_place_interacting_processor.h"
#include "world/payment/currency_drop_place_values.h"

namespace {

// Things and characters all over a yard of 40 meters.
struct Yard {
  // Uids count up from 1 within a yard. The entity is returned so that the caller can add what
  // makes it a thing, a character or a zone.
  ecs::GameEntity& Put(engine::Vector3 place) {
    ecs::GameEntity& entity = game.CreateEntity();
    entity.AddUid(core::Uid(++uid));
    entity.AddTransform(engine::NewObject("Thing").Transform());
    entity.Transform()->Value->Position(place);
    return entity;
  }
  static engine::Vector3 Anywhere() {
    // From -20 to 20 on both axes of the ground makes the 40 meters; the height stays 0.
    return {engine::Random::Range(-20.0f, 20.0f), 0, engine::Random::Range(-20.0f, 20.0f)};
  }

  // Even things accept any character, and every fifth has a box as its trigger: of 500 things, 250
  // and 100, with 50 being both. The first character is the player and the rest are workers, so 10
  // characters are one player and nine workers.
  Yard(int things, int characters) {
    for (int i = 0; i < things; ++i) {
      auto values = std::make_shared<world::InteractableValues>();
      values->anyCharacter = i % 2 == 0;
      if (i % 5 == 0) values->triggerType = world::ETriggerType::Box;
      Put(Anywhere()).AddInteractable(std::move(values));
    }
    for (int i = 0; i < characters; ++i) {
      Put(Anywhere())
          .AddCharacterType(i == 0 ? config::ECharacterType::Player
                                   : config::ECharacterType::VersatileWorker);
    }
  }

  // The constructor's body uses the counter, the application and the game context, which are ready
  // by then as members. The subsystems follow what they are built from, and the system that joins
  // them comes last.
  uint32_t uid = 0;
  engine::Application app;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  core::TimeProviderSystem time;
  world::GameGroups groups{game};
  world::IgnoreInteractingSubsystem ignoring{game};
  world::StayInTriggerSubsystem staying{game, groups};
  world::CheckConditionsSubsystem checking{game, time};
  world::FilterInteractProcessSubsystem filtering{game, {}};
  world::InteractProcessSubsystem interacting{game, contexts.Attribute(), time};
  world::InteractableSystem system{ignoring, staying, checking, filtering, interacting};
};

void Interaction(benchmark::State& state) {
  Yard yard(static_cast<int>(state.range(0)), static_cast<int>(state.range(1)));
  // No one moves between updates, so each update meets the same positions.
  bench::Measure(state, [&] { yard.system.Update(); });
}
BENCHMARK(Interaction)->Args({500, 10})->Args({1500, 1})->Unit(benchmark::kMicrosecond);

struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// Somebody stands in a pay zone, and pays nearly all the time.
void Payment(benchmark::State& state) {
  constexpr foundation::GlobalId Money = 1;
  // Without things or characters; the yard lends its contexts, groups and time.
  Yard yard(0, 0);
  PackagedOnly appConfig;
  config::CurrenciesBase currencies(appConfig);
  config::GameSettingsBase settings(appConfig);
  // Each step below makes the visit one second older, so it takes 100,000,000 steps to reach this
  // timeout. The price is as large for the same reason: the payment should still be going on when
  // the measurement ends.
  settings.Data.Common.DropCurrencyTimeoutS = 1e8f;
  config::CurrenciesSetting setting;
  core::GameCommandBuffer buffer;
  economy::WalletService wallets(yard.contexts.Wallet(), currencies);
  economy::CurrencyService money(yard.game, wallets, buffer);
  economy::CurrencyPoolService pools;
  economy::CurrencyDropService drops(yard.game, yard.groups, money, pools);
  world::CurrencyDropPlaceInteractingProcessor pay(yard.game, money, drops, settings, yard.time,
                                                   setting);

  // All three are at the same place. The zone knows the owner by uid, and its filter makes the
  // owner's price decide what is paid.
  ecs::GameEntity &owner = yard.Put({}), &zone = yard.Put({}), &payer = yard.Put({});
  owner.AddPrice(std::vector<config::CurrencyAmount>{{Money, 1'000'000'000'000}});
  zone.AddOwner(owner.Uid()->Value);
  zone.AddInteractable(std::make_shared<world::InteractableValues>());
  zone.AddCurrencyDropPlace(std::make_shared<world::CurrencyDropPlaceValues>());
  zone.CurrencyDropPlace()->Value->currencyFilter = world::ECurrencyDropFilter::OwnerPrice;
  // The payer gets exactly the price, so the money cannot run out before the price is paid.
  static_cast<economy::ICurrencyService&>(money).Add(
      payer, config::CurrencyAmount{Money, 1'000'000'000'000});

  // Must hold a value before the first step, which reads and changes it through the dereference.
  zone.Interactable()->Value->beginInteractTimeS = 0;
  // The yard's time is not advanced here, so the beginning is moved back by a second instead. That
  // gives Process more elapsed time in each step.
  bench::Measure(state, [&] {
    *zone.Interactable()->Value->beginInteractTimeS -= 1;
    // Called directly, without the systems that find out who stands where, so that the payment
    // alone is measured. The commands are cleared afterwards, as no system here takes them from
    // the buffer.
    pay.Process(zone, payer);
    buffer.Clear<economy::WalletOperationCmd>();
    buffer.Clear<core::UpdateRemainingPriceCmd>();
  });
  // What the owner has received, warm-up steps included. A zero would show that the steps were
  // timed without any payment.
  state.counters["paid"] = static_cast<double>(money.Get(owner.Uid()->Value, Money));
}
BENCHMARK(Payment)->Unit(benchmark::kMicrosecond);

}  // namespace
