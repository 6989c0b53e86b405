// The enumerations of the design data. Tables store their numbers, which therefore never change.
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

// Bits.
enum class ECurrencyTrait : int32_t {
  None = 0,
  // Every trait is a power of two, so that sets can be stored in one number. A new trait takes the
  // next free bit, 64.
  Garbage = 1,
  Material = 2,
  Furniture = 4,
  Money = 8,
  DistrictXp = 16,
  Food = 32,
};
// Names the single bits only. A combined value such as 10 has no enumerator of its own.
ENUM_NAMES(ECurrencyTrait, None, Garbage, Material, Furniture, Money, DistrictXp, Food)
constexpr ECurrencyTrait operator|(ECurrencyTrait a, ECurrencyTrait b) {
  // An enum class has no bit operators, hence the casts. Material | Money is 2 | 8 = 10.
  return static_cast<ECurrencyTrait>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
// Tests for a trait by comparing the result with None: 10 & Money is 8, so the trait is there,
// while 10 & Food is 0.
constexpr ECurrencyTrait operator&(ECurrencyTrait a, ECurrencyTrait b) {
  return static_cast<ECurrencyTrait>(static_cast<int32_t>(a) & static_cast<int32_t>(b));
}

// There is no None here, so a value left at zero means Floor.
enum class EConstructionType : int32_t { Floor = 0, Wall = 1 };
ENUM_NAMES(EConstructionType, Floor, Wall)

enum class EStationType : uint8_t { Craft = 0, WeaponUpgrade = 1 };
ENUM_NAMES(EStationType, Craft, WeaponUpgrade)

enum class ECharacterType : uint16_t { None = 0, Player = 1, Tenant = 2, VersatileWorker = 3 };
ENUM_NAMES(ECharacterType, None, Player, Tenant, VersatileWorker)

enum class EWeaponStrategy : uint8_t {
  // Zero is None, so a value-initialised field names no strategy rather than a real one.
  None = 0,
  Melee = 1,
  KillByTimeNearest = 2,
  Jackhammer = 3,
  // Cleaning and installing each have a floor and a wall variant, matching the two values of
  // EConstructionType.
  CleanFloor = 4,
  CleanWall = 5,
  InstallFloor = 6,
  InstallWall = 7,
};
// Repeats the enumerators by hand; a new one has to be entered here as well as above.
ENUM_NAMES(EWeaponStrategy, None, Melee, KillByTimeNearest, Jackhammer, CleanFloor, CleanWall,
           InstallFloor, InstallWall)

enum class ETargetGroup : uint8_t { None = 0, Garbage = 1, GarbageClean = 2, ConcreteGarbage = 3 };
ENUM_NAMES(ETargetGroup, None, Garbage, GarbageClean, ConcreteGarbage)

enum class EAimType : uint8_t {
  None = 0,
  LeftSectorRadius = 1,
  FrontRadius = 2,
  FrontSectorRadius = 3,
};
ENUM_NAMES(EAimType, None, LeftSectorRadius, FrontRadius, FrontSectorRadius)

enum class EWeaponFocusType : uint8_t { OnNearestTarget = 0 };
ENUM_NAMES(EWeaponFocusType, OnNearestTarget)

enum class ELimbType : uint8_t { Root = 0, RightHand = 1 };
ENUM_NAMES(ELimbType, Root, RightHand)

enum class EBuffType : uint16_t {
  // The gaps between enumerators and the limit of uint16_t leave room to append; existing numbers
  // stay as they are.
  None = 0,
  IncreaseDamage = 1,
  MoveSpeedSlowdown = 2,
  SpeedUpProduce = 3,
};
ENUM_NAMES(EBuffType, None, IncreaseDamage, MoveSpeedSlowdown, SpeedUpProduce)

enum class EVfxContainerPoint : int32_t { Root = 0 };
ENUM_NAMES(EVfxContainerPoint, Root)

enum class EMissionType : uint16_t {
  // Zero is a real mission kind, not an empty one, so a missing type can't be told from
  // DestroyGarbageGroup.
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
  // A new kind goes after this one with the next number, 15. It also needs a case in
  // WithMissionParams, or its missions get NoParams.
  WeaponLoot = 14,
};
ENUM_NAMES(EMissionType, DestroyGarbageGroup, UpgradeWeapon, BuildStation, CleanConstruction,
           InstallConstruction, CraftRecipe, FactoryProduceCurrency, GeneratorCollectCurrency,
           PlaceDecorInSlot, BuildFactory, BuildGenerator, UnlockBlockage, RestoreRepairable,
           BuildWeaponUpgrade, WeaponLoot)

enum class ETutorialId : uint8_t {
  None = 0,
  TutorialFirst = 1,
  TutorialMission = 2,
  TutorialWeaponUpgradeClaim = 3,
  TutorialCraft = 4,
  TutorialDecor = 5,
  TutorialMissionResource = 6,
};
ENUM_NAMES(ETutorialId, None, TutorialFirst, TutorialMission, TutorialWeaponUpgradeClaim,
           TutorialCraft, TutorialDecor, TutorialMissionResource)

enum class EActionType : uint8_t {
  None = 0,
  // Several names here also occur in EMissionType under other numbers: UnlockBlockage is 1 here
  // and 11 there, UpgradeWeapon 13 here and 1 there. Never cast one enumeration to the other.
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

// The kinds of furniture; records carry them as text.
enum class EBlueprintType : int32_t { Chair = 0, Table = 1, Closet = 2, Bed = 3, Carpet = 4 };
// As records hold these as text, renaming an enumerator is as much a change of the data format as
// renumbering is for the others.
ENUM_NAMES(EBlueprintType, Chair, Table, Closet, Bed, Carpet)

}  // namespace config
