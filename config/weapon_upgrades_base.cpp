/*
 * Finds which building sells which level of a weapon. A single level is found by scanning the
 * weapon's list, and buildings and weapons through the maps in Data.
 */
#include "config/weapon_upgrades_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<WeaponUpgradesDataVo, IWeaponUpgradesBase>;

const UpgradeVo* WeaponUpgradeVo::TryGet(int32_t level) const {
  // Compares the stored level, not the position, so levels may have gaps; of duplicates the first
  // wins.
  for (const UpgradeVo& upgrade : levels) {
    if (upgrade.level == level) return &upgrade;
  }
  return nullptr;
}

const UpgradeVo& WeaponUpgradeVo::Get(int32_t level) const {
  if (const UpgradeVo* upgrade = TryGet(level)) return *upgrade;
  throw std::out_of_range(engine::Format("[{0}] Weapon {1} no upgrade for level: {2}",
                                         "WeaponUpgradesDataVo", weaponId, level));
}

const WeaponUpgradeVo* WeaponUpgradesBase::TryGet(GlobalId upgradeId, GlobalId weaponId) const {
  const WeaponUpgradesVo* building = TryGetUpgrades(upgradeId);
  return building ? building->weapons.Find(weaponId) : nullptr;
}

GlobalId WeaponUpgradesBase::GetUpgradeBuildingId(GlobalId weaponId, int32_t level) const {
  // Scans building by building, and an unsold level ends in GlobalId::Empty, not an exception.
  for (const auto& [id, building] : Data.dict) {
    const WeaponUpgradeVo* upgrade = building.weapons.Find(weaponId);
    if (upgrade && upgrade->HasUpgrade(level)) return id;
  }
  return GlobalId::Empty;
}

}  // namespace config
