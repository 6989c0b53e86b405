// Finds special offers in the design table.
#pragma once

#include "economy/offers/offer_vo.h"

namespace economy {

class OffersDatabase {
 public:
  explicit OffersDatabase(OfferConfig config) : _config(std::move(config)) {}

  // The first one, or null.
  std::shared_ptr<const OfferVo> GetById(std::string_view id) const {
    return First(&OfferVo::id, id);
  }
  std::shared_ptr<const OfferVo> GetByProductId(std::string_view productId) const {
    return First(&OfferVo::productId, productId);
  }

 private:
  std::shared_ptr<const OfferVo> First(std::string OfferVo::*field, std::string_view value) const {
    for (const auto& offer : _config.offers) {
      if ((*offer).*field == value) return offer;
    }
    return nullptr;
  }

  OfferConfig _config;
};

}  // namespace economy
