#pragma once

#include <cstdint>
#include <vector>

#include "runtime/core/uid.h"

namespace persistence {

struct WalletStateVo {
  // The owner's too.
  core::Uid Uid;
  // Side by side.
  std::vector<int64_t> CurrencyIds, CurrencyAmounts;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, CurrencyIds), v(3, CurrencyAmounts);
  }
};

}  // namespace persistence
