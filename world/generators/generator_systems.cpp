/*
 * Runs generators that fill a stock of one currency up to a maximum, round by round. At the start,
 * views are bound to entities, and new ones are locked and priced; buying takes off the lock and
 * the price. StartGeneratorSystem then sets a countdown, and when that is gone
 * GeneratorCountdownRemovedSystem adds the yield and sets the next one. A full stock marks the
 * generator as complete, which stops it until collecting clears the mark. Generators that have
 * left the tables don't produce.
 */
#include "world/generators/generator_systems.h"

#include "config/generators_base.h"
#include "economy/currency_service.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/buildings.h"
#include "world/location/location_view.h"

namespace world {

using config::CurrencyAmount;
using config::GeneratorVo;
using ecs::GameEntity;

namespace {

// Null for one that was saved but has left the tables.
const GeneratorVo* ConfigOf(const GameEntity& generator,
                            const config::IGeneratorsBase& generatorsBase) {
  return generatorsBase.TryGet(generator.PrimaryGlobalId()->Value);
}

}  // namespace

void GeneratorsInitializeSystem::Initialize() {
  for (IGeneratorView* view : _locationViewHolder.Value()->All<IGeneratorView>()) {
    const GeneratorVo* config = FindConfig(_generatorsBase, *view);
    if (!config) continue;
    GameEntity& generator = FindOrCreateEntity(_game, *view);
    // Only new ones are locked here; a loaded one keeps the state it was saved with.
    if (!generator.IsLoaded()) generator.IsLocked(true);
    // Follows from the countdown, so one that was saved in the middle of a round goes on
    // producing.
    generator.IsProducing(generator.HasCountdown());
    core::Initialize(view->Present(), generator, _game);
    // Taken from the tables at each start, so a changed price also reaches saved generators that
    // are still locked.
    if (generator.IsLocked()) generator.ReplacePrice(config->price);
    SetStockCurrency(_game, generator, config->produceCurrency.id);
  }
}

void BuyGeneratorSystem::OnCurrencySubtracted(GameEntity& generator) {
  // Price and lock go before the tables are asked, so what was paid for opens even if its entry is
  // gone.
  generator.RemovePrice();
  generator.IsLocked(false);
  generator.IsCurrencyDropActive(false);
  const GeneratorVo* config = ConfigOf(generator, _generatorsBase);
  if (!config) return;
  // Comes with a full stock, so it is complete at once and the first round waits until something
  // is collected.
  if (config->isBuildFull) {
    _currencyService.Add(generator, CurrencyAmount{config->produceCurrency.id, config->maxAmount});
    generator.IsComplete(true);
  }
  services::AnalyticEvents::BuildingBuilt(config->name);
}

void GeneratorCountdownRemovedSystem::Execute(const ecs::Entities<GameEntity>& generators) {
  for (GameEntity& generator : generators) {
    const GeneratorVo* config = ConfigOf(generator, _generatorsBase);
    if (!config) continue;
    // The round ends without a yield and no new one is set. StartGeneratorSystem won't take the
    // generator up while the flag is on.
    if (generator.IsIgnoreInteracting()) {
      generator.IsProducing(false);
      continue;
    }
    CurrencyAmount made = config->produceCurrency;
    // Below 0 when the stock was larger once.
    const int64_t missing = config->maxAmount - _currencyService.Get(generator, made.id);
    // With a maximum of 10 and a yield of 4: at 4 in stock 6 are missing, so 4 are added and
    // another round begins. At 8 only 2 are missing, so 2 are added and the generator is complete.
    // A yield that fits exactly completes it too.
    if (made.value < missing) {
      generator.AddCountdown(config->produceTimeS);
    } else {
      generator.IsComplete(true);
      generator.IsProducing(false);
      made.value = missing;
    }
    // Zero or less when the stock was already full or over; then nothing is added, and nothing
    // taken away.
    if (made.value > 0) _currencyService.Add(generator, made);
  }
}

bool StartGeneratorSystem::Filter(GameEntity& entity) {
  // A running countdown is left to GeneratorCountdownRemovedSystem, and a complete generator waits
  // for collecting. Without the check for a countdown, Execute would add a second one.
  return entity.IsGeneratorPresent() && !entity.HasCountdown() && !entity.IsLocked() &&
         !entity.IsComplete() && !entity.IsIgnoreInteracting() && !entity.IsDestroyed();
}

void StartGeneratorSystem::Execute(const ecs::Entities<GameEntity>& generators) {
  for (GameEntity& generator : generators) {
    const GeneratorVo* config = ConfigOf(generator, _generatorsBase);
    if (!config) continue;
    // The stock decides, not the mark: one that is full but not marked is completed here instead
    // of started.
    if (_currencyService.Get(generator, config->produceCurrency.id) < config->maxAmount) {
      generator.AddCountdown(config->produceTimeS);
      generator.IsProducing(true);
    } else {
      generator.IsComplete(true);
    }
  }
}

void CurrencyCollectedGeneratorsProcessor::OnInteracting(GameEntity& interactable, GameEntity&) {
  // What is touched is the currency, not the generator. Its owner may be gone or be something
  // other than a generator.
  GameEntity* owner = GetEntityWithUid(_game, interactable.Owner()->Uid);
  // Lets the generator pass the filter of StartGeneratorSystem again, which then looks at the
  // stock afresh.
  if (owner && owner->IsGeneratorPresent()) owner->IsComplete(false);
}

BOUND_AS(GeneratorsInitializeSystem, ecs::ISystem)
BOUND_AS(BuyGeneratorSystem, ecs::ISystem)
BOUND_AS(GeneratorCountdownRemovedSystem, ecs::ISystem)
BOUND_AS(StartGeneratorSystem, ecs::ISystem)
BOUND_AS(CurrencyCollectedGeneratorsProcessor, IInteractingProcessor)

}  // namespace world
