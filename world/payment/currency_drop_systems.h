// When pay zones and stocks are open, and when their prices have to be shown anew.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/reactive_system.h"

namespace core {
class IGameCommandBuffer;
}

namespace world {

// Who is for sale opens and closes its pay zones.
class CurrencyDropActiveSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Listens in both directions, so closing reaches the zones as well as opening.
  explicit CurrencyDropActiveSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::CurrencyDropActive().AddedOrRemoved()}),
        _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

// Hands the district level that an entity requires down to the pay zones it owns. It reacts to the
// lock being added, not to its removal.
class LockedByDistrictLevelSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit LockedByDistrictLevelSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::LockedByDistrictLevel().Added()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

// A pay zone can be used while it is active and the district is ready for it.
class UpdateCurrencyDropStateSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // A change of either component recomputes the state from both, so it doesn't matter which of
  // them changes first.
  explicit UpdateCurrencyDropStateSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::CurrencyDropActive().AddedOrRemoved(),
                              ecs::GameMatcher::LockedByDistrictLevel().AddedOrRemoved()}) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
};

// Opens an entity for payment after a delay. The flag it sets is the one CurrencyDropActiveSystem
// passes on to owned zones and UpdateCurrencyDropStateSystem turns into the open state.
class ActiveCurrencyDropCountdownSystem final
    : public core::ACountdownSystem<ecs::GameEntity, ecs::ActiveCurrencyDropCountdownComponent> {
 public:
  ActiveCurrencyDropCountdownSystem(ecs::GameContext& game, core::ITimeProvider& timeProvider)
      : ACountdownSystem(game, timeProvider,
                         ecs::GameComponentsLookup::ActiveCurrencyDropCountdown) {}

 private:
  void OnCountdownElapsed(const ecs::ActiveCurrencyDropCountdownComponent&,
                          ecs::GameEntity& entity) override {
    entity.IsCurrencyDropActive(true);
  }
};

// Asks for a fresh remaining price when a price is set, when something that shows one appears, or
// when an entity can be interacted with again.
class CreateUpdateRemainingPriceSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  CreateUpdateRemainingPriceSystem(ecs::GameContext& game, core::IGameCommandBuffer& commandBuffer)
      : ReactiveSystem(
            game, {ecs::GameMatcher::Price().Added(), ecs::GameMatcher::RemainingPrice().Added(),
                   ecs::GameMatcher::IgnoreInteracting().Removed()}),
        _commandBuffer(commandBuffer) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  // Takes the request as a command with the uid of the priced entity; the price isn't computed in
  // this system.
  core::IGameCommandBuffer& _commandBuffer;
};

// Nobody takes from the stock of who is locked, if its template says so.
class ActiveStackableWhenParentUnlockedSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit ActiveStackableWhenParentUnlockedSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::Locked().AddedOrRemoved()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

// Gives a stock its first state when it appears, since its owner may have been locked long before.
// ActiveStackableWhenParentUnlockedSystem covers later changes of the lock.
class StackableIgnoreInteractingSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit StackableIgnoreInteractingSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::StackableCurrency().Added()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

}  // namespace world
