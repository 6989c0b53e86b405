/*
 * Sets up a pay zone's component values, marks its entity as one, and shows or hides the sign with
 * the district level that locks it.
 */
#include "presentation/payment/currency_drop_place_ep.h"

#include "engine/text.h"
#include "engine/transform.h"
#include "engine/ui/label.h"
#include "presentation/interaction/interactable_cv.h"

namespace presentation {

CurrencyDropPlaceEp::CurrencyDropPlaceEp() {
  interactable.values = std::make_shared<world::InteractableValues>();
  ViewOf(*interactable.values);
  currencyDropPlace.values = std::make_shared<world::CurrencyDropPlaceValues>();
}

void CurrencyDropPlaceEp::OnCreated() {
  // A template may have the sign switched on, so it is put away until a level is shown.
  HideLockedByDistrictLevel();
  _defaultPosition = Transform().Position();
}

void CurrencyDropPlaceEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                            engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  // RequirementsBarActivationWithCurrencyDropSystem skips zones without this flag, so their bars
  // would not follow them.
  entity.IsCurrencyDropPlacePresent(true);
}

void CurrencyDropPlaceEp::ShowLockedByDistrictLevel(int level) {
  // Without the sign the text isn't touched either.
  if (!districtLevelLockGo) return;
  districtLevelLockGo->SetActive(true);
  if (districtLevelText) districtLevelText->Text(engine::Format("{0}", level));
}

void CurrencyDropPlaceEp::HideLockedByDistrictLevel() {
  if (districtLevelLockGo) districtLevelLockGo->SetActive(false);
}

}  // namespace presentation
