// Gives the player what he bought.
#pragma once

#include "economy/offers/offer_vo.h"

namespace economy {

// For the products of one category.
class AOfferProductAccrueStrategy {
 public:
  virtual ~AOfferProductAccrueStrategy() = default;
  virtual EItemCategoryType CategoryType() const = 0;
  virtual void Accrue(const std::vector<OfferProductVo>& products) = 0;
  // For display.
  virtual int32_t GetAmount(const OfferProductVo& product) const { return product.value; }
};

class AccrueOfferService {
 public:
  explicit AccrueOfferService(std::vector<AOfferProductAccrueStrategy*> strategies)
      : _strategies(std::move(strategies)) {}

  void Accrue(const std::vector<OfferProductCategoryVo>& categories);
  // 0 for a category that nobody knows.
  int32_t GetAmount(EItemCategoryType type, const OfferProductVo& product) const;

 private:
  AOfferProductAccrueStrategy* StrategyOf(EItemCategoryType type) const;

  std::vector<AOfferProductAccrueStrategy*> _strategies;
};

}  // namespace economy
