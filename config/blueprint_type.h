#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

// The kinds of furniture; records carry them as text.
enum class EBlueprintType : int32_t { Chair = 0, Table = 1, Closet = 2, Bed = 3, Carpet = 4 };
ENUM_NAMES(EBlueprintType, Chair, Table, Closet, Bed, Carpet)

}  // namespace config
