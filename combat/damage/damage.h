// The only way to hurt something: one short-lived entity for each hit. It acts in the next frame,
// or after its delay. Nothing happens when attacker, target or weapon are gone by then.
#pragma once

#include "runtime/core/uid.h"

namespace ecs {
class DamageContext;
class DamageEntity;
}  // namespace ecs

namespace combat {

// As much as the weapon does in that time; nothing to targets that need a better weapon.
ecs::DamageEntity& CreateWeaponDamage(ecs::DamageContext& damages, core::Uid attackerUid,
                                      core::Uid targetUid, core::Uid weaponUid, float hitDuration,
                                      float damageDelay);
// That much health.
ecs::DamageEntity& CreatePureDamage(ecs::DamageContext& damages, core::Uid attackerUid,
                                    core::Uid targetUid, float pureDamageValue, float damageDelay);

}  // namespace combat
