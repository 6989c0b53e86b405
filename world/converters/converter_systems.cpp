/*
 * Sells converters and opens them to the player once they are paid for. Initialization binds each
 * configured view and gives the locked ones their price; a generator that grows a fitting currency
 * then switches the currency drop on, and the payment clears price, drop and lock together. Locked
 * decides throughout whether a converter is still for sale.
 */
#include "world/converters/converter_systems.h"

#include "config/converters_base.h"
#include "config/generators_base.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "world/buildings.h"
#include "world/location/location_view.h"

namespace world {

void ConverterInitializeSystem::Initialize() {
  for (IConverterView* view : _locationViewHolder.Value()->All<IConverterView>()) {
    const config::ConverterVo* config = FindConfig(_convertersBase, *view);
    if (!config) continue;
    ecs::GameEntity& converter = FindOrCreateEntity(_game, *view);
    if (!converter.IsLoaded()) converter.IsLocked(true);
    core::Initialize(view->Present(), converter, _game);
    // The price is taken from the tables at each start, so a loaded converter that is still locked
    // gets the present one.
    if (converter.IsLocked()) converter.ReplacePrice(config->priceCurrency);
    if (!converter.IsLocked()) converter.IsCurrencyDropActive(false);
    converter.IsIgnoreInteracting(converter.IsLocked());
  }
}

void OfferConverterSystem::Execute(const ecs::Entities<ecs::GameEntity>& generators) {
  // The loop below changes only the currency drop, which this matcher doesn't ask for, so the
  // group keeps its members while it is walked.
  const auto& converters = _game.GetGroup(
      ecs::GameMatcher::AllOf(ecs::GameMatcher::ConverterPresent(), ecs::GameMatcher::Locked()));
  for (const ecs::GameEntity& generator : generators) {
    const auto* grows = _generatorsBase.TryGet(generator.PrimaryGlobalId()->Value);
    if (!grows) continue;
    for (ecs::GameEntity& converter : converters.GetEntities()) {
      const auto* trade = _convertersBase.TryGet(converter.PrimaryGlobalId()->Value);
      // A generator producing currency 7 puts a locked converter that takes 7 on offer, while one
      // that takes 8 stays as it is.
      if (trade && trade->inCurrency.id == grows->produceCurrency.id) {
        converter.IsCurrencyDropActive(true);
      }
    }
  }
}

void BuyConverterSystem::OnCurrencySubtracted(ecs::GameEntity& converter) {
  converter.RemovePrice();
  converter.IsCurrencyDropActive(false);
  converter.IsIgnoreInteracting(false);
  converter.IsLocked(false);
}

BOUND_AS(ConverterInitializeSystem, ecs::ISystem)
BOUND_AS(OfferConverterSystem, ecs::ISystem)
BOUND_AS(BuyConverterSystem, ecs::ISystem)
BOUND_AS(ConverterCompleteSystem, ecs::ISystem)

}  // namespace world
