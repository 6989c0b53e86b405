// Obstacles that bar a way. The story unlocks one, then the player pays for it, and it is cleared
// for good.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"
#include "world/object_reward.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IBlockagesBase;
}

namespace world {

class ILocationViewHolder;
class INavigationService;

// Brings together the level's obstacles and what was saved of them.
class BlockageInitializeSystem final : public ecs::IInitializeSystem {
 public:
  BlockageInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                           const config::IBlockagesBase& blockagesBase,
                           INavigationService& navigationService)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _blockagesBase(blockagesBase),
        _navigationService(navigationService) {}
  // The view holder must have a location by now, as its value is used without a check. Views whose
  // id the config lacks are logged and get no entity here.
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IBlockagesBase& _blockagesBase;
  INavigationService& _navigationService;
};

// Prices are not saved: this also runs for what was unlocked before.
class BlockageUnlockSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Two triggers for two ways in: an obstacle unlocked during play loses Locked, while one loaded
  // as unlocked gets BlockagePresent with no lock to remove.
  BlockageUnlockSystem(ecs::GameContext& game, const config::IBlockagesBase& blockagesBase)
      : ReactiveSystem(game, {ecs::GameMatcher::Locked().Removed(),
                              ecs::GameMatcher::BlockagePresent().Added()}),
        _blockagesBase(blockagesBase) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // A new obstacle gets BlockagePresent while it is still locked and is turned away here; it
    // passes later, when Locked is removed. Complete ones are turned away too, so a cleared
    // obstacle isn't priced again after loading.
    return ReactiveSystem::Filter(entity) && entity.IsBlockagePresent() && !entity.IsLocked() &&
           !entity.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  const config::IBlockagesBase& _blockagesBase;
};

// Takes payment for unlocked obstacles. Its matcher asks for both BlockagePresent and Price, so an
// obstacle comes in when BlockageUnlockSystem prices it and drops out when OnCurrencySubtracted
// removes the price.
class BlockageCompleteByPriceSystem final : public ASubtractRequiredCurrencySystem {
 public:
  BlockageCompleteByPriceSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                                economy::ICurrencyDropService& currencyDropService,
                                services::IAdsService& adsService,
                                const config::IBlockagesBase& blockagesBase,
                                INavigationService& navigationService)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::BlockagePresent(), ecs::GameMatcher::Price()),
            currencyService, adsService),
        _reward(game, currencyService, currencyDropService),
        _blockagesBase(blockagesBase),
        _navigationService(navigationService) {}

 private:
  // Needs the obstacle's PrimaryGlobalId, by which it looks up the reward and the id for
  // analytics.
  void OnCurrencySubtracted(ecs::GameEntity& blockage) override;

  ObjectReward _reward;
  const config::IBlockagesBase& _blockagesBase;
  INavigationService& _navigationService;
};

}  // namespace world
