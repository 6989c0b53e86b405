// What an action of the unlock graph does it to: the packed arguments of its record, one struct per
// kind. Kinds without arguments have none.
#pragma once

#include <cstdint>

#include "config/enums.h"
#include "foundation/global_id.h"

namespace config {

struct NoArgs {};

struct UnlockBlockageArgs {
  foundation::GlobalId BlockageId;
  template <class V>
  void Fields(V& v) {
    v("BlockageId", BlockageId);
  }
};

struct CleanConstructionArgs {
  foundation::GlobalId ConstructionId;
  template <class V>
  void Fields(V& v) {
    v("ConstructionId", ConstructionId);
  }
};

struct InstallConstructionArgs {
  foundation::GlobalId ConstructionId;
  template <class V>
  void Fields(V& v) {
    v("ConstructionId", ConstructionId);
  }
};

struct RestoreRepairableArgs {
  foundation::GlobalId RepairableId;
  template <class V>
  void Fields(V& v) {
    v("RepairableId", RepairableId);
  }
};

struct UnlockFactoryArgs {
  foundation::GlobalId FactoryId;
  template <class V>
  void Fields(V& v) {
    v("FactoryId", FactoryId);
  }
};

struct UnlockStationStationArgs {
  foundation::GlobalId StationId;
  template <class V>
  void Fields(V& v) {
    v("StationId", StationId);
  }
};

struct UnlockGeneratorArgs {
  foundation::GlobalId GeneratorId;
  template <class V>
  void Fields(V& v) {
    v("GeneratorId", GeneratorId);
  }
};

struct UnlockDecorSlotArgs {
  foundation::GlobalId DecorSlotId;
  template <class V>
  void Fields(V& v) {
    v("DecorSlotId", DecorSlotId);
  }
};

struct UnlockWeaponUpgradeArgs {
  foundation::GlobalId WeaponUpgradeId;
  template <class V>
  void Fields(V& v) {
    v("WeaponUpgradeId", WeaponUpgradeId);
  }
};

struct UnlockWeaponLootArgs {
  foundation::GlobalId WeaponLootId;
  template <class V>
  void Fields(V& v) {
    v("WeaponLootId", WeaponLootId);
  }
};

struct UpgradeWeaponArgs {
  foundation::GlobalId WeaponId;
  int32_t Level = 0;
  template <class V>
  void Fields(V& v) {
    v("WeaponId", WeaponId), v("Level", Level);
  }
};

// Calls use with empty arguments of the kind, NoArgs for a kind without any.
template <class F>
auto WithActionArgs(EActionType type, F&& use) {
  switch (type) {
    case EActionType::UnlockBlockage:
      return use(UnlockBlockageArgs{});
    case EActionType::CleanConstruction:
      return use(CleanConstructionArgs{});
    case EActionType::InstallConstruction:
      return use(InstallConstructionArgs{});
    case EActionType::RestoreRepairable:
      return use(RestoreRepairableArgs{});
    case EActionType::UnlockFactory:
      return use(UnlockFactoryArgs{});
    case EActionType::UnlockCraft:
      return use(UnlockStationStationArgs{});
    case EActionType::UnlockGenerator:
      return use(UnlockGeneratorArgs{});
    case EActionType::UnlockDecorSlot:
      return use(UnlockDecorSlotArgs{});
    case EActionType::UnlockWeaponUpgrade:
      return use(UnlockWeaponUpgradeArgs{});
    case EActionType::UnlockWeaponLoot:
      return use(UnlockWeaponLootArgs{});
    case EActionType::UpgradeWeapon:
      return use(UpgradeWeaponArgs{});
    default:
      return use(NoArgs{});
  }
}

}  // namespace config
