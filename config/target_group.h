/*
 * Kinds of targets in one byte, with their names listed again for ENUM_NAMES.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class ETargetGroup : uint8_t { None = 0, Garbage = 1, GarbageClean = 2, ConcreteGarbage = 3 };
ENUM_NAMES(ETargetGroup, None, Garbage, GarbageClean, ConcreteGarbage)

}  // namespace config
