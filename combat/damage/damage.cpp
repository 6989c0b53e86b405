/*
 * Builds the damage entities that the apply systems act on later: a weapon hit carries a weapon
 * and a duration, a pure hit carries the amount itself. No health changes here.
 */
#include "combat/damage/damage.h"

#include "runtime/contexts/damage_context.h"

namespace combat {

ecs::DamageEntity& CreateWeaponDamage(ecs::DamageContext& damages, core::Uid attackerUid,
                                      core::Uid targetUid, core::Uid weaponUid, float hitDuration,
                                      float damageDelay) {
  ecs::DamageEntity& damage = damages.CreateEntity();
  damage.AddOwner(attackerUid);
  damage.AddTarget(targetUid);
  damage.AddWeapon(weaponUid);
  damage.AddHitDuration(hitDuration);
  // Zero adds no countdown, as its mere presence would keep the damage from being due.
  if (damageDelay != 0) damage.AddCountdown(damageDelay);
  return damage;
}

ecs::DamageEntity& CreatePureDamage(ecs::DamageContext& damages, core::Uid attackerUid,
                                    core::Uid targetUid, float pureDamageValue, float damageDelay) {
  ecs::DamageEntity& damage = damages.CreateEntity();
  damage.AddOwner(attackerUid);
  damage.AddTarget(targetUid);
  damage.AddPureDamage(pureDamageValue);
  if (damageDelay != 0) damage.AddCountdown(damageDelay);
  return damage;
}

}  // namespace combat
