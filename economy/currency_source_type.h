#pragma once

#include <cstdint>

namespace economy {

// Kinds of things in a location that yield currency.
enum class ECurrencySourceType : uint8_t {
  Garbage = 0,
  Factory = 1,
  Generator = 2,
  Converter = 3,
  Craft = 4,
};

}  // namespace economy
