// Junk that stands in the way until it is beaten to pieces. Its place in the level's list is what
// it is saved by.
#pragma once

#include <vector>

#include "engine/scene_object.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IAttributesBase;
class IGarbageBase;
class IWeaponsBase;
}  // namespace config
namespace ecs {
class ActionContext;
class AttributeContext;
}  // namespace ecs
namespace services {
class IAdsService;
}

namespace world {

class ILocationViewHolder;
class INavigationService;

// Brings together the level's pieces and what was saved of them. Broken ones stay gone.
class OutsideGarbageInitializeSystem final : public ecs::IInitializeSystem {
 public:
  OutsideGarbageInitializeSystem(ecs::GameContext& game, ecs::ActionContext& actions,
                                 ILocationViewHolder& locationViewHolder,
                                 const config::IGarbageBase& garbageBase,
                                 const config::IAttributesBase& attributesBase,
                                 INavigationService& navigationService)
      : _game(game),
        _actions(actions),
        _locationViewHolder(locationViewHolder),
        _garbageBase(garbageBase),
        _attributesBase(attributesBase),
        _navigationService(navigationService) {}
  void Initialize() override;

 private:
  std::vector<const engine::SceneObject*> TidyPieces() const;
  void Configure(ecs::GameEntity& garbage, foundation::GlobalId attributeId);

  ecs::GameContext& _game;
  ecs::ActionContext& _actions;
  ILocationViewHolder& _locationViewHolder;
  const config::IGarbageBase& _garbageBase;
  const config::IAttributesBase& _attributesBase;
  INavigationService& _navigationService;
};

// What each piece holds, and still holds when it was half broken before. Comes after health.
class OutsideGarbageDropInitializeSystem final : public ecs::IInitializeSystem {
 public:
  OutsideGarbageDropInitializeSystem(ecs::GameContext& game, ecs::AttributeContext& attributes,
                                     const config::IGarbageBase& garbageBase)
      : _game(game), _attributes(attributes), _garbageBase(garbageBase) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  const config::IGarbageBase& _garbageBase;
};

// The way may lead through what the player has a tool for.
class OutsideGarbageWalkableInitializeSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  OutsideGarbageWalkableInitializeSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                                         const config::IWeaponsBase& weaponsBase,
                                         const config::IAttributesBase& attributesBase,
                                         INavigationService& navigationService)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::WeaponId().Added()}),
        _game(game),
        _weaponsBase(weaponsBase),
        _attributesBase(attributesBase),
        _navigationService(navigationService) {}

 private:
  bool Filter(ecs::WeaponEntity& weapon) override {
    return ReactiveSystem::Filter(weapon) && weapon.HasLevel();
  }
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;

  ecs::GameContext& _game;
  const config::IWeaponsBase& _weaponsBase;
  const config::IAttributesBase& _attributesBase;
  INavigationService& _navigationService;
};

class DeadOutsideGarbageSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  DeadOutsideGarbageSystem(ecs::GameContext& game, const config::IGarbageBase& garbageBase,
                           INavigationService& navigationService, services::IAdsService& adsService)
      : ReactiveSystem(game, {ecs::GameMatcher::Dead().Added()}),
        _garbageBase(garbageBase),
        _navigationService(navigationService),
        _adsService(adsService) {}

 private:
  // Also what is about to be destroyed has died.
  bool Filter(ecs::GameEntity& entity) override {
    return entity.IsOutsideGarbagePresent() && entity.IsDead();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  const config::IGarbageBase& _garbageBase;
  INavigationService& _navigationService;
  services::IAdsService& _adsService;
};

}  // namespace world
