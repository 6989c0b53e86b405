// Make attributes for the things that have some, and carry changes of them to where they count.
#pragma once

#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/destroy_with_game_entity_system.h"
#include "runtime/ecs/reactive_system.h"

namespace combat {

class IAttributeService;

// What was there at the start.
class InitializeAttributeSystem final : public ecs::IInitializeSystem {
 public:
  InitializeAttributeSystem(ecs::GameContext& game, IAttributeService& attributeService)
      : _game(game), _attributeService(attributeService) {}
  // Takes the group as it stands at the call. Entities that get their id afterwards are left to
  // ConfigureAttributeSystem.
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  IAttributeService& _attributeService;
};

// What came later.
class ConfigureAttributeSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  // Reacts to an AttributeId being added in the game context, so the id has to be set for an
  // entity to get its attributes.
  ConfigureAttributeSystem(ecs::GameContext& game, IAttributeService& attributeService);

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  IAttributeService& _attributeService;
};

// Without health a thing is dead, for good.
class HealthChangeAttributeSystem final : public ecs::ReactiveSystem<ecs::AttributeEntity> {
 public:
  // Collects changes in the attribute context but writes to the game context, so it needs both.
  HealthChangeAttributeSystem(ecs::GameContext& game, ecs::AttributeContext& attributes);

 private:
  bool Filter(ecs::AttributeEntity& entity) override;
  void Execute(const ecs::Entities<ecs::AttributeEntity>& entities) override;

  ecs::GameContext& _game;
};

// Passes the final move speed on to the navigation agent. It reacts to the speed alone: an agent
// that appears after the last change gets nothing from this system until the speed changes again.
class MoveSpeedChangedAttributeSystem final : public ecs::ReactiveSystem<ecs::AttributeEntity> {
 public:
  MoveSpeedChangedAttributeSystem(ecs::GameContext& game, ecs::AttributeContext& attributes);

 private:
  bool Filter(ecs::AttributeEntity& entity) override;
  void Execute(const ecs::Entities<ecs::AttributeEntity>& entities) override;

  ecs::GameContext& _game;
};

// Presenters with a world::IHealthViewBehavior show health.
class HealthViewBehaviorAttributeSystem final : public ecs::ReactiveSystem<ecs::AttributeEntity> {
 public:
  // Runs on changes of health or its maximum. A view that is linked later is not told the present
  // values by this system until one of them changes.
  HealthViewBehaviorAttributeSystem(ecs::GameContext& game, ecs::AttributeContext& attributes);

 private:
  bool Filter(ecs::AttributeEntity& entity) override;
  void Execute(const ecs::Entities<ecs::AttributeEntity>& entities) override;

  ecs::GameContext& _game;
};

// Ties the life of an attribute entity to that of its game entity. The shared base deals with the
// game side, and this class only says which attribute entity belongs to a uid.
class DestroyAttributeSystem final
    : public core::ADestroyWithGameEntitySystem<ecs::AttributeEntity> {
 public:
  DestroyAttributeSystem(ecs::GameContext& game, ecs::AttributeContext& attributes)
      : ADestroyWithGameEntitySystem(game), _attributes(attributes) {}

 private:
  // Works because AttributeService gives the attribute entity the uid of its game entity. Things
  // that never had attributes yield null.
  ecs::AttributeEntity* GetDestroyableEntity(core::Uid uid) override {
    return GetEntityWithUid(_attributes, uid);
  }

  ecs::AttributeContext& _attributes;
};

}  // namespace combat
