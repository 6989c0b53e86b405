/*
 * Answers what an owner has by walking through his weapon entities, and picks strategies from a
 * table indexed by their enum value, which is filled once on construction. An index without an
 * entry yields a shared stub, so callers get a usable reference in any case.
 */
#include "combat/weapons/weapon_service.h"

#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_strategy.h"
#include "engine/log.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"

namespace combat {

StubWeaponStrategy& StubWeaponStrategy::Instance() {
  static StubWeaponStrategy stub;
  return stub;
}

WeaponService::WeaponService(ecs::WeaponContext& weapons, std::vector<IWeaponStrategy*> strategies)
    : _weapons(weapons) {
  for (IWeaponStrategy* strategy : strategies) {
    // A value outside the table throws here, at construction. Of two strategies with the same
    // value the later one stays.
    _strategies.at(static_cast<size_t>(strategy->Strategy())) = strategy;
  }
}

ecs::WeaponEntity* WeaponService::GetWeapon(core::Uid ownerUid, foundation::GlobalId weaponId) {
  for (ecs::WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, ownerUid)) {
    if (weapon.HasWeaponId() && weapon.WeaponId()->Value == weaponId) return &weapon;
  }
  return nullptr;
}

IWeaponStrategy& WeaponService::GetStrategy(config::EWeaponStrategy strategy) {
  const auto index = static_cast<size_t>(strategy);
  // A negative value is caught as well, since it turns into a huge index.
  if (index < _strategies.size() && _strategies[index]) return *_strategies[index];
  engine::LogError(
      engine::Format("[{0}] No weapon strategy '{1}', use stub.", "WeaponService", strategy));
  return StubWeaponStrategy::Instance();
}

bool WeaponService::HasRequiredWeapon(core::Uid ownerUid, config::ETargetGroup targetGroup,
                                      int requiredLevel) {
  for (const ecs::WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, ownerUid)) {
    // Weapons not yet initialized don't count, as they have no Info.
    if (weapon.Level()->Value >= requiredLevel && IsTargetAvailable(weapon, targetGroup)) {
      return true;
    }
  }
  return false;
}

BOUND_AS(WeaponService, IWeaponService)

}  // namespace combat
