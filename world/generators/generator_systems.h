// Generators fill their own stock by themselves, until it is full and somebody comes to take. One
// that is closed (IgnoreInteracting) rests; what it has made can still be taken.
//
//   Locked with Price -> Countdown and Producing <-> Complete (full)
#pragma once

#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interacting_processor.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IGeneratorsBase;
}

namespace world {

class ILocationViewHolder;

class GeneratorsInitializeSystem final : public ecs::IInitializeSystem {
 public:
  GeneratorsInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                             const config::IGeneratorsBase& generatorsBase)
      : _game(game), _locationViewHolder(locationViewHolder), _generatorsBase(generatorsBase) {}
  void Initialize() override;

 private:
  // These references are borrowed: whoever builds the system must keep what they point to alive as
  // long as the system itself.
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IGeneratorsBase& _generatorsBase;
};

// Sells locked generators. The matcher handed to the base class takes generators with a Price,
// Filter narrows them to the Locked ones, and OnCurrencySubtracted is the hook for what follows
// the payment.
class BuyGeneratorSystem final : public ASubtractRequiredCurrencySystem {
 public:
  BuyGeneratorSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                     services::IAdsService& adsService,
                     const config::IGeneratorsBase& generatorsBase)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::GeneratorPresent(),
                                    ecs::GameMatcher::Price()),
            currencyService, adsService),
        _generatorsBase(generatorsBase) {}

 private:
  // A Price alone does not make a generator buyable: one that is open but still carries a Price is
  // turned away here.
  bool Filter(const ecs::GameEntity& generator) const override { return generator.IsLocked(); }
  void OnCurrencySubtracted(ecs::GameEntity& generator) override;

  const config::IGeneratorsBase& _generatorsBase;
};

// Reacts to the loss of a Countdown, not to a time reached, so taking the component off for
// another reason wakes this system as well.
class GeneratorCountdownRemovedSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  GeneratorCountdownRemovedSystem(ecs::GameContext& game,
                                  const config::IGeneratorsBase& generatorsBase,
                                  economy::ICurrencyService& currencyService)
      : ReactiveSystem(game, {ecs::GameMatcher::Countdown().Removed()}),
        _generatorsBase(generatorsBase),
        _currencyService(currencyService) {}

 private:
  // The trigger names just the Countdown, so other entities that lose one arrive too and are
  // sorted out here. An override replaces the base check, which is why it is called explicitly.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsGeneratorPresent();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& generators) override;

  const config::IGeneratorsBase& _generatorsBase;
  economy::ICurrencyService& _currencyService;
};

// Three changes can start production: a generator appears, loses Locked, or loses Complete because
// there is room again. They are alternatives, so a generator that is still locked also arrives
// through the first, and the trigger alone does not tell its present state.
class StartGeneratorSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  StartGeneratorSystem(ecs::GameContext& game, const config::IGeneratorsBase& generatorsBase,
                       economy::ICurrencyService& currencyService)
      : ReactiveSystem(
            game, {ecs::GameMatcher::GeneratorPresent().Added(),
                   ecs::GameMatcher::Locked().Removed(), ecs::GameMatcher::Complete().Removed()}),
        _generatorsBase(generatorsBase),
        _currencyService(currencyService) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& generators) override;

  const config::IGeneratorsBase& _generatorsBase;
  economy::ICurrencyService& _currencyService;
};

// Whoever takes from a full stock makes room.
class CurrencyCollectedGeneratorsProcessor final : public AInteractingProcessor {
 public:
  explicit CurrencyCollectedGeneratorsProcessor(ecs::GameContext& game) : _game(game) {}

 protected:
  // The interactable is the stock, an entity that refers to its owner. Once these checks pass,
  // OnInteracting may read currency and owner without asking again. Who interacts plays no part in
  // the choice.
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.IsStockPresent() && interactable.HasStackableCurrency() &&
           interactable.HasOwner();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity&) override;

 private:
  ecs::GameContext& _game;
};

}  // namespace world
