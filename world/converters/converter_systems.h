// Converters change what the player brings into something else. How many portions, and when to
// begin, is chosen on their panels.
//
//   Locked with Price -> Countdown -> Complete (to be claimed) -> nothing of it -> Countdown ...
#pragma once

#include "runtime/ecs/reactive_system.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IConvertersBase;
class IGeneratorsBase;
}  // namespace config

namespace world {

class ILocationViewHolder;

class ConverterInitializeSystem final : public ecs::IInitializeSystem {
 public:
  ConverterInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                            const config::IConvertersBase& convertersBase)
      : _game(game), _locationViewHolder(locationViewHolder), _convertersBase(convertersBase) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IConvertersBase& _convertersBase;
};

// A trader is for sale once something grows that he takes: before, he would cost what can't be
// earned again.
class OfferConverterSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  OfferConverterSystem(ecs::GameContext& game, const config::IConvertersBase& convertersBase,
                       const config::IGeneratorsBase& generatorsBase)
      : ReactiveSystem(game, {ecs::GameMatcher::GeneratorPresent().Added(),
                              ecs::GameMatcher::Locked().Removed()}),
        _game(game),
        _convertersBase(convertersBase),
        _generatorsBase(generatorsBase) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    return entity.IsGeneratorPresent() && !entity.IsLocked();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& generators) override;

  ecs::GameContext& _game;
  const config::IConvertersBase& _convertersBase;
  const config::IGeneratorsBase& _generatorsBase;
};

class BuyConverterSystem final : public ASubtractRequiredCurrencySystem {
 public:
  BuyConverterSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                     services::IAdsService& adsService)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::ConverterPresent(),
                                    ecs::GameMatcher::Price()),
            currencyService, adsService) {}

 private:
  bool Filter(const ecs::GameEntity& converter) const override { return converter.IsLocked(); }
  void OnCurrencySubtracted(ecs::GameEntity& converter) override;
};

class ConverterCompleteSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit ConverterCompleteSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::Countdown().Removed()}) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsConverterPresent();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& converters) override {
    for (ecs::GameEntity& converter : converters) converter.IsComplete(true);
  }
};

}  // namespace world
