/*
 * Traits of a currency as single bits, so that one value can hold several.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

// Bits.
enum class ECurrencyTrait : int32_t {
  None = 0,
  Garbage = 1,
  Material = 2,
  Furniture = 4,
  Money = 8,
  DistrictXp = 16,
  Food = 32,
};
ENUM_NAMES(ECurrencyTrait, None, Garbage, Material, Furniture, Money, DistrictXp, Food)
constexpr ECurrencyTrait operator|(ECurrencyTrait a, ECurrencyTrait b) {
  return static_cast<ECurrencyTrait>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
}
// Garbage | Food is 1 | 32 = 33; 33 & Food is 32, but 33 & Money is None.
constexpr ECurrencyTrait operator&(ECurrencyTrait a, ECurrencyTrait b) {
  return static_cast<ECurrencyTrait>(static_cast<int32_t>(a) & static_cast<int32_t>(b));
}

}  // namespace config
