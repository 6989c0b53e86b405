/*
 * One way of focusing, stored in a byte.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EWeaponFocusType : uint8_t { OnNearestTarget = 0 };
ENUM_NAMES(EWeaponFocusType, OnNearestTarget)

}  // namespace config
