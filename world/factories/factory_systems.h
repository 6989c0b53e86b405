// Factories turn what the player brings into something else, cycle by cycle, as long as they are
// fed and their stock has room. Both lie in the factory's own wallet.
//
//   Locked with Price -> Complete (idle) <-> Countdown (a cycle runs)
#pragma once

#include "runtime/core/interval_system.h"
#include "runtime/ecs/reactive_system.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IFactoriesBase;
struct FactoryVo;
}  // namespace config

namespace world {

class IFactoryService;
class ILocationViewHolder;

class FactoriesInitializeSystem final : public ecs::IInitializeSystem {
 public:
  FactoriesInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                            const config::IFactoriesBase& factoriesBase,
                            economy::ICurrencyService& currencyService,
                            IFactoryService& factoryService)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _factoriesBase(factoriesBase),
        _currencyService(currencyService),
        _factoryService(factoryService) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IFactoriesBase& _factoriesBase;
  economy::ICurrencyService& _currencyService;
  IFactoryService& _factoryService;
};

class BuyFactorySystem final : public ASubtractRequiredCurrencySystem {
 public:
  BuyFactorySystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                   services::IAdsService& adsService, const config::IFactoriesBase& factoriesBase)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::FactoryPresent(), ecs::GameMatcher::Price()),
            currencyService, adsService),
        _factoriesBase(factoriesBase) {}

 private:
  bool Filter(const ecs::GameEntity& factory) const override { return factory.IsLocked(); }
  void OnCurrencySubtracted(ecs::GameEntity& factory) override;

  const config::IFactoriesBase& _factoriesBase;
};

// A cycle is over: what went in becomes what comes out. Runs for every factory at the start, too.
class FactoriesCountdownRemovedSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  FactoriesCountdownRemovedSystem(ecs::GameContext& game,
                                  const config::IFactoriesBase& factoriesBase,
                                  economy::ICurrencyService& currencyService,
                                  IFactoryService& factoryService)
      : ReactiveSystem(game, {ecs::GameMatcher::FactoryPresent().Added(),
                              ecs::GameMatcher::Countdown().Removed()}),
        _factoriesBase(factoriesBase),
        _currencyService(currencyService),
        _factoryService(factoryService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& factories) override;
  void Convert(const ecs::GameEntity& factory, const config::FactoryVo& config);

  const config::IFactoriesBase& _factoriesBase;
  economy::ICurrencyService& _currencyService;
  IFactoryService& _factoryService;
};

// Opens the input zone, a moment after the last coin of the price.
class UnlockFactorySystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  static constexpr float INPUT_DELAY = 1;

  explicit UnlockFactorySystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::FactoryPresent().Added(),
                              ecs::GameMatcher::Locked().Removed()}) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    return entity.IsFactoryPresent() && !entity.IsLocked() && !entity.IsDestroyed();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& factories) override;
};

// Idle factories look whether they can work.
class FactoryCurrencyChangedSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.2f;

  FactoryCurrencyChangedSystem(ecs::GameContext& game, core::ITimeProvider& timeProvider,
                               const config::IFactoriesBase& factoriesBase,
                               IFactoryService& factoryService)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _idle(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::FactoryPresent())
                                .NoneOf(ecs::GameMatcher::Countdown()))),
        _factoriesBase(factoriesBase),
        _factoryService(factoryService) {}

 private:
  void UpdateInterval() override;

  ecs::Group<ecs::GameEntity>& _idle;
  const config::IFactoriesBase& _factoriesBase;
  IFactoryService& _factoryService;
};

// Keeps the share of the cycle that is still to come, which is what is saved of it.
class UpdateProgressFactorySystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.25f;

  UpdateProgressFactorySystem(ecs::GameContext& game, core::ITimeProvider& timeProvider,
                              const config::IFactoriesBase& factoriesBase)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _producing(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::FactoryPresent(),
                                                         ecs::GameMatcher::Countdown()))),
        _factoriesBase(factoriesBase) {}

 private:
  void UpdateInterval() override;

  ecs::Group<ecs::GameEntity>& _producing;
  const config::IFactoriesBase& _factoriesBase;
};

}  // namespace world
