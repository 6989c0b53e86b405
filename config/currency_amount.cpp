/*
 * Arithmetic on amounts: two amounts combine only within one currency, while the sums over lists
 * look at values alone.
 */
#include "config/currency_amount.h"

#include <stdexcept>

#include "engine/math.h"

namespace config {
namespace {

template <class Operation>
CurrencyAmount Combine(const CurrencyAmount& a, const CurrencyAmount& b, Operation operation) {
  // Empty sides go before the comparison of ids, so a running total can start from Empty, and zero
  // of another currency doesn't throw.
  if (a.IsEmpty()) return b;
  if (b.IsEmpty()) return a;
  if (a.id == b.id) return {a.id, operation(a.value, b.value)};
  throw std::invalid_argument(engine::Format(
      "[{0}] Cannot addition different currencies '{1}' with '{2}'", "CurrencyAmount", a.id, b.id));
}

}  // namespace

CurrencyAmount operator+(const CurrencyAmount& a, const CurrencyAmount& b) {
  return Combine(a, b, std::plus<int64_t>());
}
CurrencyAmount operator-(const CurrencyAmount& a, const CurrencyAmount& b) {
  return Combine(a, b, std::minus<int64_t>());
}
CurrencyAmount operator*(const CurrencyAmount& a, const CurrencyAmount& b) {
  return Combine(a, b, std::multiplies<int64_t>());
}

CurrencyAmount operator*(const CurrencyAmount& amount, float times) {
  // 7 times 0.5 is 3.5 and gives 3. Values above 16,777,216 may already be rounded by the cast to
  // float.
  return {amount.id, engine::ToInt64(static_cast<float>(amount.value) * times)};
}

int64_t Sum(std::span<const CurrencyAmount> amounts) {
  int64_t sum = 0;
  for (const CurrencyAmount& amount : amounts) sum += amount.value;
  return sum;
}

bool IsEmptyCurrencies(std::span<const CurrencyAmount> amounts) {
  return std::ranges::all_of(amounts, &CurrencyAmount::IsEmpty);
}

}  // namespace config
