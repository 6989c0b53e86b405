// Floors and walls: bound at the start of a location, begun by whoever stands on them, and paid for
// when they are clean.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interacting_processor.h"
#include "world/payment/subtract_required_currency_system.h"

namespace config {
class IConstructionsBase;
}

namespace world {

class IConstructionStageProcessorFactory;
class ILocationViewHolder;

// Joins each view whose id is in the tables to its saved entity, or to a new one, and leaves other
// views unbound. The holder's location is dereferenced at once, so it must be set before
// Initialize runs.
class ConstructionInitializeSystem final : public ecs::IInitializeSystem {
 public:
  ConstructionInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                               const config::IConstructionsBase& constructionsBase)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _constructionsBase(constructionsBase) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IConstructionsBase& _constructionsBase;
};

// Cleaning begins.
class ConstructionInteractingProcessor final : public AInteractingProcessor {
 public:
  explicit ConstructionInteractingProcessor(const config::IConstructionsBase& constructionsBase)
      : _constructionsBase(constructionsBase) {}

 protected:
  // Both flags are needed: a clean entity may be locked too, but then it waits for payment and not
  // for a visitor. OnInteracting clears Locked, so the same entity fails this test afterwards and
  // cleaning isn't reported as started twice.
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.IsConstructionPresent() && !interactable.IsClean() &&
           interactable.IsLocked();
  }
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  const config::IConstructionsBase& _constructionsBase;
};

// Also for what was saved half done.
class AddStageProcessorConstructionSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Three triggers cover the ways to get here: an entity bound at the start of the location, one
  // that has become clean, and one whose lock was lifted by interaction or payment. The filter
  // looks at the present flags and not at which trigger fired, so one entity may safely arrive by
  // several.
  AddStageProcessorConstructionSystem(ecs::GameContext& game,
                                      IConstructionStageProcessorFactory& stageProcessorFactory)
      : ReactiveSystem(game,
                       {ecs::GameMatcher::ConstructionPresent().Added(),
                        ecs::GameMatcher::Clean().Added(), ecs::GameMatcher::Locked().Removed()}),
        _stageProcessorFactory(stageProcessorFactory) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  IConstructionStageProcessorFactory& _stageProcessorFactory;
};

// Puts the price of the tables on what has become clean and is still locked, in place of a price
// it may already carry. The lookup has no branch for an unknown id; it relies on
// ConstructionInitializeSystem having bound just those ids that the tables have.
class AddPriceConstructionSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  AddPriceConstructionSystem(ecs::GameContext& game,
                             const config::IConstructionsBase& constructionsBase)
      : ReactiveSystem(game, {ecs::GameMatcher::Clean().Added()}),
        _constructionsBase(constructionsBase) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  const config::IConstructionsBase& _constructionsBase;
};

// Takes the payment that stands between cleaning and building. The base class is given the
// constructions as candidates and calls back into OnCurrencySubtracted, which lifts the second
// lock.
class UnlockByPriceConstructionSystem final : public ASubtractRequiredCurrencySystem {
 public:
  UnlockByPriceConstructionSystem(ecs::GameContext& game,
                                  economy::ICurrencyService& currencyService,
                                  services::IAdsService& adsService,
                                  const config::IConstructionsBase& constructionsBase)
      : ASubtractRequiredCurrencySystem(game, ecs::GameMatcher::ConstructionPresent(),
                                        currencyService, adsService),
        _constructionsBase(constructionsBase) {}

 private:
  // OnCurrencySubtracted switches the currency drop off, so a construction that has been paid for
  // no longer passes here.
  bool Filter(const ecs::GameEntity& entity) const override {
    return entity.IsCurrencyDropActive() && !entity.IsComplete();
  }
  void OnCurrencySubtracted(ecs::GameEntity& construction) override;

  const config::IConstructionsBase& _constructionsBase;
};

}  // namespace world
