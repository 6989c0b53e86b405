/*
 * Declares the check that runs at a fixed interval over pay zones somebody is in, and tells the
 * player which currency of the price he lacks entirely. Its only state between runs is the price
 * it marked last.
 */
#pragma once

#include "engine/ref.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/interval_system.h"

namespace combat {
class INotEnoughCurrencyView;
}
namespace economy {
class ICurrencyService;
}

namespace presentation {

class RemainingPriceView;

// Whoever stops at a price is told what he has none of.
class MissingPriceSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.25f;

  MissingPriceSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                     combat::INotEnoughCurrencyView& notEnoughView,
                     core::ITimeProvider& timeProvider)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _game(game),
        _visited(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::CurrencyDropPlace(),
                                                       ecs::GameMatcher::InTriggerInteract()))),
        _currencyService(currencyService),
        _notEnoughView(notEnoughView) {}

 private:
  // A price that stays the same is marked again in each run, so a currency gained or spent
  // meanwhile shows at the next one.
  void UpdateInterval() override;
  // Null while the player moves or no active zone with a fitting price has him in it.
  RemainingPriceView* FindPrice(const ecs::GameEntity& player) const;

  ecs::GameContext& _game;
  // Zones visited by anybody, so FindPrice still has to compare the visitor with the player.
  ecs::Group<ecs::GameEntity>& _visited;
  economy::ICurrencyService& _currencyService;
  combat::INotEnoughCurrencyView& _notEnoughView;
  engine::Ref<RemainingPriceView> _marked;
};

}  // namespace presentation
