/*
 * Finds which of the player's weapons a building can raise to the next level, and carries out the
 * raise. HasUpgrade matches the player's weapons with the building's offers and fills the info.
 * UpgradeWeapon only queues that info with the building's Uid, and UpgradeWeaponCmdSystem replaces
 * the weapon when it executes the command. The level to reach travels inside the command, so the
 * offers are not consulted again.
 */
#include "combat/weapons/weapon_upgrade_service.h"

#include "combat/weapons/weapon_operations.h"
#include "config/assets_base.h"
#include "config/weapons_base.h"
#include "engine/texture.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

std::shared_ptr<engine::Sprite> WeaponUpgradeService::GetWeaponIcon(
    const WeaponUpgradeInfo& upgrade) {
  const auto* level = _weaponsBase.TryGetWeapon(upgrade.WeaponId, upgrade.Upgrade.level);
  return level ? config::IconAssets::Get(level->icon) : nullptr;
}

GameEntity* WeaponUpgradeService::GetUpgradeBuilding(foundation::GlobalId weaponId, int32_t level) {
  return GetEntityWithPrimaryGlobalId(_game,
                                      _weaponUpgradesBase.GetUpgradeBuildingId(weaponId, level));
}

bool WeaponUpgradeService::HasUpgrade(const GameEntity& building, WeaponUpgradeInfo& info) {
  // Emptied before the checks, so that each way of returning false leaves an empty info.
  info = {};
  const GameEntity* player = _game.PlayerEntity();
  const auto* offers = _weaponUpgradesBase.TryGetUpgrades(building.PrimaryGlobalId()->Value);
  if (!player || !offers) return false;
  // The first weapon that isn't destroyed and has an offer for its next level wins; others get
  // their turn only in a later call.
  for (const WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, player->Uid()->Value)) {
    if (weapon.IsDestroyed()) continue;
    const config::WeaponUpgradeVo* offer = offers->weapons.Find(weapon.WeaponId()->Value);
    const config::UpgradeVo* next = offer ? offer->TryGet(weapon.Level()->Next()) : nullptr;
    if (!next) continue;
    info = {weapon.WeaponId()->Value, *next};
    return true;
  }
  return false;
}

void WeaponUpgradeService::UpgradeWeapon(const GameEntity& building,
                                         const WeaponUpgradeInfo& upgrade) {
  _commandBuffer.Create<WeaponUpgradeCmd>() = {building.Uid()->Value, upgrade};
}

// A building that is gone by now doesn't stop the upgrade, and a missing player or weapon doesn't
// keep the building from being marked as not complete.
void UpgradeWeaponCmdSystem::Execute(WeaponUpgradeCmd& command) {
  if (GameEntity* building = GetEntityWithUid(_game, command.WeaponUpgradeEntityUid)) {
    building->IsComplete(false);
  }
  const GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  for (WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, player->Uid()->Value)) {
    if (weapon.IsDestroyed() || weapon.WeaponId()->Value != command.UpgradeInfo.WeaponId) continue;
    ReplaceByLevel(weapon, command.UpgradeInfo.Upgrade.level, _weapons, _game, _buffService);
    // Ends at the first match, so one command replaces at most one weapon.
    return;
  }
}

BOUND_AS(WeaponUpgradeService, IWeaponUpgradeService)
BOUND_AS(UpgradeWeaponCmdSystem, ecs::ISystem)

}  // namespace combat
