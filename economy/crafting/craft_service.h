#pragma once

#include <span>

#include "config/currency_amount.h"

namespace economy {

class ICraftService {
 public:
  using Amounts = std::span<const config::CurrencyAmount>;

  virtual ~ICraftService() = default;
  // The workbench offers what somebody asks for: the recipes of these currencies, until as many
  // have been removed as were added.
  virtual void AddAllowedCraft(Amounts currencies) = 0;
  virtual void RemoveAllowedCraft(Amounts currencies) = 0;
};

}  // namespace economy
