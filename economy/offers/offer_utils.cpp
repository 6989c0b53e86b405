/*
 * Creates offer entities and answers questions about them. OfferUtils works on a group of offers
 * that have a Guid and aren't Destroyed, and its queries filter that group through Where. The free
 * functions ask the context itself, without that restriction.
 */
#include "economy/offers/offer_utils.h"

#include "economy/offers/offer_vo.h"
#include "runtime/contexts/offer_context.h"

namespace economy {
namespace {

using ecs::OfferEntity;
using ecs::OfferMatcher;

bool IsIn(const OfferEntity& offer, const std::string& category) {
  return offer.HasCategory() && offer.Category()->Value == category;
}

}  // namespace

OfferEntity& GetStaticEntity(ecs::OfferContext& context) {
  if (!context.IsStatic()) context.IsStatic(true);
  return *context.StaticEntity();
}

// Priority is added only along with a category, as offers compete only within one. A start time of
// 0 adds no component, which marks an offer without a timer.
OfferEntity& CreateOffer(ecs::OfferContext& context, std::shared_ptr<const OfferVo> offer,
                         int64_t startTimeS) {
  OfferEntity& entity = context.CreateEntity();
  entity.AddGuid(offer->id);
  if (!offer->categoryId.empty()) {
    entity.AddCategory(offer->categoryId);
    entity.AddPriority(offer->priority);
  }
  // Moves the pointer away, so everything read from the offer has to come before this.
  entity.AddSettings(std::move(offer));
  if (startTimeS != 0) entity.AddStartTime(startTimeS);
  return entity;
}

// Asks the context and not the group, so an offer marked Destroyed counts for as long as it can be
// found by its Guid.
bool HasOffer(ecs::OfferContext& context, const std::string& offerId) {
  return GetEntityWithGuid(context, offerId) != nullptr;
}

// Null for an empty list. Each offer must have a Priority, so pass only offers with a category.
// Among equals the last wins: of 3, 7, 7 it is the second 7.
OfferEntity* GetMostPriority(const OfferList& offers) {
  OfferEntity* best = nullptr;
  for (OfferEntity* offer : offers) {
    if (!best || offer->Priority()->Value >= best->Priority()->Value) best = offer;
  }
  return best;
}

OfferEntity* GetMostPriorityOfferInCategory(ecs::OfferContext& context,
                                            const std::string& category) {
  OfferList offers;
  for (OfferEntity& offer : GetEntitiesWithCategory(context, category)) offers.push_back(&offer);
  return GetMostPriority(offers);
}

// An offer drops out of all the queries below as soon as it is marked Destroyed.
OfferUtils::OfferUtils(ecs::OfferContext& context)
    : _offers(context.GetGroup(
          OfferMatcher::AllOf(OfferMatcher::Guid()).NoneOf(OfferMatcher::Destroyed()))) {}

bool OfferUtils::IsCanShowItem(EItemCategoryType category) {
  using enum EItemCategoryType;
  return category == Currency || category == Item || category == Skin;
}

// Returns a list of its own, so callers may change flags while they go through it, even where that
// takes offers out of the group.
OfferList OfferUtils::Where(const std::function<bool(const OfferEntity&)>& condition) const {
  OfferList found;
  for (OfferEntity& offer : _offers.GetEntities()) {
    if (condition(offer)) found.push_back(&offer);
  }
  return found;
}

OfferList OfferUtils::GetOffers() const {
  return Where([](const OfferEntity&) { return true; });
}
OfferList OfferUtils::GetActiveOffers() const {
  return Where([](const OfferEntity& offer) { return offer.IsActive(); });
}
OfferList OfferUtils::GetOffersInCategory(const std::string& category) const {
  return Where([&](const OfferEntity& offer) { return IsIn(offer, category); });
}
OfferList OfferUtils::GetActiveOffersInCategory(const std::string& category) const {
  return Where([&](const OfferEntity& offer) { return offer.IsActive() && IsIn(offer, category); });
}
OfferList OfferUtils::GetInactiveOffersInCategory(const std::string& category) const {
  return Where(
      [&](const OfferEntity& offer) { return !offer.IsActive() && IsIn(offer, category); });
}
OfferList OfferUtils::GetWaitShowOffers() const {
  return Where([](const OfferEntity& offer) { return offer.IsWaitShow(); });
}

}  // namespace economy
