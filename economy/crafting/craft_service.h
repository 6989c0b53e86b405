#pragma once

#include <memory>
#include <span>

#include "config/currency_amount.h"
#include "foundation/ordered_map.h"

namespace config {
class ICraftBase;
}
namespace ecs {
class CraftContext;
}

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

class CraftService final : public ICraftService {
 public:
  CraftService(ecs::CraftContext& crafts, const config::ICraftBase& craftBase)
      : _crafts(crafts), _craftBase(craftBase) {}
  void AddAllowedCraft(Amounts currencies) override;
  void RemoveAllowedCraft(Amounts currencies) override;

 private:
  void Change(Amounts currencies, int by);

  ecs::CraftContext& _crafts;
  const config::ICraftBase& _craftBase;
  foundation::OrderedMap<foundation::GlobalId, int> _askedFor;  // how many times, by recipe
  // Counted for this one: a game that starts over has another.
  std::shared_ptr<foundation::OrderedSet<foundation::GlobalId>> _allowed;
};

}  // namespace economy
