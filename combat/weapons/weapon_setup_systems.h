// From a character's configuration to weapons that work, and their end.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/add_uid_entity_system.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class ICharactersBase;
class IWeaponsBase;
}  // namespace config

namespace combat {

class IWeaponService;

// Starts when saved state is loaded: loaded weapons keep their uids.
class WeaponUidEntitySystem final : public core::AAddUidEntitySystem<ecs::WeaponEntity> {
 public:
  explicit WeaponUidEntitySystem(ecs::WeaponContext& weapons) : AAddUidEntitySystem(weapons) {}
};

// Runs when a character gets its CharacterType. It creates only what he does not own yet, so
// weapons that are already there are neither doubled nor reset.
class AddWeaponForCharacterSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  AddWeaponForCharacterSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                              const config::ICharactersBase& charactersBase,
                              IWeaponService& weaponService)
      : ReactiveSystem(game, {ecs::GameMatcher::CharacterType().Added()}),
        _weapons(weapons),
        _charactersBase(charactersBase),
        _weaponService(weaponService) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& characters) override;

  ecs::WeaponContext& _weapons;
  const config::ICharactersBase& _charactersBase;
  // Only asked whether the character has a weapon; new ones are created directly in _weapons.
  IWeaponService& _weaponService;
};

// Completes a weapon from its id and level: configured data, an empty target list and combo
// indices at 0. Whoever reads these relies on this system having run first.
class InitializeWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  InitializeWeaponSystem(ecs::WeaponContext& weapons, const config::IWeaponsBase& weaponsBase)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::WeaponId().Added()}),
        _weaponsBase(weaponsBase) {}

 private:
  // Execute reads the level without asking, so weapons without one are kept out. The trigger
  // watches the id alone: a level added later doesn't start the system by itself.
  bool Filter(ecs::WeaponEntity& weapon) override {
    return ReactiveSystem::Filter(weapon) && weapon.HasLevel();
  }
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  const config::IWeaponsBase& _weaponsBase;
};

class DestroyWeaponSystem final
    : public core::ADestroyMultipleWithGameEntitySystem<ecs::WeaponEntity> {
 public:
  DestroyWeaponSystem(ecs::GameContext& game, ecs::WeaponContext& weapons)
      : ADestroyMultipleWithGameEntitySystem(game), _weapons(weapons) {}

 private:
  // Every weapon of that owner, held or stowed, since one character can have several.
  ecs::Entities<ecs::WeaponEntity> GetDestroyableEntity(core::Uid uid) override {
    return GetEntitiesWithOwner(_weapons, uid);
  }

  // Kept here because the base is given only the game context.
  ecs::WeaponContext& _weapons;
};

}  // namespace combat
