/*
 * Hands bought products to the strategy that is registered for their category type. Giving out and
 * showing amounts both find it through StrategyOf.
 */
#include "economy/offers/accrue_offer_service.h"

#include <algorithm>

#include "engine/log.h"

namespace economy {

// The first strategy of a type wins; a second one for the same type is not reached.
AOfferProductAccrueStrategy* AccrueOfferService::StrategyOf(EItemCategoryType type) const {
  const auto found =
      std::ranges::find(_strategies, type, &AOfferProductAccrueStrategy::CategoryType);
  return found == _strategies.end() ? nullptr : *found;
}

void AccrueOfferService::Accrue(const std::vector<OfferProductCategoryVo>& categories) {
  for (const OfferProductCategoryVo& category : categories) {
    if (AOfferProductAccrueStrategy* strategy = StrategyOf(category.type)) {
      strategy->Accrue(category.products);
    } else {
      // Only this category is skipped; those after it are still given out.
      engine::LogError(
          engine::Format("[AccrueOfferService] Nobody gives products of type {0}", category.type));
    }
  }
}

int32_t AccrueOfferService::GetAmount(EItemCategoryType type, const OfferProductVo& product) const {
  const AOfferProductAccrueStrategy* strategy = StrategyOf(type);
  return strategy ? strategy->GetAmount(product) : 0;
}

}  // namespace economy
