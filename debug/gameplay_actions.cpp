// Short cuts through the game.
#include "combat/buffs/buff_service.h"
#include "combat/weapons/weapon_operations.h"
#include "config/blueprint_base.h"
#include "config/weapons_base.h"
#include "debug/action_handler.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/di/binding.h"
#include "shell/startup/project_configs.h"

namespace debug {

// Writes a health of 0 to the garbage outside and removes no entity itself.
class DestroyAllGarbageActionHandler final : public ADebugActionHandler {
 public:
  DestroyAllGarbageActionHandler(ecs::GameContext& game, ecs::AttributeContext& attributes)
      : _game(game), _attributes(attributes) {}
  EActionGroup Group() const override { return EActionGroup::Gameplay; }

 protected:
  std::string GetName() const override { return "Destroy All Garbage"; }
  void Handle() override {
    using ecs::GameMatcher;
    for (ecs::GameEntity& garbage :
         _game.GetGroup(GameMatcher::OutsideGarbagePresent()).GetEntities()) {
      // Garbage that is complete or already dead keeps the health it has.
      if (garbage.IsComplete() || garbage.IsDead()) continue;
      // Health belongs to a separate entity in the attribute context, found by the uid that both
      // share. Garbage without such an entity is passed over.
      if (auto* attributes = GetEntityWithUid(_attributes, garbage.Uid()->Value)) {
        attributes->ReplaceHealth(0);
      }
    }
  }

 private:
  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
};

class AddAllBlueprintsActionHandler final : public ADebugActionHandler {
 public:
  AddAllBlueprintsActionHandler(ecs::BlueprintContext& blueprints,
                                const config::IBlueprintBase& blueprintBase)
      : _blueprints(blueprints), _blueprintBase(blueprintBase) {}
  EActionGroup Group() const override { return EActionGroup::Blueprint; }

 protected:
  std::string GetName() const override { return "Blueprint Add All"; }
  // Walks the whole blueprint base, so what the player already holds plays no part. The context
  // must have its id set by then, for it is used without a test; an empty base adds nothing.
  void Handle() override {
    for (const auto& [id, blueprint] : _blueprintBase.Blueprints()) {
      _blueprints.GlobalIdSet()->Value->Add(id);
    }
  }

 private:
  ecs::BlueprintContext& _blueprints;
  const config::IBlueprintBase& _blueprintBase;
};

// Puts a new weapon in place of each one the player holds, rather than raising the level of the
// old one. Two weapons with the same id give two new ones.
class MaxWeaponLevelActionHandler final : public ADebugActionHandler {
 public:
  MaxWeaponLevelActionHandler(ecs::GameContext& game, ecs::WeaponContext& weapons,
                              const config::IWeaponsBase& weaponsBase,
                              combat::IBuffService* buffService)
      : _game(game), _weapons(weapons), _weaponsBase(weaponsBase), _buffService(buffService) {}
  EActionGroup Group() const override { return EActionGroup::Weapon; }

 protected:
  std::string GetName() const override { return "All Weapon Max Level"; }
  void Handle() override {
    const ecs::GameEntity* player = _game.PlayerEntity();
    if (!player) return;
    const core::Uid owner = player->Uid()->Value;
    // The ids are gathered first and the weapons made in a second loop. Creating them in the first
    // would add to the owner's weapons while these are walked, and a new weapon could be replaced
    // in its turn.
    std::vector<foundation::GlobalId> ids;
    for (ecs::WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, owner)) {
      // The loop below only marks a weapon as destroyed. One that is marked but still in the
      // context must not be counted again, or a second run would make too many.
      if (weapon.IsDestroyed()) continue;
      ids.push_back(weapon.WeaponId()->Value);
      combat::PutAwayEffects(weapon, _game, _buffService);
      weapon.IsDestroyed(true);
    }
    for (const foundation::GlobalId id : ids) {
      // The highest level is the number of entries the weapon has in the configuration: an array
      // of 5 entries gives 5.
      const auto levels = static_cast<int>(_weaponsBase.GetWeapon(id).array.size());
      combat::CreateWeapon(_weapons, id, levels, owner);
    }
  }

 private:
  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  const config::IWeaponsBase& _weaponsBase;
  combat::IBuffService* _buffService;
};

// Switches one buff of the player on and off. The flag is read from the player in Initialize and
// flipped by Handle from then on, and the name tells what the next press will do.
class GodDamageActionHandler final : public ADebugActionHandler {
 public:
  GodDamageActionHandler(ecs::GameContext& game, combat::IBuffService& buffService,
                         const shell::IDebugSettingsBase& settings,
                         core::IGameCommandBuffer& gameCommandBuffer)
      : _game(game),
        _buffService(buffService),
        _buffId(settings.GodDamageBuffId()),
        _gameCommandBuffer(gameCommandBuffer) {}
  EActionGroup Group() const override { return EActionGroup::Weapon; }
  // This may come before the player does.
  void Initialize() override {
    const ecs::GameEntity* player = _game.PlayerEntity();
    // Without a player the flag is false, so the name offers to switch the buff on.
    _hasGodDamage = player && _buffService.Has(*player, _buffId);
    UpdateName();
  }

 protected:
  std::string GetName() const override {
    return _hasGodDamage ? "God Damage OFF" : "God Damage ON";
  }
  void Handle() override {
    const ecs::GameEntity* player = _game.PlayerEntity();
    // Leaves before the flag is flipped, so that a press without a player changes nothing.
    if (!player) return;
    if (_hasGodDamage) {
      // Removal is asked for through the command buffer, while the buff is created by a direct
      // call to the service. The flag flips at once in both cases.
      core::CreateRemoveBuff(_gameCommandBuffer, player->Uid()->Value, _buffId);
    } else {
      _buffService.Create(player->Uid()->Value, _buffId);
    }
    _hasGodDamage = !_hasGodDamage;
  }

 private:
  ecs::GameContext& _game;
  combat::IBuffService& _buffService;
  // Copied when the handler is built, so a later change of the settings does not reach it.
  const foundation::GlobalId _buffId;
  core::IGameCommandBuffer& _gameCommandBuffer;
  bool _hasGodDamage = false;
};

// These classes are declared in a source file, so code elsewhere meets them through this
// interface.
BOUND_AS(DestroyAllGarbageActionHandler, IActionHandler)
BOUND_AS(AddAllBlueprintsActionHandler, IActionHandler)
BOUND_AS(MaxWeaponLevelActionHandler, IActionHandler)
BOUND_AS(GodDamageActionHandler, IActionHandler)

}  // namespace debug
