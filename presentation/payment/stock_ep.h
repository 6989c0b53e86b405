// Where goods lie for whoever comes to take them.
#pragma once

#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/stackable_currency_values.h"

namespace presentation {

class StockEp final : public AObjectEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::StackableCurrencyComponent> stackable{*this};

  // With the default values, for the template to change.
  StockEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    stackable.values = std::make_shared<world::StackableCurrencyValues>();
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsStockPresent(true);
  }
};

}  // namespace presentation
