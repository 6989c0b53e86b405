// Let the holder of a weapon look at what he works on, and move and shine with every hit.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/ecs/reactive_system.h"

namespace combat {

// Works on every update instead of reacting, because the target's position may change while the
// attack goes on.
class FocusOnTargetWeaponSystem final : public ecs::IUpdateSystem {
 public:
  FocusOnTargetWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::Attacking())), _game(game) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
  ecs::GameContext& _game;
};

// The counterpart of FocusOnTargetWeaponSystem, which never ends a focus itself. PutAwayEffects
// does the same for a weapon that is put away in the middle of an attack.
class RemoveFocusFromTargetWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  RemoveFocusFromTargetWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::Attacking().Removed()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
};

// Runs when an AttackCycle is added. HitDuration must be on the weapon by then, since Execute
// reads it without asking.
class PlayAttackCycleVfxWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  PlayAttackCycleVfxWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::AttackCycle().Added()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
};

// Listens to both start and end, so that one place sets and clears the pose; the Attacking flag
// tells which it is.
class PlayAttackingAnimationWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  PlayAttackingAnimationWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::Attacking().AddedOrRemoved()}), _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
};

}  // namespace combat
