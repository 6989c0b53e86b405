/*
 * A single point, Root, stored in 32 bits.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EVfxContainerPoint : int32_t { Root = 0 };
ENUM_NAMES(EVfxContainerPoint, Root)

}  // namespace config
