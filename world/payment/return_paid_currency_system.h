#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace economy {
class ICurrencyDropService;
class ICurrencyService;
}  // namespace economy

namespace world {

// What was paid for a thing that goes before it is bought lies on the ground.
class ReturnPaidCurrencySystem final : public ecs::CleanupReactiveSystem<ecs::GameEntity> {
 public:
  ReturnPaidCurrencySystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                           economy::ICurrencyDropService& currencyDropService)
      : CleanupReactiveSystem(game, {ecs::GameMatcher::Destroyed().Added()}),
        _currencyService(currencyService),
        _currencyDropService(currencyDropService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    return entity.IsDestroyed() && entity.HasPrice() && entity.HasPosition();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  economy::ICurrencyService& _currencyService;
  economy::ICurrencyDropService& _currencyDropService;
};

}  // namespace world
