/*
 * Presents a spot where an assistant can be hired. The level's options give the character's id,
 * which the world reads through IHireAssistantView. The entity is marked as such a spot, and when
 * it becomes complete the template is told through onHired.
 */
#pragma once

#include "engine/level.h"
#include "presentation/presenters/object_ep.h"
#include "world/hiring/hire_assistants.h"
#include "world/remaining_price_view.h"

namespace presentation {

// A spot where somebody waits for work: {"assistant": "gardener"}. He stands there once he is paid.
class HireAssistantEp final : public AObjectEp,
                              public world::IHireAssistantView,
                              public engine::LevelConfigurable {
 public:
  // What he asks for, on a sign.
  core::CpInit<ecs::RemainingPriceComponent> remainingPrice{*this};
  std::string characterId;
  engine::TemplateEvent<> onHired;

  const std::string& CharacterId() const override { return characterId; }
  core::EntityPresent& Present() override { return *this; }

  void Configure(const engine::Json& options) override { ReadValue(options, *this); }
  // Ties the key in the level's options to its member. Configure passes this object to ReadValue,
  // so a further option needs its own line here.
  template <class V>
  void Fields(V& v) {
    v("assistant", characterId);
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.IsHireAssistantPresent(true);
  }
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnSubscribe(entity, unsubscribe);
    unsubscribe.Add(
        entity.SubscribeComplete(engine::Bind<&HireAssistantEp::OnComplete>(this), true));
  }

 private:
  void OnComplete(ecs::GameEntity&) { onHired.Invoke(); }
};

}  // namespace presentation
