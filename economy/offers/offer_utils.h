// Finds special offers among those that the game knows now.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace ecs {
class OfferContext;
class OfferEntity;
template <class TEntity>
class Group;
}  // namespace ecs

namespace economy {

enum class EItemCategoryType : uint8_t;
struct OfferVo;
using OfferList = std::vector<ecs::OfferEntity*>;

// Holds the listeners that want to know of every offer. Made at the first call.
ecs::OfferEntity& GetStaticEntity(ecs::OfferContext& context);

// Without start time when that is 0.
ecs::OfferEntity& CreateOffer(ecs::OfferContext& context, std::shared_ptr<const OfferVo> offer,
                              int64_t startTimeS);

// Also one that is about to be destroyed.
bool HasOffer(ecs::OfferContext& context, const std::string& offerId);

// The one with the highest priority, the later one of equals. Null when there is none.
ecs::OfferEntity* GetMostPriority(const OfferList& offers);

// Of this category, also one that is about to be destroyed.
ecs::OfferEntity* GetMostPriorityOfferInCategory(ecs::OfferContext& context,
                                                 const std::string& category);

// Destroyed offers are no longer found, also before they are gone.
class OfferUtils {
 public:
  explicit OfferUtils(ecs::OfferContext& context);

  // Whether a product of this kind has a picture of its own.
  static bool IsCanShowItem(EItemCategoryType category);

  OfferList GetOffers() const;
  OfferList GetActiveOffers() const;
  OfferList GetOffersInCategory(const std::string& category) const;
  OfferList GetActiveOffersInCategory(const std::string& category) const;
  OfferList GetInactiveOffersInCategory(const std::string& category) const;
  ecs::OfferEntity* GetActiveOfferInCategory(const std::string& category) const {
    return GetMostPriority(GetActiveOffersInCategory(category));
  }
  ecs::OfferEntity* GetMostPriorityInactiveOfferInCategory(const std::string& category) const {
    return GetMostPriority(GetInactiveOffersInCategory(category));
  }
  OfferList GetWaitShowOffers() const;

 private:
  OfferList Where(const std::function<bool(const ecs::OfferEntity&)>& condition) const;

  ecs::Group<ecs::OfferEntity>& _offers;
};

}  // namespace economy
