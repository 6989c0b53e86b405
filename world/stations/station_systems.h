// Work benches: bought once, then the player crafts there.
#pragma once

#include "runtime/ecs/reactive_system.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IStationsBase;
}

namespace world {

class ILocationViewHolder;

class InitializeStationSystem final : public ecs::IInitializeSystem {
 public:
  InitializeStationSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                          const config::IStationsBase& stationsBase)
      : _game(game), _locationViewHolder(locationViewHolder), _stationsBase(stationsBase) {}
  // Gives each station view that has a config its entity, found or new, and skips the others. The
  // location must be loaded before.
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IStationsBase& _stationsBase;
};

// Adds to the base class only who is for sale and what a purchase changes; the check of the wallet
// and the payment run in the inherited Update.
class BuyStationSystem final : public ASubtractRequiredCurrencySystem {
 public:
  BuyStationSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                   services::IAdsService& adsService, const config::IStationsBase& stationsBase)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::StationPresent(), ecs::GameMatcher::Price()),
            currencyService, adsService),
        _stationsBase(stationsBase) {}

 private:
  // A second bar beside the price: a complete station isn't charged even if it carries one.
  bool Filter(const ecs::GameEntity& station) const override { return !station.IsComplete(); }
  // Runs when the wallet has already paid. It takes away the price and sets Complete, and either
  // of these keeps the next Update from charging again.
  void OnCurrencySubtracted(ecs::GameEntity& station) override;

  const config::IStationsBase& _stationsBase;
};

// Also at the start, for those that were bought before.
class UnlockStationSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit UnlockStationSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::Complete().Added()}) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // Complete alone isn't enough: while a price is still there, the station stays as it is.
    return ReactiveSystem::Filter(entity) && entity.IsStationPresent() && !entity.HasPrice();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& stations) override {
    // Only clears the flag, so running it again for an open station changes nothing.
    for (ecs::GameEntity& station : stations) station.IsIgnoreInteracting(false);
  }
};

}  // namespace world
