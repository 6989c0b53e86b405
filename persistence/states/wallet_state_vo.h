/*
 * Adds up amounts per currency for one owner, in two lists where the same index belongs to the
 * same currency.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "foundation/saturated_sum.h"
#include "runtime/core/uid.h"

namespace persistence {

struct WalletStateVo {
  // The owner's too.
  core::Uid Uid;
  // Side by side.
  std::vector<int64_t> CurrencyIds, CurrencyAmounts;

  void Add(int64_t currencyId, int64_t amount) {
    const auto found = std::ranges::find(CurrencyIds, currencyId);
    // A new currency is appended to both lists, so their lengths stay equal: 5 of currency 7 turns
    // {} and {} into {7} and {5}.
    if (found == CurrencyIds.end()) {
      CurrencyIds.push_back(currencyId);
      CurrencyAmounts.push_back(amount);
    } else {
      int64_t& held = CurrencyAmounts[static_cast<size_t>(found - CurrencyIds.begin())];
      held = foundation::SaturatedSum(held, amount);
    }
  }
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, CurrencyIds), v(3, CurrencyAmounts);
  }
};

}  // namespace persistence
