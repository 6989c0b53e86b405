// Sets of bits in integers and enumerations.
#pragma once

#include <bit>
#include <cstdint>
#include <type_traits>

namespace foundation {

// True when they share any bit, not only when all bits of value are set.
constexpr bool Has(int32_t flags, int32_t value) {
  return (flags & value) != 0;
}
template <class TEnum>
requires std::is_enum_v<TEnum>
constexpr bool Has(TEnum flags, TEnum value) {
  using Number = std::underlying_type_t<TEnum>;
  return (static_cast<Number>(flags) & static_cast<Number>(value)) != 0;
}

// 32 for 0.
constexpr int GetCountZeroBitsOnTheRight(int32_t value) {
  return std::countr_zero(static_cast<uint32_t>(value));
}

// 32 flags by number; numbers beyond 31 start over.
struct IntFlags {
  int32_t Value = 0;

  bool Has(int flag) const { return (static_cast<uint32_t>(Value) & Bit(flag)) != 0; }
  void Set(int flag) { Value = static_cast<int32_t>(static_cast<uint32_t>(Value) | Bit(flag)); }
  void Unset(int flag) { Value = static_cast<int32_t>(static_cast<uint32_t>(Value) & ~Bit(flag)); }

 private:
  static constexpr uint32_t Bit(int flag) { return 1u << (static_cast<uint32_t>(flag) & 31); }
};

}  // namespace foundation
