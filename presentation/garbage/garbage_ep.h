// Presenters of junk that is beaten to pieces.
#pragma once

#include "engine/navigation.h"
#include "presentation/characters/health_view_behavior.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/presenters/object_ep.h"
#include "world/garbage/outside_garbage_view.h"
#include "world/interaction/equip_weapon_values.h"
#include "world/interaction/interactable_values.h"

namespace presentation {

// Lets go of its entity when that is broken; the template shows the end.
class AGarbageEp : public AObjectEp {
 public:
  core::ViewBehavior<HealthViewBehavior> healthViewBehavior{*this};
  foundation::GlobalId id;  // its kind, in the design tables

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  virtual void OnDead(ecs::GameEntity& entity) { entity.IsComplete(true); }

 private:
  void OnComplete(ecs::GameEntity& entity);
};

// In houses.
class GarbageEp final : public AGarbageEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::EquipWeaponComponent> equipWeapon{*this};

  // With the default values, for the template to change.
  GarbageEp();

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
};

class OutsideGarbageEp final : public AGarbageEp, public world::IOutsideGarbageView {
 public:
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  core::CpInit<ecs::NavMeshPlayerModifierComponent> navMeshPlayerModifiersVolume{*this};
  core::CpInit<ecs::NavMeshTrajectoryModifierComponent> navMeshTrajectoryModifiersVolume{*this};
  core::ViewBehavior<DamageViewBehavior> damageViewBehavior{*this};
  engine::TemplateEvent<> onDead, onHighlight, onUnhighlight;

  foundation::GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }
  void OnHighlight() override { onHighlight.Invoke(); }
  void OnUnhighlight() override { onUnhighlight.Invoke(); }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnDead(ecs::GameEntity& entity) override;
};

}  // namespace presentation
