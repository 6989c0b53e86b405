// A pay zone: whoever stands here pays.
#pragma once

#include "presentation/presenters/object_ep.h"
#include "world/interaction/interactable_values.h"
#include "world/payment/currency_drop_place_values.h"
#include "world/payment/currency_drop_place_view.h"
#include "world/remaining_price_view.h"

namespace engine {
class Label;
}

namespace presentation {

class CurrencyDropPlaceEp final : public AObjectEp, public world::ICurrencyDropPlaceView {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::CurrencyDropPlaceComponent> currencyDropPlace{*this};
  // Disabled where a requirements bar shows the price.
  core::CpInit<ecs::RemainingPriceComponent> remainingPrice{*this};
  // Both may be missing.
  engine::Ref<engine::SceneObject> districtLevelLockGo;
  engine::Ref<engine::Label> districtLevelText;

  // With the default values, for the template to change.
  CurrencyDropPlaceEp();

  void ShowLockedByDistrictLevel(int level) override;
  void HideLockedByDistrictLevel() override;
  // Where it stood at first.
  engine::Vector3 DefaultPosition() const { return _defaultPosition; }

  void OnCreated() override;

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  engine::Vector3 _defaultPosition;
};

}  // namespace presentation
