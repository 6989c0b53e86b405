/*
 * Numbers the kinds of aim and lists the same names for ENUM_NAMES.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class EAimType : uint8_t {
  None = 0,
  LeftSectorRadius = 1,
  FrontRadius = 2,
  FrontSectorRadius = 3,
};
ENUM_NAMES(EAimType, None, LeftSectorRadius, FrontRadius, FrontSectorRadius)

}  // namespace config
