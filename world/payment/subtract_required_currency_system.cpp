/*
 * Sells priced entities. Each frame it takes those whose pay zones are active and whose own wallet
 * covers the price, subtracts it, and ends the visits at their zones. Only then does the derived
 * class react through OnCurrencySubtracted, and an interstitial follows.
 */
#include "world/payment/subtract_required_currency_system.h"

#include <algorithm>

#include "economy/currency_service.h"
#include "services/ads_service.h"

namespace world {

void ASubtractRequiredCurrencySystem::Update() {
  for (ecs::GameEntity& entity : _group.GetEntities()) {
    if (!entity.IsEnabled() || entity.IsDestroyed() || !entity.HasPrice()) continue;
    if (!Filter(entity) || !IsCurrencyDropActive(entity)) continue;
    const auto price = entity.Price()->Value;
    // The price is paid whole or not at all: with a price of 100 and 99 in the wallet nothing is
    // subtracted, and the entity is looked at again in the next frame.
    if (!_currencyService.Has(entity, price)) continue;
    _currencyService.Sub(entity, price);
    EndVisits(entity);
    OnCurrencySubtracted(entity);
    _adsService.ShowInterstitial(services::AdPlaces::TRIGGER_ZONE_PURCHASE_COMPLETE_INTER);
  }
}

bool ASubtractRequiredCurrencySystem::IsCurrencyDropActive(const ecs::GameEntity& entity) const {
  return entity.IsCurrencyDropActive() ||
         std::ranges::any_of(GetEntitiesWithOwner(_game, entity.Uid()->Value),
                             [](const auto& owned) { return owned.IsCurrencyDropActive(); });
}

// Who still stands there pays no second price, neither in this frame nor, all at once, in the next.
void ASubtractRequiredCurrencySystem::EndVisits(const ecs::GameEntity& entity) {
  for (ecs::GameEntity& owned : GetEntitiesWithOwner(_game, entity.Uid()->Value)) {
    if (!owned.HasCurrencyDropPlace() || !owned.HasInTriggerInteract()) continue;
    owned.TryRemoveInteracted();
    owned.IsRemoveInteract(true);
  }
}

}  // namespace world
