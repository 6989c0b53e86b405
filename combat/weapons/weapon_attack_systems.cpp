/*
 * Runs the attack of a weapon as a chain of small systems that speak to each other through the
 * weapon's components. Between hits the targets are searched, which sets or clears Attacking; an
 * attacking weapon then gets AttackCycle, and that starts the animation, the sound and the
 * countdown. During the cycle the strategy is executed in each update, and when AttackCycle goes
 * the combo moves on by one hit. When Attacking goes, the combo starts over.
 */
#include "combat/weapons/weapon_attack_systems.h"

#include "combat/attributes.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_strategy.h"
#include "config/weapon_visual_data.h"
#include "config/weapons_base.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "media/behaviours/animator_extensions.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/input_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

namespace {

// Gives null when the owner is missing or already destroyed, so each caller has to check.
GameEntity* OwnerOf(const WeaponEntity& weapon, ecs::GameContext& game) {
  return core::TryGetNotDestroyedEntity(game, weapon.Owner()->Uid);
}

IWeaponStrategy& StrategyOf(const WeaponEntity& weapon, IWeaponService& weaponService) {
  return weaponService.GetStrategy(weapon.Info()->Value->strategy);
}

void PlayHit(engine::Animator& animator, const config::HitSetting& hit, int hitIndex,
             float seconds) {
  // A clip that the animator lacks would freeze the pose.
  const bool hasClip = media::GetClipDuration(animator, hit.animClip) > 0 && seconds > 0;
  // Without a usable clip or duration the speed falls back to 1. It is set each time, as the value
  // of the previous hit would otherwise remain.
  animator.SetFloat(media::AnimatorParams::AttackSpeed,
                    hasClip ? media::GetClipRequiredSpeed(animator, hit.animClip, seconds) : 1);
  animator.SetInteger(media::AnimatorParams::ComboIndex, hitIndex);
  // Comes last, so that speed and combo index are in place when the trigger takes effect. A hit
  // may have no trigger.
  if (!hit.animTrigger.empty()) animator.SetTrigger(hit.animTrigger);
}

}  // namespace

void DetectOwnerStandingWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    const GameEntity* owner = OwnerOf(weapon, _game);
    if (!owner || !owner->HasVelocity()) continue;
    // The magnitude is squared, so the limit of 0.01 means a speed of 0.1. An owner without
    // velocity leaves the flag as it was.
    weapon.IsOwnerStanding(owner->Velocity()->Value.SqrMagnitude() < 0.01f);
  }
}

void FindTargetsAttackWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    if (weapon.IsAttackCycle() || !weapon.HasTargetInfos()) continue;
    std::vector<TargetInfo>& targets = *weapon.TargetInfos()->Value;
    // Emptied before the checks below. A weapon that may not strike now is thus left without
    // targets, and RemoveAttackingNoTargetsWeaponSystem can end its attack.
    targets.clear();
    if (weapon.HasEquipCountdown() || weapon.HasUnequipCountdown()) continue;
    if (VisualOf(weapon).isAttackStanding && !weapon.IsOwnerStanding()) continue;
    GameEntity* owner = OwnerOf(weapon, _game);
    if (!owner) continue;
    StrategyOf(weapon, _weaponService).FindTargets(*owner, weapon, targets);
    // Removes by moving the last target into the gap, which doesn't keep the order. With A, B, C
    // and B ignored, C moves to index 1 and the index stays there, because C hasn't been looked at
    // yet. Targets without an entity are kept.
    for (size_t i = 0; i < targets.size();) {
      const GameEntity* target = targets[i].GetEntity();
      if (!target || !target->IsIgnoreWeapon()) {
        ++i;
        continue;
      }
      targets[i] = targets.back();
      targets.pop_back();
    }
  }
}

void AddAttackingTargetsWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    if (weapon.IsAttacking() || !weapon.HasTargetInfos()) continue;
    // The list is left over from the search, so a weapon with nothing in reach goes no further.
    if (weapon.TargetInfos()->Value->empty() || !HasHits(weapon)) continue;
    GameEntity* owner = OwnerOf(weapon, _game);
    if (owner && StrategyOf(weapon, _weaponService).TryBeginAttack(*owner, weapon)) {
      weapon.IsAttacking(true);
    }
  }
}

void RemoveAttackingNoTargetsWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    // The check for a running cycle matters: strategies may use up the list during a hit, as the
    // waves do, and an empty list then doesn't mean that the attack is over.
    if (!weapon.IsAttackCycle() && weapon.TargetInfos()->Value->empty()) weapon.IsAttacking(false);
  }
}

void TryBeginAttackCycleWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    // What was just replaced by a better one strikes no more.
    if (weapon.IsAttackCycle() || weapon.IsDestroyed()) continue;
    GameEntity* owner = OwnerOf(weapon, _game);
    // Owner and attributes are two entities under the same Uid, and the strategy needs both.
    auto* attributes = core::TryGetNotDestroyedEntity(_attributes, weapon.Owner()->Uid);
    if (!owner || !attributes) continue;
    if (StrategyOf(weapon, _weaponService).TryBeginAttackCycle(*owner, *attributes, weapon)) {
      weapon.IsAttackCycle(true);
    } else {
      // A refusal ends the attack as a whole, so AddAttackingTargetsWeaponSystem has to start it
      // again before the next try.
      weapon.IsAttacking(false);
    }
  }
}

void BeginAttackCycleWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    GameEntity* owner = GetEntityWithUid(_game, weapon.Owner()->Uid);
    ecs::AttributeEntity* attributes = GetEntityWithUid(_attributes, weapon.Owner()->Uid);
    if (!owner || !attributes) continue;
    const int hitIndex = weapon.ComboHitIndex()->Value;
    // A combo is drawn only for its first hit. Later hits keep it, as ComboHitIndex counts within
    // that combo.
    if (hitIndex == 0) weapon.ReplaceComboIndex(VisualOf(weapon).GetRandomComboIndex());
    const config::HitSetting& hit = CurrentHit(weapon);
    const float attackSpeed = GetFinal(*attributes, EAttributeType::AttackSpeed);
    // A hit of 0.6 seconds at an attack speed of 1.5 lasts 0.4. A speed of zero or less leaves the
    // duration unchanged and avoids the division.
    const float seconds = attackSpeed > 0 ? hit.duration / attackSpeed : hit.duration;
    // Kept beside the countdown, since strategies get the elapsed time from the difference of the
    // two.
    weapon.ReplaceHitDuration(seconds);
    if (owner->HasAnimator()) PlayHit(*owner->Animator()->Value, hit, hitIndex, seconds);
    // Set before the strategy begins its cycle, so that the strategy already finds the time of
    // this hit.
    weapon.ReplaceAttackCountdown(seconds);
    StrategyOf(weapon, _weaponService).BeginAttackCycle(*owner, *attributes, weapon);
    media::KelmAudio::Play(media::AudioLayers::SFX, hit.sound.Get());
  }
}

void ExecuteAttackCycleWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    GameEntity* owner = OwnerOf(weapon, _game);
    if (!owner) continue;
    if (weapon.IsOwnerStanding() || !VisualOf(weapon).isAttackStanding) {
      StrategyOf(weapon, _weaponService).ExecuteAttackCycle(*owner, weapon);
    } else {
      // The owner of a weapon that strikes only while standing has moved. The hit is cut short
      // through its countdown, so it ends on the same path as a full one.
      weapon.ReplaceAttackCountdown(0);
    }
  }
}

void EndAttackCycleWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    GameEntity* owner = OwnerOf(weapon, _game);
    if (!owner) continue;
    StrategyOf(weapon, _weaponService).EndAttackCycle(*owner, weapon);
    // The combo drawn at the first hit is still in ComboIndex and says how many hits there are.
    const auto combo = static_cast<size_t>(weapon.ComboIndex()->Value);
    const int hitCount = VisualOf(weapon).comboAttacks[combo].hits.Length();
    // With 3 hits the index runs 0, 1, 2 and back to 0, where a new combo is drawn. The combo must
    // have at least one hit, or the remainder can't be taken.
    weapon.ReplaceComboHitIndex((weapon.ComboHitIndex()->Value + 1) % hitCount);
  }
}

void EndAttackWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    // Done before the owner is looked up, so that the combo starts over even if the owner is gone.
    weapon.ComboHitIndex()->Value = 0;
    GameEntity* owner = OwnerOf(weapon, _game);
    if (owner) StrategyOf(weapon, _weaponService).EndAttack(*owner, weapon);
  }
}

void RemoveIgnoreWeaponSystem::Update() {
  const ecs::InputEntity* input = _input.SingletonEntity();
  // As with standing, 0.01 is a squared limit and means 0.1. Without input, or with the stick
  // nearly at rest, the marks stay.
  if (!input || input->MoveVelocity()->Value.SqrMagnitude() < 0.01f) return;
  for (GameEntity& entity : _group.GetEntities()) entity.IsIgnoreWeapon(false);
}

BOUND_AS(DetectOwnerStandingWeaponSystem, ecs::ISystem)
BOUND_AS(FindTargetsAttackWeaponSystem, ecs::ISystem)
BOUND_AS(AddAttackingTargetsWeaponSystem, ecs::ISystem)
BOUND_AS(RemoveAttackingNoTargetsWeaponSystem, ecs::ISystem)
BOUND_AS(TryBeginAttackCycleWeaponSystem, ecs::ISystem)
BOUND_AS(BeginAttackCycleWeaponSystem, ecs::ISystem)
BOUND_AS(ExecuteAttackCycleWeaponSystem, ecs::ISystem)
BOUND_AS(AttackCountdownWeaponSystem, ecs::ISystem)
BOUND_AS(EndAttackCycleWeaponSystem, ecs::ISystem)
BOUND_AS(EndAttackWeaponSystem, ecs::ISystem)
BOUND_AS(RemoveIgnoreWeaponSystem, ecs::ISystem)

}  // namespace combat
