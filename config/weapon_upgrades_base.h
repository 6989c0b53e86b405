// Buildings that sell better levels of tools.
#pragma once

#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

// One purchasable step for a weapon. Its level is the key by which WeaponUpgradeVo::TryGet finds
// it.
struct UpgradeVo {
  int32_t level = 0;  // that it leads to
  float durationS = 0;
  float adSkipTimeDuration = 0;
  std::string adRewarded;  // the advertisement's placement
  ArrayRef<CurrencyAmount> price;

  // The visitor gets each member by reference with its name, so a new member stays unknown to it
  // until it is listed here.
  template <class V>
  void Fields(V& v) {
    v("level", level), v("durationS", durationS), v("adSkipTimeDuration", adSkipTimeDuration),
        v("adRewarded", adRewarded), v("price", price);
  }
};

struct WeaponUpgradeVo {
  GlobalId weaponId;
  ArrayRef<UpgradeVo> levels;

  // Null when the level is not listed. The result points into levels, so it must not outlive that
  // storage.
  const UpgradeVo* TryGet(int32_t level) const;
  // Throws std::out_of_range without one.
  const UpgradeVo& Get(int32_t level) const;
  bool HasUpgrade(int32_t level) const { return TryGet(level) != nullptr; }

  template <class V>
  void Fields(V& v) {
    v("weaponId", weaponId), v("levels", levels);
  }
};

struct WeaponUpgradesVo {
  std::string name;
  ArrayRef<CurrencyAmount> price;  // of the building
  // Keyed by weapon. A weapon absent here is simply not sold by this building.
  SerializedMap<GlobalId, WeaponUpgradeVo> weapons;

  template <class V>
  void Fields(V& v) {
    v("name", name), v("price", price), v("weapons", weapons);
  }
};

struct WeaponUpgradesDataVo {
  // Keyed by building, so a question about a weapon alone has to walk the entries, as
  // GetUpgradeBuildingId does.
  SerializedMap<GlobalId, WeaponUpgradesVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class IWeaponUpgradesBase {
 public:
  virtual ~IWeaponUpgradesBase() = default;
  // Null both for an unknown building and for one that does not sell the weapon; TryGetUpgrades
  // tells the two apart.
  virtual const WeaponUpgradeVo* TryGet(GlobalId upgradeId, GlobalId weaponId) const = 0;
  virtual const WeaponUpgradesVo* TryGetUpgrades(GlobalId upgradeId) const = 0;
  // Throws std::out_of_range without a record.
  virtual const WeaponUpgradesVo& GetUpgrades(GlobalId upgradeId) const = 0;
  // The first that sells this level of the weapon, or none.
  virtual GlobalId GetUpgradeBuildingId(GlobalId weaponId, int32_t level) const = 0;
};

class WeaponUpgradesBase final : public ARemoteBase<WeaponUpgradesDataVo, IWeaponUpgradesBase> {
 public:
  explicit WeaponUpgradesBase(const IAppConfigService& appConfig)
      : ARemoteBase("WeaponUpgradesData", "weapon_upgrades_data", appConfig) {}

  const WeaponUpgradeVo* TryGet(GlobalId upgradeId, GlobalId weaponId) const override;
  // The null check in TryGet relies on this lookup giving null for an unknown building.
  const WeaponUpgradesVo* TryGetUpgrades(GlobalId upgradeId) const override {
    return Data.dict.Find(upgradeId);
  }
  // For ids that must exist; where one may be unknown, TryGetUpgrades answers without an
  // exception.
  const WeaponUpgradesVo& GetUpgrades(GlobalId upgradeId) const override {
    return Data.dict.At(upgradeId);
  }
  GlobalId GetUpgradeBuildingId(GlobalId weaponId, int32_t level) const override;
};

}  // namespace config
