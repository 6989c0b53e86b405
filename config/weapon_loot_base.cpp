/*
 * Finds a weapon's icon through an index that is rebuilt from the loot whenever data is loaded.
 */
#include "config/weapon_loot_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<WeaponLootDataVo, IWeaponLootBase>;

const std::string* WeaponLootBase::TryGetIconByWeaponId(GlobalId weaponId) const {
  const std::string* icon = _iconByWeapon.Find(weaponId);
  if (!icon) {
    engine::LogError(
        engine::Format("[{0}]  No icon for weapon '{1}'.", "WeaponLootBase", weaponId));
  }
  return icon;
}

void WeaponLootBase::OnDataLoaded() {
  // Cleared first, so a second load keeps no icons of the first.
  _iconByWeapon.Clear();
  for (const auto& [id, loot] : Data.weaponLootById) _iconByWeapon.Set(loot.weaponId, loot.icon);
}

}  // namespace config
