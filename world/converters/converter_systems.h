// Converters change what the player brings into something else. How many portions, and when to
// begin, is chosen on their panels.
//
//   Locked with Price -> Countdown -> Complete (to be claimed) -> nothing of it -> Countdown ...
#pragma once

#include "runtime/ecs/reactive_system.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IConvertersBase;
}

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
