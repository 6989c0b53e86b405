// Texts built from numbers, names and patterns; never dependent on the machine's locale.
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

namespace engine {

// "Weapon" for combat::Weapon.
std::string TypeName(const std::type_info& type);
// "combat.Weapon" for combat::Weapon.
std::string FullTypeName(const std::type_info& type);

template <class T>
const std::string& TypeName() {
  static const std::string name = TypeName(typeid(T));
  return name;
}

std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(double value);
std::string ToText(float value);
inline std::string ToText(bool value) {
  return value ? "True" : "False";
}
inline std::string ToText(std::string_view value) {
  return std::string(value);
}
inline std::string ToText(const std::string& value) {
  return value;
}
inline std::string ToText(const char* value) {
  return value ? value : "";
}

template <std::integral T>
requires(!std::same_as<T, bool> && !std::same_as<T, int64_t> &&
         !std::same_as<T, uint64_t>) std::string ToText(T value) {
  if constexpr (std::is_signed_v<T>) {
    return ToText(static_cast<int64_t>(value));
  } else {
    return ToText(static_cast<uint64_t>(value));
  }
}

template <class T>
requires requires(const T& value) {
  { value.ToString() } -> std::convertible_to<std::string>;
}
std::string ToText(const T& value) {
  return value.ToString();
}

// Puts the arguments in place of {0}, {1}, ... and leaves everything else as it stands, so a
// pattern that comes from data can do no harm.
std::string FormatTexts(std::string_view pattern, std::span<const std::string> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
  const std::array<std::string, sizeof...(Args)> texts{ToText(args)...};
  return FormatTexts(pattern, texts);
}

}  // namespace engine
