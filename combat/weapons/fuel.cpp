/*
 * Estimates the currency that an owner's tools burn to break a set of targets, and checks whether
 * the stock covers a single hit. The estimate uses the same product of dps, duration and attacker
 * damage as ApplyWeaponDamageSystem, so a change to one has to be made in the other.
 */
#include "combat/weapons/fuel.h"

#include <cmath>

#include "combat/weapons/weapon_operations.h"
#include "config/weapon_visual_data.h"
#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/contexts/weapon_context.h"

namespace combat {

Fuel FuelFor(std::span<ecs::GameEntity* const> targets, core::Uid ownerUid,
             ecs::WeaponContext& weapons, ecs::AttributeContext& attributes) {
  Fuel fuel;
  const ecs::AttributeEntity* owner = GetEntityWithUid(attributes, ownerUid);
  if (!owner || !owner->HasDamage()) return fuel;
  for (const ecs::WeaponEntity& weapon : GetEntitiesWithOwner(weapons, ownerUid)) {
    if (!weapon.HasInfo() || !HasHits(weapon)) continue;
    const config::WeaponLevelVo& info = *weapon.Info()->Value;
    const float damage = info.dps * CurrentHit(weapon).duration * owner->Damage()->Final();
    // Damage of zero or less must not get through, as it is the divisor below.
    if (info.consumedCurrency.IsEmpty() || damage <= 0) continue;
    for (const ecs::GameEntity* target : targets) {
      const ecs::AttributeEntity* numbers = GetEntityWithUid(attributes, target->Uid()->Value);
      if (!numbers || !numbers->HasHealth() || !target->HasTargetGroup() ||
          !IsTargetAvailable(weapon, target->TargetGroup()->Value)) {
        continue;
      }
      // Hits are rounded up for each target, as spare damage does not carry over: 25 health at 10
      // a hit takes 3 hits, which at 2 units each adds 6.
      const auto hits = static_cast<int64_t>(std::ceil(numbers->Health()->Value / damage));
      fuel.perHit = info.consumedCurrency;
      fuel.all = {fuel.perHit.id, fuel.all.value + fuel.perHit.value * hits};
    }
  }
  return fuel;
}

bool HasFuel(const ecs::GameEntity& owner, const ecs::WeaponEntity& weapon,
             economy::ICurrencyService& currencyService) {
  const config::CurrencyAmount& consumed = weapon.Info()->Value->consumedCurrency;
  return consumed.IsEmpty() || currencyService.Get(owner, consumed.id) >= consumed.value;
}

}  // namespace combat
