/*
 * Sums the start of a list and takes one list of amounts off another.
 */
#include "economy/currency_math.h"

#include "economy/currency_utils.h"

namespace economy {

int64_t CurrencyMath::Sum(std::span<const int64_t> values, int32_t count) {
  int64_t sum = 0;
  // A count beyond the end stops at the end; zero or less gives 0.
  for (int32_t i = 0; i < count && i < std::ssize(values); ++i) sum += values[i];
  return sum;
}

void CurrencyMath::Subtract(std::span<CurrencyAmount>& from,
                            std::span<const CurrencyAmount> amounts) {
  for (const CurrencyAmount& amount : amounts) {
    for (CurrencyAmount& left : from) {
      if (left.id == amount.id) left.value = std::max<int64_t>(left.value - amount.value, 0);
    }
  }
  // Only after the loops, because removal reorders and shortens the span they walk over.
  CurrencyUtils::RemoveZero(from);
}

}  // namespace economy
