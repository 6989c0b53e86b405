// What an action of the unlock graph does it to: the packed arguments of its record, one struct per
// kind. Kinds without arguments have none.
#pragma once

#include "config/action_type.h"
#include "config/id_record.h"

namespace config {

struct NoArgs {
  template <class V>
  void Fields(V&) {}
};

ID_RECORD(UnlockBlockageArgs, BlockageId)
ID_RECORD(CleanConstructionArgs, ConstructionId)
ID_RECORD(InstallConstructionArgs, ConstructionId)
ID_RECORD(RestoreRepairableArgs, RepairableId)
ID_RECORD(UnlockFactoryArgs, FactoryId)
ID_RECORD(UnlockStationStationArgs, StationId)
ID_RECORD(UnlockGeneratorArgs, GeneratorId)
ID_RECORD(UnlockDecorSlotArgs, DecorSlotId)
ID_RECORD(UnlockWeaponUpgradeArgs, WeaponUpgradeId)
ID_RECORD(UnlockWeaponLootArgs, WeaponLootId)
ID_NUMBER_RECORD(UpgradeWeaponArgs, WeaponId, Level)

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
    case EActionType::None:
    case EActionType::DestroyGarbage:
    case EActionType::UnlockZone:
      break;
  }
  return use(NoArgs{});
}

}  // namespace config
