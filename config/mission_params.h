// What a mission is about: the packed parameters of its record, one struct per kind.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <vector>

#include "config/enums.h"
#include "foundation/global_id.h"

namespace config {

struct DestroyGarbageGroupParams {
  foundation::GlobalId ActionId;
  template <class V>
  void Fields(V& v) {
    v("ActionId", ActionId);
  }
};

struct UpgradeWeaponParams {
  foundation::GlobalId WeaponId;
  int32_t Level = 0;
  template <class V>
  void Fields(V& v) {
    v("WeaponId", WeaponId), v("Level", Level);
  }
};

struct BuildStationParams {
  foundation::GlobalId StationId;
  template <class V>
  void Fields(V& v) {
    v("StationId", StationId);
  }
};

struct CleanConstructionParams {
  foundation::GlobalId ConstructionId;
  template <class V>
  void Fields(V& v) {
    v("ConstructionId", ConstructionId);
  }
};

struct InstallConstructionParams {
  foundation::GlobalId ConstructionId;
  template <class V>
  void Fields(V& v) {
    v("ConstructionId", ConstructionId);
  }
};

struct CraftRecipeParams {
  foundation::GlobalId CraftId;
  template <class V>
  void Fields(V& v) {
    v("CraftId", CraftId);
  }
};

struct FactoryProduceCurrencyParams {
  foundation::GlobalId FactoryId;
  int32_t Amount = 0;
  template <class V>
  void Fields(V& v) {
    v("FactoryId", FactoryId), v("Amount", Amount);
  }
};

struct GeneratorProduceCurrencyParams {
  foundation::GlobalId GeneratorId;
  int32_t Amount = 0;
  template <class V>
  void Fields(V& v) {
    v("GeneratorId", GeneratorId), v("Amount", Amount);
  }
};

struct PlaceDecorInSlotParams {
  std::vector<foundation::GlobalId> DecorSlotIds;
  template <class V>
  void Fields(V& v) {
    v("DecorSlotIds", DecorSlotIds);
  }
};

struct BuildFactoryParams {
  foundation::GlobalId FactoryId;
  template <class V>
  void Fields(V& v) {
    v("FactoryId", FactoryId);
  }
};

struct BuildGeneratorParams {
  foundation::GlobalId GeneratorId;
  template <class V>
  void Fields(V& v) {
    v("GeneratorId", GeneratorId);
  }
};

struct UnlockBlockageParams {
  foundation::GlobalId BlockageId;
  template <class V>
  void Fields(V& v) {
    v("BlockageId", BlockageId);
  }
};

struct RestoreRepairableParams {
  foundation::GlobalId RepairableId;
  template <class V>
  void Fields(V& v) {
    v("RepairableId", RepairableId);
  }
};

struct BuildWeaponUpgradeParams {
  foundation::GlobalId WeaponUpgradeId;
  template <class V>
  void Fields(V& v) {
    v("WeaponUpgradeId", WeaponUpgradeId);
  }
};

struct WeaponLootParams {
  foundation::GlobalId WeaponLootId;
  template <class V>
  void Fields(V& v) {
    v("WeaponLootId", WeaponLootId);
  }
};

// Calls use with empty parameters of the kind.
template <class F>
auto WithMissionParams(EMissionType type, F&& use) {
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
    default:
      throw std::out_of_range("No such mission kind");
  }
}

}  // namespace config
