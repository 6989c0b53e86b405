/*
 * Carries a damage entity from due to destroyed. The two apply systems pick it up once no
 * countdown is left, take health from the target's attributes and mark it applied, or destroyed
 * when a participant is gone. The Applied and Ignored flags then trigger the systems that inform
 * the views and the one that destroys the entity, so components such as FinalDamage have to be in
 * place before a flag is read.
 */
#include "combat/damage/damage_systems.h"

#include <algorithm>

#include "combat/player_views.h"
#include "config/assets_base.h"
#include "config/weapons_base.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/view_behaviors.h"

namespace combat {

using core::TryGetNotDestroyedEntity;
using ecs::AttributeEntity;
using ecs::DamageEntity;
using ecs::DamageMatcher;

namespace {

// Once it is made, or when its delay is over.
const std::vector<ecs::TriggerOnEvent<DamageEntity>>& WhenDue() {
  // Two triggers are needed: damage without a delay never loses a countdown, and delayed damage
  // gets its target before it is due. IsDue holds back the latter until the countdown is gone.
  static const std::vector<ecs::TriggerOnEvent<DamageEntity>> triggers{
      DamageMatcher::Target().Added(), DamageMatcher::Countdown().Removed()};
  return triggers;
}

bool IsDue(const DamageEntity& damage) {
  // The applied and destroyed flags keep a hit that is collected again from taking health twice.
  return !damage.HasCountdown() && !damage.IsApplied() && !damage.IsDestroyed();
}

void TakeHealth(AttributeEntity& target, float damage) {
  // Health stops at zero: 30 health and 50 damage leave 0, not -20.
  target.ReplaceHealth(std::max(target.Health()->Value - damage, 0.0f));
}

}  // namespace

ApplyPureDamageSystem::ApplyPureDamageSystem(ecs::DamageContext& damages,
                                             ecs::AttributeContext& attributes)
    : ReactiveSystem(damages, WhenDue()), _attributes(attributes) {}

bool ApplyPureDamageSystem::Filter(DamageEntity& damage) {
  return IsDue(damage) && damage.HasPureDamage();
}

void ApplyPureDamageSystem::Execute(const ecs::Entities<DamageEntity>& damages) {
  for (DamageEntity& damage : damages) {
    AttributeEntity* target = TryGetNotDestroyedEntity(_attributes, damage.Target()->Uid);
    // The attacker is looked up only to see that it still exists; its damage attribute does not
    // change pure damage.
    if (!target || !TryGetNotDestroyedEntity(_attributes, damage.Owner()->Uid)) {
      damage.IsDestroyed(true);
      continue;
    }
    // No FinalDamage is set here, which keeps pure damage away from
    // DamageViewBehaviorDamageSystem.
    TakeHealth(*target, damage.PureDamage()->Value);
    damage.IsApplied(true);
  }
}

ApplyWeaponDamageSystem::ApplyWeaponDamageSystem(ecs::DamageContext& damages,
                                                 ecs::AttributeContext& attributes,
                                                 ecs::WeaponContext& weapons,
                                                 ecs::GameContext& game,
                                                 const config::IWeaponsBase& weaponsBase)
    : ReactiveSystem(damages, WhenDue()),
      _attributes(attributes),
      _weapons(weapons),
      _game(game),
      _weaponsBase(weaponsBase) {}

bool ApplyWeaponDamageSystem::Filter(DamageEntity& damage) {
  return IsDue(damage) && damage.HasWeapon();
}

void ApplyWeaponDamageSystem::Execute(const ecs::Entities<DamageEntity>& damages) {
  for (DamageEntity& damage : damages) {
    Apply(damage) ? damage.IsApplied(true) : damage.IsDestroyed(true);
  }
}

bool ApplyWeaponDamageSystem::Apply(DamageEntity& damage) {
  const ecs::WeaponEntity* weapon = TryGetNotDestroyedEntity(_weapons, damage.Weapon()->Uid);
  const AttributeEntity* attacker = TryGetNotDestroyedEntity(_attributes, damage.Owner()->Uid);
  AttributeEntity* target = TryGetNotDestroyedEntity(_attributes, damage.Target()->Uid);
  ecs::GameEntity* targetEntity = TryGetNotDestroyedEntity(_game, damage.Target()->Uid);
  if (!weapon || !attacker || !target || !targetEntity) return false;

  const int level = weapon->Level()->Value;
  // A weapon that is too weak still counts as handled, so the result is true and the damage gets
  // applied and later destroyed. Health stays as it is, and without FinalDamage no damage number
  // reaches the view.
  if (level < target->WeaponLevel()->Value) {
    damage.IsIgnored(true);
    targetEntity->IsIgnoreWeapon(true);
    return true;
  }
  const config::WeaponLevelVo* info = _weaponsBase.TryGetWeapon(weapon->WeaponId()->Value, level);
  if (!info) return false;
  // The hit's duration turns damage per second into damage per hit: 20 dps for 0.5 seconds with an
  // attacker factor of 1.5 takes 15 health.
  const float finalDamage = info->dps * damage.HitDuration()->Seconds * attacker->Damage()->Final();
  // This is the full damage, even if the target had less health left.
  damage.ReplaceFinalDamage(finalDamage);
  TakeHealth(*target, finalDamage);
  return true;
}

void DamageViewBehaviorDamageSystem::Execute(const ecs::Entities<DamageEntity>& damages) {
  for (const DamageEntity& damage : damages) {
    const ecs::GameEntity* target = TryGetNotDestroyedEntity(_game, damage.Target()->Uid);
    auto* view = target ? core::GetLinkableBehavior<world::IDamageViewBehavior>(*target) : nullptr;
    if (view) view->OnDamage(damage.FinalDamage()->Value);
  }
}

void TargetIgnoreDamageSystem::Execute(const ecs::Entities<DamageEntity>& damages) {
  for (const DamageEntity& damage : damages) {
    const ecs::WeaponEntity* weapon = GetEntityWithUid(_weapons, damage.Weapon()->Uid);
    const AttributeEntity* attributes = GetEntityWithUid(_attributes, damage.Target()->Uid);
    const ecs::GameEntity* target = GetEntityWithUid(_game, damage.Target()->Uid);
    if (!weapon || !attributes || !target) continue;
    const config::WeaponLevelVo* info =
        _weaponsBase.TryGetWeapon(weapon->WeaponId()->Value, weapon->Level()->Value);
    // Without a view or level data only the icon is left out; the target's own behavior is told
    // below all the same.
    if (_ignoreDamageView && info) {
      _ignoreDamageView->ShowIgnoreDamage(config::IconAssets::Get(info->icon),
                                          attributes->WeaponLevel()->Value,
                                          target->Position()->Value + engine::Vector3::Up() * 2);
    }
    auto* view = core::GetLinkableBehavior<world::IDamageViewBehavior>(*target);
    if (view) view->OnDamageIgnored();
  }
}

void DestroyAppliedDamageSystem::Execute(const ecs::Entities<DamageEntity>& damages) {
  for (DamageEntity& damage : damages) damage.IsDestroyed(true);
}

BOUND_AS(DamageCountdownSystem, ecs::ISystem)
BOUND_AS(ApplyPureDamageSystem, ecs::ISystem)
BOUND_AS(ApplyWeaponDamageSystem, ecs::ISystem)
BOUND_AS(DamageViewBehaviorDamageSystem, ecs::ISystem)
BOUND_AS(TargetIgnoreDamageSystem, ecs::ISystem)
BOUND_AS(DestroyAppliedDamageSystem, ecs::ISystem)
BOUND_AS(DestroyDamageWithGameEntitySystem, ecs::ISystem)

}  // namespace combat
