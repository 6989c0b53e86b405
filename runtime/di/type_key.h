// The identity and the readable name of a type, also of one that is only declared so far.
#pragma once

#include <string>
#include <string_view>

namespace di {

namespace detail {
template <class T>
constexpr std::string_view Signature() {
  return __PRETTY_FUNCTION__;
}
}  // namespace detail

struct TypeInfo {
  std::string_view signature;

  // "combat.Weapon" for combat::Weapon.
  std::string FullName() const;
};
using TypeKey = const TypeInfo*;

namespace detail {
template <class T>
inline constexpr TypeInfo Info{Signature<T>()};
}  // namespace detail

template <class T>
constexpr TypeKey KeyOf() {
  return &detail::Info<T>;
}

}  // namespace di
