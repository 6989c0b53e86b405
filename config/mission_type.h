/*
 * Gives each kind of mission a fixed 16-bit number and hands the same names to ENUM_NAMES, so a
 * new kind belongs in both lists.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

// 0xFFFF must stay free: MissionVo::Unknown() uses it for a mission that couldn't be read.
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

}  // namespace config
