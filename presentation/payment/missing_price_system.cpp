/*
 * At each interval it looks for the price at which the player stands still, marks the currencies
 * he has none of, and opens the notice for the first. The price marked last is remembered, so its
 * marks are taken back when he moves or turns to another.
 */
#include "presentation/payment/missing_price_system.h"

#include "combat/player_views.h"
#include "economy/currency_service.h"
#include "presentation/payment/remaining_price_views.h"
#include "runtime/di/binding.h"

namespace presentation {

RemainingPriceView* MissingPriceSystem::FindPrice(const ecs::GameEntity& player) const {
  // Any movement counts as not standing at a price, which also clears the marks.
  if (player.HasVelocity() && player.Velocity()->Value != engine::Vector3()) return nullptr;
  for (const ecs::GameEntity& zone : _visited.GetEntities()) {
    if (!zone.IsCurrencyDropActive() || !zone.HasRemainingPrice() ||
        zone.InTriggerInteract()->Uid != player.Uid()->Value) {
      continue;
    }
    // Prices of another view class, such as SingleRemainingPriceView, have no lines to mark and
    // are passed over.
    if (auto* price = dynamic_cast<RemainingPriceView*>(zone.RemainingPrice()->Value.Get())) {
      return price;
    }
  }
  return nullptr;
}

void MissingPriceSystem::UpdateInterval() {
  const ecs::GameEntity* player = _game.PlayerEntity();
  RemainingPriceView* price = player ? FindPrice(*player) : nullptr;
  // With nothing reported missing, the old price's lines all go back to their default look.
  if (_marked && _marked.Get() != price) _marked->MarkMissing([](auto) { return false; });
  _marked = price;
  if (!price) return;
  const foundation::GlobalId missing = price->MarkMissing(
      [this](foundation::GlobalId currency) { return _currencyService.PlayerGet(currency) == 0; });
  if (missing == foundation::GlobalId::Empty) return;
  _notEnoughView.OpenNotEnoughCurrency(player->Uid()->Value, missing);
}

BOUND_AS(MissingPriceSystem, ecs::ISystem)

}  // namespace presentation
