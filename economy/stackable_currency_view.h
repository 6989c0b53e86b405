#pragma once

#include <memory>
#include <optional>

#include "config/currency_amount.h"
#include "economy/currency_filter.h"
#include "engine/math.h"
#include "engine/scene_object.h"
#include "runtime/ecs/entities.h"
#include "runtime/ecs/temporary_list.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace economy {

using config::CurrencyAmount;

// The pile of goods that somebody carries or has in stock. It knows nothing but the changes it is
// told. Without a filter it shows nothing.
class AStackableCurrencyView : public engine::Component {
 public:
  std::shared_ptr<CurrencyFilter> filter;  // unless set at run time

  const ICurrencyFilter& Filter() const;
  void SetFilter(std::shared_ptr<const ICurrencyFilter> currencyFilter) {
    _currencyFilter = std::move(currencyFilter);
  }

  // The goods may come flying from somewhere, and leave to something.
  virtual void Add(const CurrencyAmount& amount, std::optional<engine::Vector3> fromPosition) = 0;
  virtual void Remove(const CurrencyAmount& amount,
                      const engine::Ref<engine::Transform>& toTarget) = 0;

 private:
  std::shared_ptr<const ICurrencyFilter> _currencyFilter;
};

// Its own, then those of what it owns.
ecs::TemporaryList<AStackableCurrencyView*> GetStackableViewsFromEntity(
    ecs::GameContext& game, const ecs::GameEntity& entity);

// The first whose pile is set to this very filter, or null.
ecs::GameEntity* FindStockEntityByFilter(const ecs::Entities<ecs::GameEntity>& entities,
                                         const ICurrencyFilter& filter);

}  // namespace economy
