// Loot on the ground: one entity for each pile.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace economy {
class ICurrencyPoolService;
class ICurrencyService;
}  // namespace economy

namespace world {

// Gives new piles their scene objects.
class CurrencyLootInstantiateSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Reacts to added loot, not to a missing object, so Execute has to pass over piles that already
  // have one.
  CurrencyLootInstantiateSystem(ecs::GameContext& game,
                                economy::ICurrencyPoolService& currencyPoolService)
      : ReactiveSystem(game, {ecs::GameMatcher::CurrencyLoot().Added()}),
        _game(game),
        _currencyPoolService(currencyPoolService) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
  // Marks the pile as destroyed when it is empty or its currency has no pool.
  void Instantiate(ecs::GameEntity& pile);

  ecs::GameContext& _game;
  // May have no pool for a currency; Instantiate checks for that.
  economy::ICurrencyPoolService& _currencyPoolService;
};

// A pile has reached its collector.
class CurrencyLootCollectSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Wakes when InteractCompleted is added, which the loot processor does at the end of the flight.
  // The component carries the collector's uid.
  CurrencyLootCollectSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService)
      : ReactiveSystem(game, {ecs::GameMatcher::InteractCompleted().Added()}),
        _game(game),
        _currencyService(currencyService) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  // Finds the collector by uid, as the pile holds no reference to it.
  ecs::GameContext& _game;
  // The result of its Add decides whether the pile goes or stays.
  economy::ICurrencyService& _currencyService;
};

}  // namespace world
