/*
 * Declares the presenter of a weapon lying in the level: the sounds, events and values that a
 * template fills in, and the view through which the world gets its id and its entity.
 */
#pragma once

#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/buildings.h"

namespace presentation {

// A tool that lies about until somebody takes it.
class WeaponLootEp final : public AObjectEp, public world::IWeaponLootView {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  // Answered by Id() and also offered to the entity as its primary global id.
  foundation::GlobalId weaponLootId;
  std::shared_ptr<media::AudioData> takeSound, dropSound;
  engine::TemplateEvent<> onTake, onDrop;

  // With the default values, for the template to change.
  WeaponLootEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    // Dereferences the values, so they have to be created first.
    ViewOf(*interactable.values);
  }

  foundation::GlobalId Id() const override { return weaponLootId; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&);
};

}  // namespace presentation
