// Places in a house, told apart by their index among those of the same owner.
#pragma once

#include "engine/level.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/ai/task_utils.h"

namespace presentation {

class AHousePlaceEp : public AObjectEp {
 public:
  int index = 0;

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.ReplaceIndex(index);
  }
};

// Where those who live there use a piece of furniture: {"animation": "sit", "seconds": 5}.
class ActionPlaceEp final : public AHousePlaceEp, public engine::LevelConfigurable {
 public:
  core::CpInit<ecs::ActionPlaceComponent> actionPlace{*this};

  ActionPlaceEp() { actionPlace.values = std::make_shared<world::ActionPlaceValues>(); }

  void Configure(const engine::Json& options) override { ReadValue(options, *this); }
  template <class V>
  void Fields(V& v) {
    v("animation", actionPlace.values->animationBoolValue);
    v("seconds", actionPlace.values->chillTimeS);
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AHousePlaceEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsActionPlacePresent(true);
  }
};

// Broken as long as it has an entity.
class BreakagePlaceEp final : public AHousePlaceEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  engine::TemplateEvent<> onBroken, onFixed;

  // With the default values, for the template to change.
  BreakagePlaceEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
  }

  void OnStarted() override {
    if (!Entity()) onFixed.Invoke();
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AHousePlaceEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsBreakagePlacePresent(true);
  }
  void OnSubscribe(ecs::GameEntity&, engine::SubscriptionSet&) override { onBroken.Invoke(); }
  void OnUnsubscribe() override {
    AHousePlaceEp::OnUnsubscribe();
    onFixed.Invoke();
  }
};

}  // namespace presentation
