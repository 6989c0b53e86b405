// Tells how purchases of special offers go.
#pragma once

#include "services/analytic_events.h"

namespace ecs {
// The name is enough here, since the functions below only pass the pointer on.
class OfferEntity;
}

namespace economy {

// Nothing is told of an offer that is gone.
struct OfferEvents {
  using EPurchaseSource = services::AnalyticEvents::Offers::EPurchaseSource;

  // Null is allowed and sends nothing. The id, the product and the minutes left are read from the
  // entity during the call, so report before the offer is destroyed.
  static void PurchaseAttempt(EPurchaseSource source, const ecs::OfferEntity* offer);
  static void PurchaseSuccess(EPurchaseSource source, const ecs::OfferEntity* offer);
  static void PurchaseFail(EPurchaseSource source, const ecs::OfferEntity* offer);

  // This function and the eight after it fix the source, so the caller needs to know only the
  // offer.
  static void PurchaseAttemptShop(const ecs::OfferEntity* offer) {
    PurchaseAttempt(EPurchaseSource::shop, offer);
  }
  static void PurchaseSuccessShop(const ecs::OfferEntity* offer) {
    PurchaseSuccess(EPurchaseSource::shop, offer);
  }
  static void PurchaseFailShop(const ecs::OfferEntity* offer) {
    PurchaseFail(EPurchaseSource::shop, offer);
  }
  // Purchases from this popup carry a source of their own, which keeps them apart from those of
  // force_popup below.
  static void PurchaseAttemptButton(const ecs::OfferEntity* offer) {
    PurchaseAttempt(EPurchaseSource::button_popup, offer);
  }
  static void PurchaseSuccessButton(const ecs::OfferEntity* offer) {
    PurchaseSuccess(EPurchaseSource::button_popup, offer);
  }
  static void PurchaseFailButton(const ecs::OfferEntity* offer) {
    PurchaseFail(EPurchaseSource::button_popup, offer);
  }
  static void PurchaseAttemptForce(const ecs::OfferEntity* offer) {
    PurchaseAttempt(EPurchaseSource::force_popup, offer);
  }
  static void PurchaseSuccessForce(const ecs::OfferEntity* offer) {
    PurchaseSuccess(EPurchaseSource::force_popup, offer);
  }
  static void PurchaseFailForce(const ecs::OfferEntity* offer) {
    PurchaseFail(EPurchaseSource::force_popup, offer);
  }
};

}  // namespace economy
