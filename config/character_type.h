/*
 * Numbers the kinds of character, which are also the keys of the characters table.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class ECharacterType : uint16_t { None = 0, Player = 1, Tenant = 2, VersatileWorker = 3 };
ENUM_NAMES(ECharacterType, None, Player, Tenant, VersatileWorker)

}  // namespace config
