/*
 * Gives characters the weapons their configuration lists, and fills new weapon entities from the
 * weapon tables. The two steps are linked by entity state alone: a created weapon gets an id, and
 * the initializing system reacts to that, wherever the weapon came from.
 */
#include "combat/weapons/weapon_setup_systems.h"

#include "combat/aims/target_info.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "config/characters_base.h"
#include "config/weapons_base.h"
#include "engine/log.h"
#include "runtime/di/binding.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

void AddWeaponForCharacterSystem::Execute(const ecs::Entities<GameEntity>& characters) {
  for (const GameEntity& character : characters) {
    const core::Uid uid = character.Uid()->Value;
    const config::CharacterVo config = _charactersBase.Get(character.CharacterType()->Value);
    for (const foundation::GlobalId id : config.weaponIds) {
      // A weapon he already owns keeps its level; only missing ones start at 1.
      if (!_weaponService.GetWeapon(uid, id)) CreateWeapon(_weapons, id, 1, uid);
    }
  }
}

void InitializeWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    const foundation::GlobalId id = weapon.WeaponId()->Value;
    const int level = weapon.Level()->Value;
    const config::WeaponLevelVo* info = _weaponsBase.TryGetWeapon(id, level);
    if (!info) {
      // It stays without Info until it is removed; the rest of the batch goes on.
      weapon.IsDestroyed(true);
      engine::LogError(
          engine::Format("[{0}] No weapon with id '{1}'", "InitializeWeaponSystem", id));
      continue;
    }
    weapon.ReplaceInfo(std::make_shared<const config::WeaponLevelVo>(*info));
    auto targets = std::make_shared<std::vector<TargetInfo>>();
    // Room for 8 from the start, not a limit.
    targets->reserve(8);
    weapon.ReplaceTargetInfos(targets);
    weapon.ReplaceComboIndex(0);
    weapon.ReplaceComboHitIndex(0);
    // Has to follow ReplaceInfo: without Info there are no combos, and every weapon would be
    // reported. The weapon itself is kept.
    if (!HasHits(weapon)) {
      engine::LogError(
          engine::Format("[{0}] Weapon '{1}' has no hits", "InitializeWeaponSystem", id));
    }
  }
}

BOUND_AS(WeaponUidEntitySystem, ecs::ISystem)
BOUND_AS(AddWeaponForCharacterSystem, ecs::ISystem)
BOUND_AS(InitializeWeaponSystem, ecs::ISystem)
BOUND_AS(DestroyWeaponSystem, ecs::ISystem)

}  // namespace combat
