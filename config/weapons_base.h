// Tools and weapons by level, and the shapes in which they find their targets.
#pragma once

#include "config/aim_type.h"
#include "config/currency_amount.h"
#include "config/remote_table.h"
#include "config/target_group.h"
#include "config/weapon_strategy.h"

namespace config {

struct WeaponVisualData;

struct WeaponLevelVo {
  std::string icon;
  std::string visualId;
  EWeaponStrategy strategy{};
  GlobalId aimId;
  float dps = 0;
  CurrencyAmount consumedCurrency;
  GlobalId equippedBuffId;
  std::string beginAttackBuffId;
  ArrayRef<ETargetGroup> targetGroups;

  // Null when missing.
  const std::shared_ptr<WeaponVisualData>& VisualData() const;

  template <class V>
  void Fields(V& v) {
    v("icon", icon), v("visualId", visualId), v("strategy", strategy), v("aimId", aimId),
        v("dps", dps), v("consumedCurrency", consumedCurrency), v("equippedBuffId", equippedBuffId),
        v("beginAttackBuffId", beginAttackBuffId), v("targetGroups", targetGroups);
  }
};

struct WeaponLevelsVo {
  std::string name;
  ArrayRef<WeaponLevelVo> array;  // level 1 first

  bool HasLevel(int32_t level) const { return level > 0 && level <= array.Length(); }
  const WeaponLevelVo* TryGet(int32_t level) const;

  template <class V>
  void Fields(V& v) {
    v("name", name), v("array", array);
  }
};

struct AimVo {
  EAimType type{};
  int32_t maxTargets = 0;      // 0: as many as there are
  std::string parametersJson;  // the measures of the shape, a record of its type

  template <class V>
  void Fields(V& v) {
    v("type", type), v("maxTargets", maxTargets), v("parametersJson", parametersJson);
  }
};

struct WeaponsDataVo {
  SerializedMap<GlobalId, WeaponLevelsVo> weaponById;
  SerializedMap<GlobalId, AimVo> aimById;

  template <class V>
  void Fields(V& v) {
    v("weaponById", weaponById), v("aimById", aimById);
  }
};

class IWeaponsBase {
 public:
  virtual ~IWeaponsBase() = default;
  virtual const AimVo* TryGetAim(GlobalId id) const = 0;
  // These throw std::out_of_range without the weapon. A missing level is logged and answered with
  // the last one.
  virtual const WeaponLevelsVo& GetWeapon(GlobalId id) const = 0;
  virtual const WeaponLevelVo& GetWeapon(GlobalId id, int32_t level) const = 0;
  // Null without the weapon; a missing level as above.
  virtual const WeaponLevelVo* TryGetWeapon(GlobalId id, int32_t level) const = 0;
};

class WeaponsBase final : public ARemoteBase<WeaponsDataVo, IWeaponsBase> {
 public:
  explicit WeaponsBase(const IAppConfigService& appConfig)
      : ARemoteBase("WeaponsData", "weapons_data", appConfig) {}

  const AimVo* TryGetAim(GlobalId id) const override { return Data.aimById.Find(id); }
  const WeaponLevelsVo& GetWeapon(GlobalId id) const override { return Data.weaponById.At(id); }
  const WeaponLevelVo& GetWeapon(GlobalId id, int32_t level) const override;
  const WeaponLevelVo* TryGetWeapon(GlobalId id, int32_t level) const override;
  const std::shared_ptr<WeaponVisualData>& GetWeaponVisual(GlobalId id, int32_t level) const {
    return GetWeapon(id, level).VisualData();
  }
};

}  // namespace config
