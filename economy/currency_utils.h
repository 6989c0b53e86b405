// What paying, dropping and showing amounts have in common. Results are defined in whole units and
// single precision.
#pragma once

#include <span>
#include <vector>

#include "config/currency_amount.h"
#include "runtime/ecs/temporary_list.h"

namespace economy {

using config::CurrencyAmount;

struct CurrencyUtils {
  using Amounts = std::span<const CurrencyAmount>;

  static void AddTo(Amounts amounts, std::vector<CurrencyAmount>& collection) {
    collection.insert(collection.end(), amounts.begin(), amounts.end());
  }
  static void RemoveZero(std::span<CurrencyAmount>& amounts);

  // What a payer can hand over now, for each required currency. The result needs as many elements
  // as are required.
  static void CalculateSpend(Amounts required, Amounts handedOver, Amounts available,
                             std::span<CurrencyAmount>& availableSpend);

  // A price is paid little by little: in near-equal parts, one every dropRateS, all within
  // dropTimeoutS. Adds to the result what is due now and not yet handed over.
  static void CalculateDropSize(float dropTimeoutS, float dropRateS, float elapsedSeconds,
                                Amounts required, Amounts handedOver, Amounts available,
                                std::vector<CurrencyAmount>& result);
  // The same for one currency, without memory of what was paid: for payers that ask once for each
  // part.
  static int64_t CalculateDropSize(float dropTimeoutS, float dropRateS, float elapsedSeconds,
                                   const CurrencyAmount& required, const CurrencyAmount& available);

  // Near-equal parts, the larger ones first. Fewer than asked for when some would be zero.
  static void SplitToParts(int64_t value, std::span<int64_t>& parts);

  // Rounded down.
  static std::vector<CurrencyAmount> GetPercents(Amounts amounts, float percents);
  // What is left of those currencies that both have; only where something is left.
  static std::vector<CurrencyAmount> Subtract(Amounts existed, Amounts currencies);
  // Adds b to a, currency by currency.
  static ecs::TemporaryList<CurrencyAmount> Union(Amounts a, Amounts b);
  // No amount above zero.
  static bool IsEmpty(Amounts amounts);
};

}  // namespace economy
