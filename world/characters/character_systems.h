// The player, workers and tenants: how they are set up, turn and walk.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/core/time_provider.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class ICharactersBase;
class IGameSettingsBase;
class IPrefabBase;
}  // namespace config
namespace di {
class Container;
}
namespace economy {
class ICurrencyService;
}
namespace ecs {
class AttributeContext;
}

namespace world {

// Copies what the config says of a character's type to its entity: the attribute id, then a limit
// for each currency listed for its wallet. It runs when CharacterType is added, and the wallet is
// created if there is none yet.
class ConfigureCharacterSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ConfigureCharacterSystem(ecs::GameContext& game, const config::ICharactersBase& charactersBase,
                           economy::ICurrencyService& currencyService)
      : ReactiveSystem(game, {ecs::GameMatcher::CharacterType().Added()}),
        _charactersBase(charactersBase),
        _currencyService(currencyService) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  const config::ICharactersBase& _charactersBase;
  economy::ICurrencyService& _currencyService;
};

// Gives them scene objects. The player has one in the level.
class InstantiateCharacterSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Shares its trigger with ConfigureCharacterSystem, but neither reads what the other writes, so
  // their order doesn't matter to them.
  InstantiateCharacterSystem(ecs::GameContext& game, di::Container& container,
                             const config::IPrefabBase& prefabBase)
      : ReactiveSystem(game, {ecs::GameMatcher::CharacterType().Added()}),
        _game(game),
        _container(container),
        _prefabBase(prefabBase) {}

 private:
  bool Filter(ecs::GameEntity& entity) override {
    // Without this the player would get a second scene object beside the one in the level.
    return ReactiveSystem::Filter(entity) && !entity.IsPlayer();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  // Needed to tie the new scene object to the entity that asked for it.
  ecs::GameContext& _game;
  di::Container& _container;
  const config::IPrefabBase& _prefabBase;
};

// Whoever is slowed turns more slowly too.
class LookDirectionNavMeshAgentSystem final : public ecs::IUpdateSystem {
 public:
  // The group asks for LookDirection alone. Update therefore checks for a transform itself, since
  // an entity may be given a direction before it has a scene object.
  LookDirectionNavMeshAgentSystem(const config::IGameSettingsBase& gameSettingsBase,
                                  ecs::GameContext& game, ecs::AttributeContext& attributes,
                                  core::ITimeProvider& timeProvider)
      : _gameSettingsBase(gameSettingsBase),
        _group(game.GetGroup(ecs::GameMatcher::LookDirection())),
        _attributes(attributes),
        _timeProvider(timeProvider) {}
  void Update() override;

 private:
  // Read anew in each Update, so the rotation speed isn't kept from the start.
  const config::IGameSettingsBase& _gameSettingsBase;
  ecs::Group<ecs::GameEntity>& _group;
  // Attributes live in a context of their own. They are found by the character's Uid, and one that
  // is missing or being destroyed makes Update skip the character.
  ecs::AttributeContext& _attributes;
  core::ITimeProvider& _timeProvider;
};

// Animates by the speed that is usual for the character ...
class AnimationSpeedLateUpdateSystem final : public ecs::ILateUpdateSystem {
 public:
  // Takes in the player too, as long as the entity has a CharacterPresent, an animator and an
  // agent. Besides the parameter it sets the weight of the walking layer.
  AnimationSpeedLateUpdateSystem(ecs::GameContext& game, ecs::AttributeContext& attributes)
      : _group(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::CharacterPresent(),
                                                     ecs::GameMatcher::Animator(),
                                                     ecs::GameMatcher::NavMeshAgent()))),
        _attributes(attributes) {}
  // LateUpdate comes after the frame's Update, so the animation follows movement that was decided
  // in the same frame.
  void LateUpdate() override;

 private:
  ecs::Group<ecs::GameEntity>& _group;
  ecs::AttributeContext& _attributes;
};

// ... and those who walk by themselves by the speed that they have now.
class RefreshMoveAnimationSystem final : public ecs::ILateUpdateSystem {
 public:
  // The player is left out here. No attributes are needed: velocity and top speed both come from
  // the agent, so this works for characters that have no attribute entity.
  explicit RefreshMoveAnimationSystem(ecs::GameContext& game)
      : _group(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::CharacterType(),
                                                     ecs::GameMatcher::Animator(),
                                                     ecs::GameMatcher::NavMeshAgent())
                                 .NoneOf(ecs::GameMatcher::Player()))) {}
  void LateUpdate() override;

 private:
  ecs::Group<ecs::GameEntity>& _group;
};

}  // namespace world
