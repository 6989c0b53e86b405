// Keeps the piles that aren't needed, one pool for each currency.
#pragma once

#include <memory>

#include "foundation/global_id.h"
#include "foundation/object_pool.h"
#include "foundation/ordered_map.h"
#include "runtime/core/entity_present.h"

namespace economy {

// The presenter of a pile, which is also an ICurrencyLootView.
using CurrencyLootPresent = core::EntityPresent;

class CurrencyLootPool final : public foundation::ObjectPool<CurrencyLootPresent> {
 public:
  using ObjectPool::ObjectPool;
  // Where idle ones wait, far above the scene. That is cheaper than switching them off and on.
  static constexpr engine::Vector3 HiddenPosition{0, 7000, 0};

 protected:
  void OnRelease(engine::Ref<CurrencyLootPresent>& item) override;
};

class ICurrencyPoolService {
 public:
  virtual ~ICurrencyPoolService() = default;
  // Null for a currency without a view.
  virtual CurrencyLootPool* Get(foundation::GlobalId id) = 0;
};

class CurrencyPoolService final : public ICurrencyPoolService {
 public:
  CurrencyLootPool* Get(foundation::GlobalId id) override;

 private:
  foundation::OrderedMap<foundation::GlobalId, std::unique_ptr<CurrencyLootPool>> _pools;
};

}  // namespace economy
