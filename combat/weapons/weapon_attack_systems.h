// What a held weapon does. While there are targets it is Attacking: one AttackCycle follows
// another, each a hit of the present combo. The weapon's strategy says what a hit does.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/reactive_system.h"

namespace ecs {
class AttributeContext;
class InputContext;
}  // namespace ecs

namespace combat {

class IWeaponService;

// Writes the flag that two others read: FindTargetsAttackWeaponSystem, to hold back weapons that
// need a standing owner, and ExecuteAttackCycleWeaponSystem, to break off their hits.
class DetectOwnerStandingWeaponSystem final : public ecs::IUpdateSystem {
 public:
  DetectOwnerStandingWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::Equipped())), _game(game) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
  ecs::GameContext& _game;
};

// Between cycles only: a hit keeps the targets it began with.
class FindTargetsAttackWeaponSystem final : public ecs::IUpdateSystem {
 public:
  FindTargetsAttackWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                                IWeaponService& weaponService)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::Equipped())),
        _game(game),
        _weaponService(weaponService) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
  ecs::GameContext& _game;
  IWeaponService& _weaponService;
};

// The way into an attack: a weapon with targets gets Attacking if its strategy agrees. Weapons
// that have the mark are skipped, so TryBeginAttack is asked once for an attack and not once for
// every hit.
class AddAttackingTargetsWeaponSystem final : public ecs::IUpdateSystem {
 public:
  AddAttackingTargetsWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                                  IWeaponService& weaponService)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::Equipped())),
        _game(game),
        _weaponService(weaponService) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
  ecs::GameContext& _game;
  IWeaponService& _weaponService;
};

// The way out of an attack. It relies on Attacking weapons having TargetInfos, which
// AddAttackingTargetsWeaponSystem checks before it gives the mark.
class RemoveAttackingNoTargetsWeaponSystem final : public ecs::IUpdateSystem {
 public:
  explicit RemoveAttackingNoTargetsWeaponSystem(ecs::WeaponContext& weapons)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::Attacking())) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
};

// Decides hit by hit whether the attack goes on. It only sets or clears marks; the work that
// follows is done by the systems that react to them.
class TryBeginAttackCycleWeaponSystem final : public ecs::IUpdateSystem {
 public:
  TryBeginAttackCycleWeaponSystem(ecs::GameContext& game, ecs::AttributeContext& attributes,
                                  ecs::WeaponContext& weapons, IWeaponService& weaponService)
      : _game(game),
        _attributes(attributes),
        _group(weapons.GetGroup(ecs::WeaponMatcher::Attacking())),
        _weaponService(weaponService) {}
  void Update() override;

 private:
  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  // Weapons with Attacking, whether a hit is running or not; Update skips those with a running
  // one.
  ecs::Group<ecs::WeaponEntity>& _group;
  IWeaponService& _weaponService;
};

// Reacts to AttackCycle being added, so it prepares each hit once, however many frames that hit
// lasts. Duration and countdown are written here for the systems that run during the hit.
class BeginAttackCycleWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  BeginAttackCycleWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                               ecs::AttributeContext& attributes, IWeaponService& weaponService)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::AttackCycle().Added()}),
        _game(game),
        _attributes(attributes),
        _weaponService(weaponService) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  IWeaponService& _weaponService;
};

// Goes through weapons with a running hit and passes each to its strategy, unless the owner has
// moved and the weapon needs him to stand.
class ExecuteAttackCycleWeaponSystem final : public ecs::IUpdateSystem {
 public:
  ExecuteAttackCycleWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                                 IWeaponService& weaponService)
      : _group(weapons.GetGroup(ecs::WeaponMatcher::AttackCycle())),
        _game(game),
        _weaponService(weaponService) {}
  void Update() override;

 private:
  ecs::Group<ecs::WeaponEntity>& _group;
  ecs::GameContext& _game;
  IWeaponService& _weaponService;
};

// Ends hits by time. Strategies and other systems shorten a hit by replacing the countdown, which
// leaves this class as the one that takes the mark away.
class AttackCountdownWeaponSystem final
    : public core::ACountdownSystem<ecs::WeaponEntity, ecs::AttackCountdownComponent> {
 public:
  AttackCountdownWeaponSystem(ecs::WeaponContext& weapons, core::ITimeProvider& timeProvider)
      : ACountdownSystem(weapons, timeProvider, ecs::WeaponComponentsLookup::AttackCountdown) {}

 private:
  void OnCountdownElapsed(const ecs::AttackCountdownComponent&,
                          ecs::WeaponEntity& weapon) override {
    // Removing the mark wakes EndAttackCycleWeaponSystem and lets the next search for targets
    // happen.
    weapon.IsAttackCycle(false);
  }
};

// Closes a single hit, in contrast to EndAttackWeaponSystem, which closes the whole row of them.
class EndAttackCycleWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  EndAttackCycleWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                             IWeaponService& weaponService)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::AttackCycle().Removed()}),
        _game(game),
        _weaponService(weaponService) {}

 private:
  // If the attack was ended together with the hit, the combo isn't moved on. Otherwise the next
  // attack might start at the second hit instead of the first.
  bool Filter(ecs::WeaponEntity& weapon) override {
    return ReactiveSystem::Filter(weapon) && weapon.IsAttacking();
  }
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
  IWeaponService& _weaponService;
};

// Reacts to the loss of Attacking, whether targets ran out or the strategy refused a hit, so both
// ways share the same cleaning up.
class EndAttackWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  EndAttackWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                        IWeaponService& weaponService)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::Attacking().Removed()}),
        _game(game),
        _weaponService(weaponService) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
  IWeaponService& _weaponService;
};

// Who was told that a target needs a better tool tries again after a step, or with that
// tool (ReplaceByLevel).
class RemoveIgnoreWeaponSystem final : public ecs::IUpdateSystem {
 public:
  RemoveIgnoreWeaponSystem(ecs::GameContext& game, ecs::InputContext& input)
      : _group(game.GetGroup(ecs::GameMatcher::IgnoreWeapon())), _input(input) {}
  void Update() override;

 private:
  ecs::Group<ecs::GameEntity>& _group;
  ecs::InputContext& _input;
};

}  // namespace combat
