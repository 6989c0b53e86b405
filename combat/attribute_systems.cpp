/*
 * Links game entities and their attribute entities in both directions. An attribute id on a game
 * entity leads to the creation of attributes, in one pass at the start and reactively afterwards.
 * Changes of health, maximum health and move speed then travel back by the shared uid, to the dead
 * flag, the health view or the navigation agent. Where the game entity is gone or destroyed, the
 * change is dropped.
 */
#include "combat/attribute_systems.h"

#include "combat/attribute_service.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/view_behaviors.h"

namespace combat {
namespace {

using ecs::AttributeEntity;
using ecs::AttributeMatcher;
using ecs::GameEntity;
using ecs::GameMatcher;

// Shared by the start-up and the reactive system, which pass their names so that the log tells
// which one failed. An id without a record is logged, and the remaining entities still get their
// turn.
void InitializeAll(const ecs::Entities<GameEntity>& entities, IAttributeService& attributeService,
                   std::string_view system) {
  for (GameEntity& entity : entities) {
    if (attributeService.Initialize(entity)) continue;
    engine::LogError(engine::Format("[{0}] Cannot initialize attribute id: {1}", system,
                                    entity.AttributeId()->Value));
  }
}

}  // namespace

void InitializeAttributeSystem::Initialize() {
  InitializeAll(_game.GetGroup(GameMatcher::AttributeId()).GetEntities(), _attributeService,
                "InitializeAttributeSystem");
}

ConfigureAttributeSystem::ConfigureAttributeSystem(ecs::GameContext& game,
                                                   IAttributeService& attributeService)
    : ReactiveSystem(game, {GameMatcher::AttributeId().Added()}),
      _attributeService(attributeService) {}

bool ConfigureAttributeSystem::Filter(GameEntity& entity) {
  // The id may have been taken off, or the entity destroyed, since the change was collected.
  // Execute needs the id both for the lookup and for the error text.
  return entity.HasAttributeId() && !entity.IsDestroyed();
}

void ConfigureAttributeSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  // An entity that the start-up pass has handled may turn up here again. Initialize then returns
  // the present attributes and changes nothing.
  InitializeAll(entities, _attributeService, "ConfigureAttributeSystem");
}

HealthChangeAttributeSystem::HealthChangeAttributeSystem(ecs::GameContext& game,
                                                         ecs::AttributeContext& attributes)
    : ReactiveSystem(attributes, {AttributeMatcher::Health().Added()}), _game(game) {}

bool HealthChangeAttributeSystem::Filter(AttributeEntity& entity) {
  // Execute reads the health value, so it has to be there still.
  return entity.HasHealth() && !entity.IsDestroyed();
}

void HealthChangeAttributeSystem::Execute(const ecs::Entities<AttributeEntity>& entities) {
  for (const AttributeEntity& attributes : entities) {
    GameEntity* entity = core::TryGetNotDestroyedEntity(_game, attributes.Uid()->Value);
    // The negated comparison also catches NaN, which "<= 0" would let live. The flag is set here
    // and not cleared, so raising health later does not revive the entity.
    if (entity && !(attributes.Health()->Value > 0)) entity->IsDead(true);
  }
}

MoveSpeedChangedAttributeSystem::MoveSpeedChangedAttributeSystem(ecs::GameContext& game,
                                                                 ecs::AttributeContext& attributes)
    : ReactiveSystem(attributes, {AttributeMatcher::MoveSpeed().Added()}), _game(game) {}

bool MoveSpeedChangedAttributeSystem::Filter(AttributeEntity& entity) {
  return entity.HasMoveSpeed() && !entity.IsDestroyed();
}

void MoveSpeedChangedAttributeSystem::Execute(const ecs::Entities<AttributeEntity>& entities) {
  for (const AttributeEntity& attributes : entities) {
    const GameEntity* entity = core::TryGetNotDestroyedEntity(_game, attributes.Uid()->Value);
    // Things that have a move speed but do not walk by navigation are passed over.
    if (!entity || !entity->HasNavMeshAgent()) continue;
    // The component can be present while its agent is not, hence the second check.
    if (engine::NavMeshAgent* agent = entity->NavMeshAgent()->Value.Get()) {
      // The final value includes buffs: a base of 5 with a Mul of 0.8 and no Add sets the agent to
      // 4.
      agent->Speed(attributes.MoveSpeed()->Final());
    }
  }
}

// Watches both components, since a new maximum alters what is shown even when health itself stays
// the same.
HealthViewBehaviorAttributeSystem::HealthViewBehaviorAttributeSystem(
    ecs::GameContext& game, ecs::AttributeContext& attributes)
    : ReactiveSystem(attributes,
                     {AttributeMatcher::Health().Added(), AttributeMatcher::HealthMax().Added()}),
      _game(game) {}

bool HealthViewBehaviorAttributeSystem::Filter(AttributeEntity& entity) {
  // Execute reads both values. While attributes are being built the maximum is added first, when
  // there is no health yet.
  return entity.HasHealth() && entity.HasHealthMax();
}

void HealthViewBehaviorAttributeSystem::Execute(const ecs::Entities<AttributeEntity>& entities) {
  for (const AttributeEntity& attributes : entities) {
    const GameEntity* entity = core::TryGetNotDestroyedEntity(_game, attributes.Uid()->Value);
    // The view is optional: entities without a presenter, or with one that shows no health, are
    // left alone.
    auto* view = entity ? core::GetLinkableBehavior<world::IHealthViewBehavior>(*entity) : nullptr;
    if (view) view->OnHealth(attributes.Health()->Value, attributes.HealthMax()->Final());
  }
}

BOUND_AS(InitializeAttributeSystem, ecs::ISystem)
BOUND_AS(ConfigureAttributeSystem, ecs::ISystem)
BOUND_AS(HealthChangeAttributeSystem, ecs::ISystem)
BOUND_AS(MoveSpeedChangedAttributeSystem, ecs::ISystem)
BOUND_AS(HealthViewBehaviorAttributeSystem, ecs::ISystem)
BOUND_AS(DestroyAttributeSystem, ecs::ISystem)

}  // namespace combat
