/*
 * Numbers the kinds of action in the unlock graph and lists their names for ENUM_NAMES.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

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
// A new kind goes here as well as into the enum, and into WithActionArgs if it has arguments.
ENUM_NAMES(EActionType, None, UnlockBlockage, CleanConstruction, InstallConstruction,
           DestroyGarbage, RestoreRepairable, UnlockFactory, UnlockCraft, UnlockGenerator,
           UnlockDecorSlot, UnlockWeaponUpgrade, UnlockWeaponLoot, UnlockZone, UpgradeWeapon)

}  // namespace config
