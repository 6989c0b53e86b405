// Names of enumerators at run time, written once beside the enumeration:
//
//   enum class EConstructionType : int32_t { Floor = 0, Wall = 1 };
//   ENUM_NAMES(EConstructionType, Floor, Wall)
//
// ToText(value) then gives "Floor"; a value without a name gives its number.
#pragma once

#include <array>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/text.h"

namespace engine {

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
  NamesOfEnum(value);
};

template <NamedEnum E>
std::string ToText(E value) {
  for (const auto& [named, name] : NamesOfEnum(value)) {
    if (named == value) return std::string(name);
  }
  return ToText(static_cast<int64_t>(value));
}

// Takes a name (case matters) or a number.
template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
  for (const auto& [named, name] : NamesOfEnum(E{})) {
    if (name == text) return named;
  }
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  if (!std::in_range<std::underlying_type_t<E>>(number)) return std::nullopt;
  return static_cast<E>(number);
}

}  // namespace engine

#define ENUM_NAMES_PARENS ()
// Enough for 85 names.
#define ENUM_NAMES_EXPAND(...) \
  ENUM_NAMES_EXPAND3(ENUM_NAMES_EXPAND3(ENUM_NAMES_EXPAND3(ENUM_NAMES_EXPAND3(__VA_ARGS__))))
#define ENUM_NAMES_EXPAND3(...) \
  ENUM_NAMES_EXPAND2(ENUM_NAMES_EXPAND2(ENUM_NAMES_EXPAND2(ENUM_NAMES_EXPAND2(__VA_ARGS__))))
#define ENUM_NAMES_EXPAND2(...) \
  ENUM_NAMES_EXPAND1(ENUM_NAMES_EXPAND1(ENUM_NAMES_EXPAND1(ENUM_NAMES_EXPAND1(__VA_ARGS__))))
#define ENUM_NAMES_EXPAND1(...) __VA_ARGS__
#define ENUM_NAMES_EACH(type, name, ...)                \
  std::pair<type, std::string_view>{type::name, #name}, \
      __VA_OPT__(ENUM_NAMES_AGAIN ENUM_NAMES_PARENS(type, __VA_ARGS__))
#define ENUM_NAMES_AGAIN() ENUM_NAMES_EACH
#define ENUM_NAMES(type, ...)                                     \
  constexpr auto NamesOfEnum(type) {                              \
    return std::to_array<std::pair<type, std::string_view>>(      \
        {ENUM_NAMES_EXPAND(ENUM_NAMES_EACH(type, __VA_ARGS__))}); \
  }                                                               \
  inline std::string ToText(type value) {                         \
    return ::engine::ToText<type>(value);                         \
  }
