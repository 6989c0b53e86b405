#pragma once

#include "config/currency_amount.h"
#include "engine/scene_object.h"

namespace world {

// Shows what is still to pay for a thing, currency by currency.
class ARemainingPriceView : public engine::Component {
 public:
  virtual void SetRemaining(const config::CurrencyAmount& amount) = 0;
};

}  // namespace world
