// How much of one currency: every price, reward, limit and payment.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "engine/text.h"
#include "foundation/global_id.h"

namespace config {

struct CurrencyAmount {
  foundation::GlobalId id;
  int64_t value = 0;

  static const CurrencyAmount Empty;

  // Nothing of a real currency is empty too.
  constexpr bool IsEmpty() const { return id == foundation::GlobalId::Empty || value == 0; }
  friend constexpr bool operator==(const CurrencyAmount&, const CurrencyAmount&) = default;
  std::string ToString() const {
    return engine::Format("{0}: {1}, {2}: {3}", "id", id, "value", value);
  }

  template <class V>
  void Fields(V& v) {
    v("id", id);
    v("value", value);
  }
};
inline constexpr CurrencyAmount CurrencyAmount::Empty{};

// With an empty side the result is the other side, unchanged: an empty amount less 5 is 5.
// Different currencies throw std::invalid_argument.
CurrencyAmount operator+(const CurrencyAmount& a, const CurrencyAmount& b);
CurrencyAmount operator-(const CurrencyAmount& a, const CurrencyAmount& b);
CurrencyAmount operator*(const CurrencyAmount& a, const CurrencyAmount& b);

constexpr CurrencyAmount operator*(const CurrencyAmount& amount, int32_t times) {
  return {amount.id, amount.value * times};
}
constexpr CurrencyAmount operator*(int32_t times, const CurrencyAmount& amount) {
  return amount * times;
}
constexpr CurrencyAmount operator*(const CurrencyAmount& amount, int64_t times) {
  return {amount.id, amount.value * times};
}
// In single precision, towards zero.
CurrencyAmount operator*(const CurrencyAmount& amount, float times);

// The values of all, whatever their currencies.
int64_t Sum(std::span<const CurrencyAmount> amounts);
// Also true without any amount.
bool IsEmptyCurrencies(std::span<const CurrencyAmount> amounts);

}  // namespace config

template <>
struct std::hash<config::CurrencyAmount> {
  size_t operator()(const config::CurrencyAmount& amount) const noexcept {
    return std::hash<foundation::GlobalId>()(amount.id) * 31 + std::hash<int64_t>()(amount.value);
  }
};
