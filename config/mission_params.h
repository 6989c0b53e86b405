// What a mission is about: the packed parameters of its record, one struct per kind.
#pragma once

#include <stdexcept>
#include <vector>

#include "config/id_record.h"
#include "config/mission_type.h"

namespace config {

// Of kinds that only newer versions know.
struct NoParams {
  // Visits nothing, so whatever parameters the record holds are ignored.
  template <class V>
  void Fields(V&) {}
};

// The second argument becomes both the field and, as text, the name given to the visitor, so
// renaming it changes the data format. The macro ends with its own semicolon.
ID_RECORD(DestroyGarbageGroupParams, ActionId)
ID_NUMBER_RECORD(UpgradeWeaponParams, WeaponId, Level)
ID_RECORD(BuildStationParams, StationId)
ID_RECORD(CleanConstructionParams, ConstructionId)
ID_RECORD(InstallConstructionParams, ConstructionId)
ID_RECORD(CraftRecipeParams, CraftId)
ID_NUMBER_RECORD(FactoryProduceCurrencyParams, FactoryId, Amount)
ID_NUMBER_RECORD(GeneratorProduceCurrencyParams, GeneratorId, Amount)
struct PlaceDecorInSlotParams {
  // The one kind that takes a list of ids, which the macros can't express, so it is written out.
  std::vector<foundation::GlobalId> DecorSlotIds;
  template <class V>
  void Fields(V& v) {
    v("DecorSlotIds", DecorSlotIds);
  }
};
ID_RECORD(BuildFactoryParams, FactoryId)
ID_RECORD(BuildGeneratorParams, GeneratorId)
ID_RECORD(UnlockBlockageParams, BlockageId)
ID_RECORD(RestoreRepairableParams, RepairableId)
ID_RECORD(BuildWeaponUpgradeParams, WeaponUpgradeId)
ID_RECORD(WeaponLootParams, WeaponLootId)

// Calls use with empty parameters of the kind.
template <class F>
auto WithMissionParams(EMissionType type, F&& use) {
  // Has no default, so compilers can warn about an enumerator without a case. As the return type
  // is deduced, use must return the same type for every struct, NoParams included; a generic
  // lambda that returns void or one fixed type will do.
  switch (type) {
    case EMissionType::DestroyGarbageGroup:
      return use(DestroyGarbageGroupParams{});
    case EMissionType::UpgradeWeapon:
      return use(UpgradeWeaponParams{});
    case EMissionType::BuildStation:
      return use(BuildStationParams{});
    case EMissionType::CleanConstruction:
      return use(CleanConstructionParams{});
    case EMissionType::InstallConstruction:
      return use(InstallConstructionParams{});
    case EMissionType::CraftRecipe:
      return use(CraftRecipeParams{});
    case EMissionType::FactoryProduceCurrency:
      return use(FactoryProduceCurrencyParams{});
    case EMissionType::GeneratorCollectCurrency:
      // The struct says Produce where the enumerator says Collect; the two belong together.
      return use(GeneratorProduceCurrencyParams{});
    case EMissionType::PlaceDecorInSlot:
      return use(PlaceDecorInSlotParams{});
    case EMissionType::BuildFactory:
      return use(BuildFactoryParams{});
    case EMissionType::BuildGenerator:
      return use(BuildGeneratorParams{});
    case EMissionType::UnlockBlockage:
      return use(UnlockBlockageParams{});
    case EMissionType::RestoreRepairable:
      return use(RestoreRepairableParams{});
    case EMissionType::BuildWeaponUpgrade:
      return use(BuildWeaponUpgradeParams{});
    case EMissionType::WeaponLoot:
      return use(WeaponLootParams{});
  }
  // Reached by numbers outside the enumeration, for example 15. The mission can still be handled,
  // only without parameters.
  return use(NoParams{});
}

}  // namespace config
