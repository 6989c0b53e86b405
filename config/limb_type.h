/*
 * Numbers the limbs, with Root as the zero value.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class ELimbType : uint8_t { Root = 0, RightHand = 1 };
ENUM_NAMES(ELimbType, Root, RightHand)

}  // namespace config
