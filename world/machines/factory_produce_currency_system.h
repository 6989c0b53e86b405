/*
 * Declares the update system for machines that carry both a Factory and a CurrencyDropPlace
 * component and are not marked Destroyed.
 */
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/core/time_provider.h"
#include "runtime/ecs/systems.h"

namespace economy {
class ICurrencyService;
}

namespace world {

class FactoryProduceCurrencySystem final : public ecs::IUpdateSystem {
 public:
  FactoryProduceCurrencySystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                               core::ITimeProvider& timeProvider)
      : _machines(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::Factory(),
                                                        ecs::GameMatcher::CurrencyDropPlace())
                                    .NoneOf(ecs::GameMatcher::Destroyed()))),
        _currencyService(currencyService),
        _timeProvider(timeProvider) {}
  void Update() override;

 private:
  void Produce(ecs::GameEntity& machine);

  // The constructor's matcher decides who is in it, so a machine leaves once it is marked
  // Destroyed. The group is held by reference and must outlive this system.
  ecs::Group<ecs::GameEntity>& _machines;
  economy::ICurrencyService& _currencyService;
  core::ITimeProvider& _timeProvider;
};

}  // namespace world
