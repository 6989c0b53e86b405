/*
 * Marks a workplace's entity as a converter before anything subscribes, then sets from
 * availableByDefault whether its currency drop is active. To the world it hands out its id and
 * itself as the entity's presenter.
 */
#pragma once

#include "presentation/presenters/building_ep.h"
#include "world/buildings.h"

namespace presentation {

class ConverterEp final : public AWorkplaceEp, public world::IConverterView {
 public:
  // For sale from the beginning.
  bool availableByDefault = true;

  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AWorkplaceEp::OnBeforeSubscribe(entity, unsubscribe);
    // Set here so that OnSubscribe() already finds the mark.
    entity.IsConverterPresent(true);
  }
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AWorkplaceEp::OnSubscribe(entity, unsubscribe);
    entity.IsCurrencyDropActive(availableByDefault);
  }
};

}  // namespace presentation
