/*
 * Carries out what an interaction does to things without a feature of their own: here, choosing
 * the weapon to equip, and registering both processors under their common interface.
 */
#include "world/interaction/interacting_processors.h"

#include <algorithm>
#include <stdexcept>

#include "config/weapons_base.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"
#include "world/interaction/equip_weapon_values.h"

namespace world {
namespace {

bool IsMeant(const EquipWeaponValues& values, const ecs::WeaponEntity& weapon) {
  switch (values.equipWeaponStrategy) {
    case EEquipWeaponStrategy::ByWeaponId:
      return weapon.WeaponId()->Value == values.weaponId;
    case EEquipWeaponStrategy::ByTargetGroup:
      // HasInfo comes first because the target groups are read from Info. The level is a minimum:
      // a weaponLevel of 2 accepts levels 2 and 3, but not 1.
      return weapon.HasInfo() && weapon.Level()->Value >= values.weaponLevel &&
             std::ranges::count(weapon.Info()->Value->targetGroups, values.targetGroup) > 0;
  }
  throw std::out_of_range("[EquipWeaponProcess] Unknown strategy");
}

}  // namespace

// Requests only the first living match among the interactor's weapons, in the order they are
// listed, not the best one. Without a match nothing changes.
void EquipWeaponProcess::OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) {
  const EquipWeaponValues& values = *interactable.EquipWeapon()->Value;
  for (ecs::WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, interactor.Uid()->Value)) {
    if (weapon.IsDestroyed() || !IsMeant(values, weapon)) continue;
    weapon.IsTryEquip(true);
    return;
  }
}

BOUND_AS(DestroyOnInteractedProcessor, IInteractingProcessor)
BOUND_AS(EquipWeaponProcess, IInteractingProcessor)

}  // namespace world
