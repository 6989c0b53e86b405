/*
 * Numbers the two kinds of station and gives ENUM_NAMES their names.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EStationType : uint8_t { Craft = 0, WeaponUpgrade = 1 };
ENUM_NAMES(EStationType, Craft, WeaponUpgrade)

}  // namespace config
