// The number of a configured thing: a currency, a building, a weapon, a mission. 0 is none.
#pragma once

#include <any>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>

#include "engine/text.h"

namespace foundation {

struct GlobalId {
  int64_t value = 0;

  static const GlobalId Empty;

  constexpr GlobalId() = default;
  constexpr GlobalId(int64_t number) : value(number) {}
  constexpr operator int64_t() const { return value; }

  friend constexpr bool operator==(GlobalId a, GlobalId b) { return a.value == b.value; }
  // Takes an integer of whatever width as it is. Without it, id == 5 would be ambiguous: the 5
  // could become a GlobalId or the id an int64_t, by one conversion either way.
  template <std::integral T>
  friend constexpr bool operator==(GlobalId a, T b) {
    return a.value == static_cast<int64_t>(b);
  }

  bool Equals(GlobalId other) const { return value == other.value; }
  // A number in the box is not an identifier.
  bool Equals(const std::any& boxed) const;
  constexpr int32_t GetHashCode() const {
    // Mixes both halves, so that bits above the lower 32 count too: 5 gives 5, while 2^32 + 5
    // gives 5 ^ 1 = 4.
    return static_cast<int32_t>(value) ^ static_cast<int32_t>(value >> 32);
  }
  std::string ToString() const { return engine::ToText(value); }

  struct ValueRelationalComparer {
    constexpr int Compare(GlobalId x, GlobalId y) const {
      return x.value < y.value ? -1 : x.value > y.value;
    }
  };
  static constexpr ValueRelationalComparer Comparer() { return {}; }

  template <class V>
  void Fields(V& v) {
    v("value", value);
  }
};

// Defined out here because GlobalId is still incomplete inside its own body.
inline constexpr GlobalId GlobalId::Empty{};

}  // namespace foundation

template <>
struct std::hash<foundation::GlobalId> {
  size_t operator()(foundation::GlobalId id) const noexcept {
    // Goes through uint32_t so that a negative hash isn't widened with leading ones.
    return static_cast<uint32_t>(id.GetHashCode());
  }
};
