// Finds special offers in the design table.
#pragma once

#include "economy/offers/offer_vo.h"

namespace economy {

class OffersDatabase {
 public:
  explicit OffersDatabase(OfferConfig config) : _config(std::move(config)) {}

  // The first one, or null.
  std::shared_ptr<const OfferVo> GetById(std::string_view id) const {
    for (const auto& offer : _config.offers) {
      if (offer->id == id) return offer;
    }
    return nullptr;
  }

  // Disabled ones too.
  std::vector<std::string> GetAllOfferIdWithCategory(std::string_view categoryId) const {
    std::vector<std::string> ids;
    for (const auto& offer : _config.offers) {
      if (offer->categoryId == categoryId) ids.push_back(offer->id);
    }
    return ids;
  }
  // What the store sells under that id: the first one, or null.
  std::shared_ptr<const OfferVo> TryGetOfferWithProductId(std::string_view productId) const {
    for (const auto& offer : _config.offers) {
      if (offer->productId == productId) return offer;
    }
    return nullptr;
  }

 private:
  OfferConfig _config;
};

}  // namespace economy
