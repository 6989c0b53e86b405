/*
 * Turns attack cycles into damage entities and leaves the health itself to the damage systems. The
 * base class gathers targets by group and lets the weapon's aim choose among them; the attack
 * calls read theirs from the weapon's TargetInfos. The strategies differ in timing: the jackhammer
 * queues delayed damage as a cycle begins and pays as it ends, melee waits for one moment within
 * the cycle, and the draining weapon deals a small share with each call.
 */
#include "combat/weapons/hit_strategies.h"

#include "combat/aims/aim_service.h"
#include "combat/attributes.h"
#include "combat/damage/damage.h"
#include "combat/player_views.h"
#include "combat/weapons/fuel.h"
#include "combat/weapons/weapon_operations.h"
#include "config/weapon_visual_data.h"
#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/damage_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/core/time_provider.h"
#include "runtime/di/binding.h"
#include "world/entity_queries.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

void ATargetGroupWeaponStrategy::FindTargets(GameEntity& attacker, WeaponEntity& weapon,
                                             std::vector<TargetInfo>& targetInfos) {
  const config::WeaponLevelVo& info = *weapon.Info()->Value;
  world::EntityList breakable, tooStrong;
  for (GameEntity* target : world::GetTargetsByGroup(_game, info.targetGroups)) {
    const bool breaks = IsStrongEnough(weapon, _attributes, target->Uid()->Value);
    (breaks ? breakable : tooStrong)->push_back(target);
  }
  IAim& aim = _aimService.Get(info.aimId);
  // The list may hold entries already, so its growth, not its being filled, tells whether the aim
  // accepted something breakable.
  const size_t before = targetInfos.size();
  aim.Filter(attacker, *breakable, targetInfos);
  if (targetInfos.size() == before) aim.Filter(attacker, *tooStrong, targetInfos);
}

void MeleeWeaponStrategy::ExecuteAttackCycle(GameEntity& attacker, WeaponEntity& weapon) {
  std::vector<TargetInfo>& targets = *weapon.TargetInfos()->Value;
  if (targets.empty()) return;
  const config::HitSetting& hit = CurrentHit(weapon);
  const float seconds = weapon.HitDuration()->Seconds;
  // The countdown holds the time left, so the difference is the time passed. With 2 seconds and a
  // range from 0.25, nothing happens until 0.5 seconds have gone by.
  if (seconds - weapon.AttackCountdown()->Seconds < seconds * hit.range.x) return;
  for (const TargetInfo& target : targets) {
    CreateWeaponDamage(_damages, attacker.Uid()->Value, target.Uid, weapon.Uid()->Value,
                       hit.duration, 0);
  }
  // Emptying the list makes it a single blow: further calls stop at the empty test above until new
  // targets are filled in.
  targets.clear();
}

bool JackhammerWeaponStrategy::TryBeginAttack(GameEntity& attacker, WeaponEntity& weapon) {
  if (HasFuel(attacker, weapon, _currencyService)) return true;
  // The view is optional; without it the attack is refused silently.
  if (_notEnoughCurrencyView) {
    _notEnoughCurrencyView->OpenNotEnoughCurrency(attacker.Uid()->Value,
                                                  weapon.Info()->Value->consumedCurrency.id);
  }
  return false;
}

bool JackhammerWeaponStrategy::TryBeginAttackCycle(GameEntity& attacker, ecs::AttributeEntity&,
                                                   WeaponEntity& weapon) {
  // Fuel is tested again for each cycle, since the one before has used some up. Here a lack of it
  // is not shown to the player.
  return HasFuel(attacker, weapon, _currencyService);
}

void JackhammerWeaponStrategy::BeginAttackCycle(GameEntity& attacker, ecs::AttributeEntity&,
                                                WeaponEntity& weapon) {
  const config::HitSetting& hit = CurrentHit(weapon);
  const float seconds = weapon.HitDuration()->Seconds;
  const float start = seconds * hit.range.x;
  const float span = seconds * (hit.range.y - hit.range.x);
  for (const TargetInfo& target : *weapon.TargetInfos()->Value) {
    // The delay grows with the target's place in the attack area. With 2 seconds and a range of
    // 0.25 to 0.75, start is 0.5 and span is 1, so a target halfway in is hit after 1 second.
    CreateWeaponDamage(_damages, attacker.Uid()->Value, target.Uid, weapon.Uid()->Value,
                       hit.duration, start + span * target.AttackAreaPercentageFromBeginning);
  }
}

void JackhammerWeaponStrategy::EndAttackCycle(GameEntity& attacker, WeaponEntity& weapon) {
  const config::CurrencyAmount& consumed = weapon.Info()->Value->consumedCurrency;
  // The price is for the cycle, however many targets it hit.
  if (!consumed.IsEmpty()) _currencyService.Sub(attacker, consumed);
}

void KillByTimeNearestWeaponStrategy::FindTargets(GameEntity& attacker, WeaponEntity& weapon,
                                                  std::vector<TargetInfo>& targetInfos) {
  ATargetGroupWeaponStrategy::FindTargets(attacker, weapon, targetInfos);
  if (targetInfos.empty()) return;
  // A copy, because assign below overwrites the list it comes from. Among equally near targets the
  // last one wins.
  TargetInfo nearest = targetInfos.front();
  for (const TargetInfo& target : targetInfos) {
    if (target.AttackAreaPercentageFromBeginning <= nearest.AttackAreaPercentageFromBeginning) {
      nearest = target;
    }
  }
  targetInfos.assign(1, nearest);
}

bool KillByTimeNearestWeaponStrategy::ValidateTarget(GameEntity* target, const GameEntity& attacker,
                                                     const WeaponEntity& weapon) {
  if (!target || target->IsDead()) return false;
  // Aims append to the list they are given, so a leftover entry would make a lost target look
  // valid.
  _validated.clear();
  _aimService.Get(weapon.Info()->Value->aimId).Filter(attacker, {&target, 1}, _validated);
  return !_validated.empty();
}

void KillByTimeNearestWeaponStrategy::ExecuteAttackCycle(GameEntity& attacker,
                                                         WeaponEntity& weapon) {
  const std::vector<TargetInfo>& targets = *weapon.TargetInfos()->Value;
  GameEntity* target = targets.empty() ? nullptr : targets.front().GetEntity();
  if (!ValidateTarget(target, attacker, weapon)) {
    // The target died, vanished or left the aim, so the rest of the cycle is dropped.
    weapon.ReplaceAttackCountdown(0);
    return;
  }
  const core::Uid uid = target->Uid()->Value;
  const ecs::AttributeEntity* attributes = core::TryGetNotDestroyedEntity(_attributes, uid);
  if (!attributes) return;
  const float health = GetBase(*attributes, EAttributeType::HealthMax);
  const float seconds = weapon.HitDuration()->Seconds;
  // Each call takes the share of maximum health that matches the frame time: 100 health over 2
  // seconds at 0.02 seconds a frame loses 1 per call. Using the maximum keeps the rate steady as
  // health falls. A duration of zero takes everything at once and avoids the division.
  const float part = seconds > 0 ? _timeProvider.DeltaTime() / seconds : 1;
  CreatePureDamage(_damages, attacker.Uid()->Value, uid, health * part, 0);
}

BOUND_AS(MeleeWeaponStrategy, IWeaponStrategy)
BOUND_AS(JackhammerWeaponStrategy, IWeaponStrategy)
BOUND_AS(KillByTimeNearestWeaponStrategy, IWeaponStrategy)

}  // namespace combat
