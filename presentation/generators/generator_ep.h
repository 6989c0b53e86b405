/*
 * Presents a generator: it gives the world its id and itself through IGeneratorView, and marks its
 * entity as a generator after the base has prepared it.
 */
#pragma once

#include "presentation/presenters/building_ep.h"
#include "world/buildings.h"

namespace presentation {

class GeneratorEp final : public ABuildingEp, public world::IGeneratorView {
 public:
  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    ABuildingEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsGeneratorPresent(true);
  }
};

}  // namespace presentation
