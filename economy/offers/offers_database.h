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

 private:
  OfferConfig _config;
};

}  // namespace economy
