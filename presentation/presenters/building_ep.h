// What the presenters of bought things have in common. The template binds its events to what can be
// seen; a building that is loaded in some state shows it without a sound.
#pragma once

#include "foundation/global_id.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"

namespace presentation {

class ABuildingEp : public AObjectEp {
 public:
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  foundation::GlobalId id;  // in the design tables
  std::shared_ptr<media::AudioData> unlockedSound;
  engine::TemplateEvent<> onLocked, onUnlocked, onStartProduce, onCompleteProduce;

  // With the default values, for the template to change.
  ABuildingEp() { floatingUi.values = std::make_shared<FloatingUiValues>(); }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  // Most kinds are locked until they are bought.
  virtual void SubscribeBought(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe);

  void OnLocked(ecs::GameEntity&) { onLocked.Invoke(); }
  void OnUnlocked(ecs::GameEntity&);

 private:
  void OnProducing(ecs::GameEntity&) { onStartProduce.Invoke(); }
  void OnProducingRemoved(ecs::GameEntity&) { onCompleteProduce.Invoke(); }
};

// Where the player does something besides paying.
class AWorkplaceEp : public ABuildingEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};

  AWorkplaceEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
  }
};

}  // namespace presentation
