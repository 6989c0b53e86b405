// Names of enumerators for messages and look-ups, and back.
#pragma once

#include <stdexcept>
#include <string_view>

#include "engine/enum_names.h"

namespace foundation {

// Throws for a value without a name.
template <engine::NamedEnum T>
constexpr std::string_view ToName(T value) {
  for (const auto& [named, name] : NamesOfEnum(value)) {
    if (named == value) return name;
  }
  throw std::out_of_range("The enumeration has no name for this value");
}

// Takes a name (case matters) or a number that the enumeration can hold.
template <engine::NamedEnum T>
T AsEnumOrDefault(std::string_view text, T defaultValue) {
  return engine::ParseEnum<T>(text).value_or(defaultValue);
}

}  // namespace foundation
