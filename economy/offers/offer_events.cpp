/*
 * Passes the stages of an offer purchase on to analytics. All of them go through Tell, which reads
 * id, product and time left from the entity and calls the given event with them.
 */
#include "economy/offers/offer_events.h"

#include "economy/offers/offer_vo.h"
#include "runtime/contexts/offer_entity.h"

namespace economy {
namespace {

using services::AnalyticEvents;

template <class Event>
void Tell(Event event, OfferEvents::EPurchaseSource source, const ecs::OfferEntity* offer) {
  if (!offer || !offer->IsEnabled()) return;
  const OfferVo& settings = *offer->Settings()->Value;
  const int64_t seconds = offer->HasTimeReminder() ? offer->TimeReminder()->Seconds : 0;
  // Rounded up: 61 s count as 2 minutes, so 0 means that no time is left or that the offer has no
  // reminder.
  const int64_t minutes = seconds / 60 + (seconds % 60 > 0);
  event(source, settings.id, settings.productId, static_cast<int32_t>(minutes));
}

}  // namespace

void OfferEvents::PurchaseAttempt(EPurchaseSource source, const ecs::OfferEntity* offer) {
  Tell(AnalyticEvents::Offers::PurchaseAttempt, source, offer);
}
void OfferEvents::PurchaseSuccess(EPurchaseSource source, const ecs::OfferEntity* offer) {
  Tell(AnalyticEvents::Offers::PurchaseSuccess, source, offer);
}
void OfferEvents::PurchaseFail(EPurchaseSource source, const ecs::OfferEntity* offer) {
  Tell(AnalyticEvents::Offers::PurchaseFail, source, offer);
}

}  // namespace economy
