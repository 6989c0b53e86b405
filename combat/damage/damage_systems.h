// Let hits act on health, and tell about them.
#pragma once

#include "runtime/contexts/damage_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IWeaponsBase;
}
namespace ecs {
class AttributeContext;
class WeaponContext;
}  // namespace ecs

namespace combat {

class IIgnoreDamageView;

// Runs the delays of damage. The apply systems refuse damage that still has a Countdown component,
// so a delayed hit acts only after that component is gone.
class DamageCountdownSystem final
    : public core::ACountdownSystem<ecs::DamageEntity, ecs::CountdownComponent> {
 public:
  DamageCountdownSystem(ecs::DamageContext& damages, core::ITimeProvider& timeProvider)
      : ACountdownSystem(damages, timeProvider, ecs::DamageComponentsLookup::Countdown) {}
};

// Takes a fixed amount of health. It needs no weapon data, since neither level nor duration plays
// a part.
class ApplyPureDamageSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  ApplyPureDamageSystem(ecs::DamageContext& damages, ecs::AttributeContext& attributes);

 private:
  // Tests for the pure amount, which CreateWeaponDamage does not add, so hits made by the two
  // create functions go to one apply system each.
  bool Filter(ecs::DamageEntity& damage) override;
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;

  ecs::AttributeContext& _attributes;
};

// Works out the damage from weapon level, hit duration and attacker, and decides whether the
// target is too strong for the weapon. Damage leaves it either applied or destroyed, so it is not
// left pending.
class ApplyWeaponDamageSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  ApplyWeaponDamageSystem(ecs::DamageContext& damages, ecs::AttributeContext& attributes,
                          ecs::WeaponContext& weapons, ecs::GameContext& game,
                          const config::IWeaponsBase& weaponsBase);

 private:
  bool Filter(ecs::DamageEntity& damage) override;
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;
  // False when anybody who takes part is gone.
  bool Apply(ecs::DamageEntity& damage);

  ecs::AttributeContext& _attributes;
  ecs::WeaponContext& _weapons;
  // Holds the entity that gets the ignore flag; its health sits in _attributes under the same Uid.
  ecs::GameContext& _game;
  const config::IWeaponsBase& _weaponsBase;
};

// What drains a target tells nothing: that would be a number in every frame.
class DamageViewBehaviorDamageSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  DamageViewBehaviorDamageSystem(ecs::DamageContext& damages, ecs::GameContext& game)
      : ReactiveSystem(damages, {ecs::DamageMatcher::Applied().Added()}), _game(game) {}

 private:
  // ApplyWeaponDamageSystem sets FinalDamage only when it takes health, so pure and ignored damage
  // fail here although both are marked applied. Execute relies on this test when it reads the
  // value.
  bool Filter(ecs::DamageEntity& damage) override {
    return ReactiveSystem::Filter(damage) && damage.HasFinalDamage();
  }
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;

  ecs::GameContext& _game;
};

// Answers hits from weapons below the target's level. Execute reads the Weapon component untested,
// which holds because ApplyWeaponDamageSystem raises the Ignored flag and handles only damage that
// has one.
class TargetIgnoreDamageSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  TargetIgnoreDamageSystem(ecs::DamageContext& damages, ecs::AttributeContext& attributes,
                           ecs::WeaponContext& weapons, ecs::GameContext& game,
                           const config::IWeaponsBase& weaponsBase,
                           IIgnoreDamageView* ignoreDamageView)
      : ReactiveSystem(damages, {ecs::DamageMatcher::Ignored().Added()}),
        _attributes(attributes),
        _weapons(weapons),
        _game(game),
        _weaponsBase(weaponsBase),
        _ignoreDamageView(ignoreDamageView) {}

 private:
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;

  ecs::AttributeContext& _attributes;
  ecs::WeaponContext& _weapons;
  ecs::GameContext& _game;
  const config::IWeaponsBase& _weaponsBase;
  // May be null, in which case just the target's behavior is told.
  IIgnoreDamageView* _ignoreDamageView;
};

// Ends damage that has been applied, ignored hits included. Damage whose participants are gone
// does not pass through here, as the apply systems destroy it themselves.
class DestroyAppliedDamageSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  explicit DestroyAppliedDamageSystem(ecs::DamageContext& damages)
      : ReactiveSystem(damages, {ecs::DamageMatcher::Applied().Added()}) {}

 private:
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;
};

// Nobody hits after his end.
class DestroyDamageWithGameEntitySystem final
    : public core::ADestroyMultipleWithGameEntitySystem<ecs::DamageEntity> {
 public:
  DestroyDamageWithGameEntitySystem(ecs::GameContext& game, ecs::DamageContext& damages)
      : ADestroyMultipleWithGameEntitySystem(game), _damages(damages) {}

 private:
  // Collects by owner only. Damage whose target has ended stays until it is due, and then the
  // failed lookup destroys it.
  ecs::Entities<ecs::DamageEntity> GetDestroyableEntity(core::Uid uid) override {
    return GetEntitiesWithOwner(_damages, uid);
  }

  ecs::DamageContext& _damages;
};

}  // namespace combat
