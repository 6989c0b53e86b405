// Arithmetic on lists of amounts. Spans taken by reference are shortened; removals fill the gap
// with the last element.
#pragma once

#include <algorithm>
#include <span>

#include "config/currency_amount.h"

namespace economy {

using config::CurrencyAmount;

struct CurrencyMath {
  // Of the first so many.
  static int64_t Sum(std::span<const int64_t> values, int32_t count);
  static int64_t Sum(std::span<const CurrencyAmount> amounts) { return config::Sum(amounts); }
  // Never below zero; what is zero goes.
  static void Subtract(std::span<CurrencyAmount>& from, std::span<const CurrencyAmount> amounts);
  // Of the first one's currency.
  static CurrencyAmount Min(const CurrencyAmount& a, const CurrencyAmount& b) {
    return {a.id, std::min(a.value, b.value)};
  }
};

}  // namespace economy
