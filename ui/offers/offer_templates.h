// Which templates show an offer, by the style that its designers gave it.
#pragma once

#include "engine/template.h"
#include "foundation/ordered_map.h"
#include "ui/offers/offer_views.h"

namespace ui {

struct OfferPrefabs {
  engine::Template<UiButtonOfferView> offerButton;
  engine::Template<UiShopOfferView> offerShop;
  engine::Template<UiPopupOfferView> offerPopup;
};

// What a style doesn't have of its own comes from the default one.
struct OfferPrefabsBase {
  OfferPrefabs defaultPrefabs;
  foundation::OrderedMap<std::string, OfferPrefabs> styles;

  const auto& GetIcon(const std::string& style) const {
    return Get(style, &OfferPrefabs::offerButton);
  }
  const auto& GetShopIcon(const std::string& style) const {
    return Get(style, &OfferPrefabs::offerShop);
  }
  const auto& GetPopup(const std::string& style) const {
    return Get(style, &OfferPrefabs::offerPopup);
  }

 private:
  template <class T>
  const T& Get(const std::string& style, T OfferPrefabs::*part) const {
    const OfferPrefabs* prefabs = styles.Find(style);
    return prefabs && prefabs->*part ? prefabs->*part : defaultPrefabs.*part;
  }
};

}  // namespace ui
