/*
 * Declares the presenter that joins a repairable's entity to its template and to the world code.
 * The world sees it as IRepairableView, through which it reads the id and reaches the presenter
 * itself.
 */
#pragma once

#include "engine/assets.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/repairables/repairable_view.h"

namespace presentation {

class RepairableEp final : public AObjectEp, public world::IRepairableView {
 public:
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  // Like floatingUi it takes the presenter in its initializer; its values are made in the
  // constructor, so a template finds them there to change.
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  foundation::GlobalId repairsObjectId;
  engine::AssetRef<media::AudioData> restoredSound;  // while one plays, not at the start
  engine::TemplateEvent<> onRestored, onBroken;

  // With the default values, for the template to change.
  RepairableEp();

  foundation::GlobalId RepairsObjectId() const override { return repairsObjectId; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnRestored(ecs::GameEntity&);
  // No sound here, unlike OnRestored.
  void OnBroken(ecs::GameEntity&) { onBroken.Invoke(); }
};

}  // namespace presentation
