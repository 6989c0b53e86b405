// So many of one currency. Prices, rewards, drops, limits and wallet operations are made of these.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/text.h"
#include "foundation/global_id.h"

namespace config {

struct CurrencyAmount {
  foundation::GlobalId id;
  int64_t value = 0;

  // None of a currency is as good as no currency.
  constexpr bool IsEmpty() const { return id == foundation::GlobalId::Empty || value == 0; }
  friend constexpr bool operator==(const CurrencyAmount&, const CurrencyAmount&) = default;
  std::string ToString() const {
    return engine::Format("{0}: {1}, {2}: {3}", "id", id, "value", value);
  }

  template <class V>
  void Fields(V& v) {
    v("id", id), v("value", value);
  }
};

}  // namespace config
