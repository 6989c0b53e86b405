// What is on special offer, as its designers wrote it.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/enum_names.h"

namespace economy {

// Plain records of a special offer: when it runs, what it contains, how it looks and what triggers
// it, nested in one offer, with a list of offers on top. Each record passes its members with their
// names to a visitor through Fields, so one visitor can walk the whole tree from the list down.
// The strings given there are the keys that the visitor sees, so a renamed member may keep its
// key. The initial values stand for whatever a visitor doesn't write.
enum class EItemCategoryType : uint8_t {
  Custom = 0,
  Currency = 1,
  Item = 2,
  Skin = 3,
  LootCollection = 4
};
ENUM_NAMES(EItemCategoryType, Custom, Currency, Item, Skin, LootCollection)
enum class EOfferDurationType : uint8_t { OneShot = 0, Permanent = 1, Temporary = 2 };
ENUM_NAMES(EOfferDurationType, OneShot, Permanent, Temporary)
enum class EOfferPeriodType : uint8_t { OneTime = 0 };
ENUM_NAMES(EOfferPeriodType, OneTime)
enum class EOfferShowElements : uint8_t { All = 1, Button = 2, Shop = 4 };
ENUM_NAMES(EOfferShowElements, All, Button, Shop)
enum class EOfferTriggerType : uint8_t { BuildingLevel = 0, MissionComplete = 1 };
ENUM_NAMES(EOfferTriggerType, BuildingLevel, MissionComplete)

struct OfferProductVo {
  std::string content;
  int32_t value = 0;

  // The visitor comes by reference and gets the members themselves, so it can read or fill them,
  // from left to right.
  template <class V>
  void Fields(V& v) {
    v("content", content), v("value", value);
  }
};

// The kind is given once for the group and holds for all products in it.
struct OfferProductCategoryVo {
  EItemCategoryType type = EItemCategoryType::Custom;
  std::vector<OfferProductVo> products;

  template <class V>
  void Fields(V& v) {
    v("type", type), v("products", products);
  }
};

struct OfferInfoVo {
  std::string title, description;
  int32_t discount = 0;  // percent
  float showDelayS = 0;
  // One choice and not a set of bits: All is 1, while Button and Shop joined would be 6. Compare
  // it for equality.
  EOfferShowElements showElements = EOfferShowElements::All;
  std::string style;
  std::string buttonIcon, shopIcon, popupIcon;

  template <class V>
  void Fields(V& v) {
    v("title", title), v("description", description), v("discount", discount),
        v("showDelayS", showDelayS), v("showElements", showElements), v("style", style),
        v("buttonIcon", buttonIcon), v("shopIcon", shopIcon), v("popupIcon", popupIcon);
  }
};

struct OfferTriggerVo {
  EOfferTriggerType type = EOfferTriggerType::BuildingLevel;
  std::string value1, value2;

  template <class V>
  void Fields(V& v) {
    v("type", type), v("value1", value1), v("value2", value2);
  }
};

struct OfferVo {
  bool enabled = false;
  std::string id;
  std::string categoryId;  // of one category only the offer with the highest priority is active
  int32_t priority = 0;
  EOfferPeriodType periodType = EOfferPeriodType::OneTime;
  EOfferDurationType durationType = EOfferDurationType::OneShot;
  int32_t duration = 0;  // seconds; none: no timer
  std::string productId;
  std::vector<OfferProductCategoryVo> categories;
  OfferInfoVo info;
  OfferTriggerVo trigger;

  // Asks the duration alone and not durationType, so a Temporary offer with duration 0 has no
  // timer.
  bool HasTimer() const { return duration > 0; }
  bool HasDiscount() const { return info.discount > 0; }

  template <class V>
  void Fields(V& v) {
    v("enabled", enabled), v("id", id), v("categoryId", categoryId), v("priority", priority),
        v("periodType", periodType), v("durationType", durationType), v("duration", duration),
        v("productId", productId), v("categories", categories), v("info", info),
        v("trigger", trigger);
  }
};

// The table of all offers; config/design_text.h reads it.
struct OfferConfig {
  // Shared, so that whoever got an offer from the table keeps it alive on his own.
  std::vector<std::shared_ptr<OfferVo>> offers;

  template <class V>
  void Fields(V& v) {
    v("offers", offers);
  }
};

}  // namespace economy
