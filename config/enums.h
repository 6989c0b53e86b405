// Enumerations that design tables and components share. Their numbers are stored in tables and
// saves.
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EConstructionType : int32_t { Floor = 0, Wall = 1 };
ENUM_NAMES(EConstructionType, Floor, Wall)

enum class ECharacterType : uint16_t { None = 0, Player = 1, Tenant = 2, VersatileWorker = 3 };
ENUM_NAMES(ECharacterType, None, Player, Tenant, VersatileWorker)

// What kind of thing a weapon can aim at.
enum class ETargetGroup : uint8_t { None = 0, Garbage = 1, GarbageClean = 2, ConcreteGarbage = 3 };
ENUM_NAMES(ETargetGroup, None, Garbage, GarbageClean, ConcreteGarbage)

enum class EMissionType : uint16_t {
  DestroyGarbageGroup = 0,
  UpgradeWeapon = 1,
  BuildStation = 2,
  CleanConstruction = 3,
  InstallConstruction = 4,
  CraftRecipe = 5,
  FactoryProduceCurrency = 6,
  GeneratorCollectCurrency = 7,
  PlaceDecorInSlot = 8,
  BuildFactory = 9,
  BuildGenerator = 10,
  UnlockBlockage = 11,
  RestoreRepairable = 12,
  BuildWeaponUpgrade = 13,
  WeaponLoot = 14,
};
ENUM_NAMES(EMissionType, DestroyGarbageGroup, UpgradeWeapon, BuildStation, CleanConstruction,
           InstallConstruction, CraftRecipe, FactoryProduceCurrency, GeneratorCollectCurrency,
           PlaceDecorInSlot, BuildFactory, BuildGenerator, UnlockBlockage, RestoreRepairable,
           BuildWeaponUpgrade, WeaponLoot)

enum class EActionType : uint8_t {
  None = 0,
  UnlockBlockage = 1,
  CleanConstruction = 2,
  InstallConstruction = 3,
  DestroyGarbage = 4,
  RestoreRepairable = 5,
  UnlockFactory = 6,
  UnlockCraft = 7,
  UnlockGenerator = 8,
  UnlockDecorSlot = 9,
  UnlockWeaponUpgrade = 10,
  UnlockWeaponLoot = 11,
  UnlockZone = 12,
  UpgradeWeapon = 13,
};
ENUM_NAMES(EActionType, None, UnlockBlockage, CleanConstruction, InstallConstruction,
           DestroyGarbage, RestoreRepairable, UnlockFactory, UnlockCraft, UnlockGenerator,
           UnlockDecorSlot, UnlockWeaponUpgrade, UnlockWeaponLoot, UnlockZone, UpgradeWeapon)

}  // namespace config
