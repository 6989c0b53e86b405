#pragma once

#include <memory>

#include "economy/currency_filter.h"
#include "engine/ref.h"

namespace engine {
class Transform;
}

namespace world {

enum class ECurrencyDropFilter : uint8_t {
  CurrencyFilter = 0,  // the currencies that the filter matches
  OwnerPrice = 1,      // the price of whom the place belongs to
};
ENUM_NAMES(ECurrencyDropFilter, CurrencyFilter, OwnerPrice)

// What a pay zone takes, and where it flies.
class CurrencyDropPlaceValues {
 public:
  engine::Ref<engine::Transform> dropPoint;  // the zone itself when empty
  ECurrencyDropFilter currencyFilter = ECurrencyDropFilter::CurrencyFilter;
  std::shared_ptr<const economy::CurrencyFilter> filter;  // unless set at run time

  // Matches nothing when there is none.
  const economy::ICurrencyFilter& CurrencyFilter() const {
    if (_currencyFilter) return *_currencyFilter;
    if (filter) return *filter;
    return *economy::ICurrencyFilter::Empty();
  }
  void SetFilter(std::shared_ptr<const economy::ICurrencyFilter> currencyFilter) {
    _currencyFilter = std::move(currencyFilter);
    this->currencyFilter = ECurrencyDropFilter::CurrencyFilter;
  }

 private:
  std::shared_ptr<const economy::ICurrencyFilter> _currencyFilter;
};

}  // namespace world
