/*
 * Takes what was paid towards the price out of a destroyed entity's wallet and drops it where the
 * entity stood.
 */
#include "world/payment/return_paid_currency_system.h"

#include <algorithm>

#include "economy/currency_drop_service.h"
#include "economy/currency_service.h"
#include "runtime/di/binding.h"

namespace world {

void ReturnPaidCurrencySystem::Execute(const ecs::Entities<ecs::GameEntity>& entities) {
  constexpr int MaxPiles = 4;
  for (const ecs::GameEntity& entity : entities) {
    for (const auto& [id, price] : entity.Price()->Value) {
      // Never more than the price: 70 held against 50 returns 50, 30 held returns 30.
      const config::CurrencyAmount paid{id, std::min(_currencyService.Get(entity, id), price)};
      if (paid.value <= 0 || !_currencyService.Sub(entity, paid)) continue;
      _currencyDropService.DropOnGround(paid, entity.Position()->Value, MaxPiles);
    }
  }
}

BOUND_AS(ReturnPaidCurrencySystem, ecs::ISystem)

}  // namespace world
