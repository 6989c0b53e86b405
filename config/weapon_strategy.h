/*
 * Ways a weapon works, numbered in one byte, with cleaning and installing split into floor and
 * wall.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EWeaponStrategy : uint8_t {
  None = 0,
  Melee = 1,
  KillByTimeNearest = 2,
  Jackhammer = 3,
  CleanFloor = 4,
  CleanWall = 5,
  InstallFloor = 6,
  InstallWall = 7,
};
ENUM_NAMES(EWeaponStrategy, None, Melee, KillByTimeNearest, Jackhammer, CleanFloor, CleanWall,
           InstallFloor, InstallWall)

}  // namespace config
