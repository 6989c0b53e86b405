/*
 * Finds a weapon's record for a level. An unknown level is logged and replaced by the last one,
 * while an unknown weapon throws or gives null.
 */
#include "config/weapons_base.h"

#include "config/assets_base.h"
#include "config/remote_table_code.h"
#include "config/weapon_visual_data.h"

namespace config {

template class ARemoteBase<WeaponsDataVo, IWeaponsBase>;

const std::shared_ptr<WeaponVisualData>& WeaponLevelVo::VisualData() const {
  return WeaponVisualAssets::Get(visualId);
}

const WeaponLevelVo* WeaponLevelsVo::TryGet(int32_t level) const {
  // Levels count from 1, the array from 0: level 3 is element 2. HasLevel has already refused 0
  // and below, so the cast cannot wrap.
  return HasLevel(level) ? &array[static_cast<size_t>(level) - 1] : nullptr;
}

const WeaponLevelVo& WeaponsBase::GetWeapon(GlobalId id, int32_t level) const {
  const WeaponLevelsVo& weapon = GetWeapon(id);
  if (const WeaponLevelVo* found = weapon.TryGet(level)) return *found;
  engine::LogError(engine::Format("[{0}]  No level '{1}' for weapon '{2}'. Return last level.",
                                  "WeaponsBase", level, id));
  return weapon.array[weapon.array.size() - 1];
}

const WeaponLevelVo* WeaponsBase::TryGetWeapon(GlobalId id, int32_t level) const {
  // Asks first, because GetWeapon throws for an unknown id.
  return Data.weaponById.ContainsKey(id) ? &GetWeapon(id, level) : nullptr;
}

}  // namespace config
