/*
 * Hands out one pool per currency, made at the first request and kept for later ones.
 */
#include "economy/currency_pool_service.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "engine/transform.h"
#include "runtime/di/binding.h"

namespace economy {

void CurrencyLootPool::OnRelease(engine::Ref<CurrencyLootPresent>& item) {
  ObjectPool::OnRelease(item);
  // Moved only after the base class has done its part of the release.
  item->Transform().Position(HiddenPosition);
}

CurrencyLootPool* CurrencyPoolService::Get(foundation::GlobalId id) {
  if (const auto* pool = _pools.Find(id)) return pool->get();
  const auto& currency = config::CurrencyAssets::Get(id);
  // This null isn't stored, so the next request looks at the asset again.
  if (!currency || !currency->view) return nullptr;
  constexpr int Capacity = 4;
  auto pool = std::make_unique<CurrencyLootPool>(
      engine::Template<CurrencyLootPresent>(currency->view), Capacity);
  // The map owns pools through pointers, so those handed out earlier stay valid when it grows.
  return _pools.Set(id, std::move(pool)).get();
}

BOUND_AS(CurrencyPoolService, ICurrencyPoolService)

}  // namespace economy
