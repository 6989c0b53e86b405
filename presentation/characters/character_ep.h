// Presenters of characters: they give the entity what moves and animates it, and let it walk as
// soon as there is ground under it.
#pragma once

#include <string_view>

#include "engine/navigation.h"
#include "presentation/characters/focus_on_target_ik_view_behavior.h"
#include "presentation/presenters/object_ep.h"
#include "world/characters/limbs_view.h"
#include "world/income_point_values.h"

namespace presentation {

class CharacterEp : public AObjectEp {
 public:
  core::CpInit<ecs::NavMeshAgentComponent> navMeshAgent{*this};
  core::CpInit<ecs::IncomePointComponent> incomePoint{*this};
  core::ViewBehavior<FocusOnTargetIKViewBehavior> focusOnTargetIKVb{*this};
  // Both may be missing.
  engine::Ref<engine::Animator> animator;
  engine::Ref<world::LimbsView> limbs;

  virtual config::ECharacterType CharacterType() const = 0;
  // Of the ground that it must wait for.
  virtual std::string_view NavigationAreaName() const = 0;

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnPosition(ecs::GameEntity& entity, const engine::Vector3& value) override;
  virtual void OnVelocity(ecs::GameEntity& entity, const engine::Vector3& value);

 private:
  void CheckNavigationAvailable();

  // Where the level put it.
  engine::Vector3 _entrance;
  float _waitNavigationTimeoutTimeS = 0;
  engine::Subscription _waitNavigationAvailable;
};

}  // namespace presentation
