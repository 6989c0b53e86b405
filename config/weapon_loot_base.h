// Tools lying about to be picked up.
#pragma once

#include "config/remote_table.h"

namespace config {

struct WeaponLootVo {
  GlobalId weaponId;
  int32_t level = 0;
  std::string icon;
  // Stays 0 when the table leaves it out, as does level.
  float popupDelayS = 0;

  template <class V>
  void Fields(V& v) {
    v("weaponId", weaponId), v("level", level), v("icon", icon), v("popupDelayS", popupDelayS);
  }
};

struct WeaponLootDataVo {
  SerializedMap<GlobalId, WeaponLootVo> weaponLootById;

  template <class V>
  void Fields(V& v) {
    v("weaponLootById", weaponLootById);
  }
};

class IWeaponLootBase : public ILookup<WeaponLootVo> {
 public:
  // Null without one, with an error in the log.
  virtual const std::string* TryGetIconByWeaponId(GlobalId weaponId) const = 0;
};

class WeaponLootBase final : public ARemoteBase<WeaponLootDataVo, IWeaponLootBase> {
 public:
  explicit WeaponLootBase(const IAppConfigService& appConfig)
      : ARemoteBase("WeaponLootData", "weapon_loot_data", appConfig) {}

  // Looks up by the id of the loot, not of the weapon, and logs nothing itself.
  const WeaponLootVo* TryGet(GlobalId id) const override { return Data.weaponLootById.Find(id); }
  // The pointer leads into _iconByWeapon, which is cleared on loading, so it shouldn't be kept
  // beyond that.
  const std::string* TryGetIconByWeaponId(GlobalId weaponId) const override;

 private:
  void OnDataLoaded() override;

  // Derived from Data, whose map is keyed by loot id, and filled in OnDataLoaded; before that it
  // is empty.
  foundation::OrderedMap<GlobalId, std::string> _iconByWeapon;
};

}  // namespace config
