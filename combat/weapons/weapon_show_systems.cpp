/*
 * Turns a weapon's attack state into what is seen on its owner: where he looks, which animation he
 * plays and what his models emit. Each system starts from the weapon, finds the owner by uid and
 * quietly skips him when he or the needed part is missing. Looking is refreshed on every update
 * during an attack; the rest runs only when a component changes.
 */
#include "combat/weapons/weapon_show_systems.h"

#include "combat/aims/target_info.h"
#include "combat/weapons/weapon_model_view.h"
#include "combat/weapons/weapon_operations.h"
#include "config/weapon_focus_type.h"
#include "engine/animator.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/view_behaviors.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

namespace {

// Null when the weapon or its owner can't.
world::IFocusOnTargetIKViewBehavior* FocusOf(const WeaponEntity& weapon, ecs::GameContext& game) {
  if (!VisualOf(weapon).focusOnTargetEnabled) return nullptr;
  const GameEntity* owner = core::TryGetNotDestroyedEntity(game, weapon.Owner()->Uid);
  return owner ? core::GetLinkableBehavior<world::IFocusOnTargetIKViewBehavior>(*owner) : nullptr;
}

// The lowest percentage wins, and of equal ones the last: 0.4, 0.2, 0.2 gives the third. Null for
// an empty list. The result points into the weapon's own list, so it must not be kept beyond a
// change of that list.
const TargetInfo* NearestOf(const WeaponEntity& weapon) {
  const TargetInfo* nearest = nullptr;
  for (const TargetInfo& target : *weapon.TargetInfos()->Value) {
    if (!nearest ||
        target.AttackAreaPercentageFromBeginning <= nearest->AttackAreaPercentageFromBeginning) {
      nearest = &target;
    }
  }
  return nearest;
}

}  // namespace

void FocusOnTargetWeaponSystem::Update() {
  for (const WeaponEntity& weapon : _group.GetEntities()) {
    auto* focus = FocusOf(weapon, _game);
    if (!focus || VisualOf(weapon).focusType != config::EWeaponFocusType::OnNearestTarget) continue;
    const TargetInfo* nearest = NearestOf(weapon);
    // Without a target that can be found, no new point is given in this frame; ending the focus is
    // left to RemoveFocusFromTargetWeaponSystem.
    const GameEntity* target = nearest ? nearest->GetEntity() : nullptr;
    if (!target || !target->HasTransform()) continue;
    focus->FocusOn(target->Position()->Value + focus->LookHeight());
  }
}

void RemoveFocusFromTargetWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (const WeaponEntity& weapon : weapons) {
    // Doesn't ask for the focusType, so it also ends a focus that FocusOnTargetWeaponSystem didn't
    // set.
    if (auto* focus = FocusOf(weapon, _game)) focus->DeFocus();
  }
}

void PlayAttackCycleVfxWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (const WeaponEntity& weapon : weapons) {
    const float seconds = weapon.HitDuration()->Seconds;
    ForEachModel(weapon, _game,
                 [seconds](const config::WeaponModelVo& setting, IWeaponModelView& model) {
                   // The configured delays are fractions of the hit's duration. With 2 seconds and
                   // delays of 0.25 and 0.75 the effect shows after 0.5 seconds and hides after
                   // 1.5.
                   model.InvokeAttackVfx(seconds * setting.attackVfxDelay.x,
                                         seconds * setting.attackVfxDelay.y);
                 });
  }
}

void PlayAttackingAnimationWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (const WeaponEntity& weapon : weapons) {
    const GameEntity* owner = core::TryGetNotDestroyedEntity(_game, weapon.Owner()->Uid);
    if (!owner || !owner->HasAnimator()) continue;
    engine::Animator& animator = *owner->Animator()->Value;
    const config::WeaponVisualData& visual = VisualOf(weapon);
    if (!visual.attackAnimationBool.empty()) {
      // Takes the state as it is now, so an attack that began and ended before this run leaves the
      // bool false.
      animator.SetBool(visual.attackAnimationBool, weapon.IsAttacking());
    }
    // Only a start pulls the trigger; the end has nothing to reset here. A weapon may use bool and
    // trigger together.
    if (weapon.IsAttacking() && !visual.attackAnimationTrigger.empty()) {
      animator.SetTrigger(visual.attackAnimationTrigger);
    }
  }
}

BOUND_AS(FocusOnTargetWeaponSystem, ecs::ISystem)
BOUND_AS(RemoveFocusFromTargetWeaponSystem, ecs::ISystem)
BOUND_AS(PlayAttackCycleVfxWeaponSystem, ecs::ISystem)
BOUND_AS(PlayAttackingAnimationWeaponSystem, ecs::ISystem)

}  // namespace combat
