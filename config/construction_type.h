/*
 * Gives the two kinds of construction fixed numbers and readable names.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EConstructionType : int32_t { Floor = 0, Wall = 1 };
ENUM_NAMES(EConstructionType, Floor, Wall)

}  // namespace config
