/*
 * Numbers the kinds of buff; BuffVariables picks the field with a buff's share by them.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EBuffType : uint16_t {
  None = 0,
  IncreaseDamage = 1,
  MoveSpeedSlowdown = 2,
  SpeedUpProduce = 3,
};
ENUM_NAMES(EBuffType, None, IncreaseDamage, MoveSpeedSlowdown, SpeedUpProduce)

}  // namespace config
