#pragma once

#include "presentation/presenters/object_ep.h"
#include "world/interaction/interactable_values.h"

namespace presentation {

// What characters pick up by walking near.
class CollectableEp : public APoolableGameEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};

  // With the default values, for the template to change.
  CollectableEp() { interactable.values = std::make_shared<world::InteractableValues>(); }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    APoolableGameEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsCollectablePresent(true);
  }
};

}  // namespace presentation
