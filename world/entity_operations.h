// Small questions and changes of single entities.
#pragma once

#include <functional>

#include "config/character_type.h"
#include "engine/events.h"
#include "engine/math.h"
#include "engine/ref.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/contexts/game_lookup.h"
#include "runtime/ecs/entity_ref.h"

namespace engine {
class Transform;
}

namespace world {

// For things that move every frame: changes the components in place, so that only listeners on the
// entity itself hear of it, and at once.
void SetPositionAndRotation(ecs::GameEntity& entity, engine::Vector3 position,
                            engine::Quaternion rotation);
void SetNavMeshEnabled(const ecs::GameEntity& entity, bool enabled);
// The middle of what is to be hit.
engine::Vector3 GetAimPosition(const ecs::GameEntity& entity);
// Where currency for it flies. May be empty.
engine::Ref<engine::Transform> GetIncomePoint(const ecs::GameEntity& entity);
// A part of a construction, cleaned or built.
void SetConstructionPartComplete(ecs::GameEntity& entity);

bool IsCharacter(const ecs::GameEntity& entity, config::ECharacterType type);
bool IsInteractable(const ecs::GameEntity& entity);
// Stands at its trigger point.
bool IsEntityNearInteractable(const ecs::GameEntity& interactable, const ecs::GameEntity& entity);
bool IsActionPlace(const ecs::GameEntity& entity);
bool IsHouseBreakagePlace(const ecs::GameEntity& entity);
bool IsHouseBreakagePlaceDestroyed(const ecs::GameEntity& entity);
bool IsHouseGarbage(const ecs::GameEntity& entity);
bool IsHouseGarbageDestroyed(const ecs::GameEntity& entity);

// Tells at once, and with the removed component, unlike the entity's events.
template <class TComponent>
engine::Subscription SubscribeOnComponentRemoved(
    ecs::GameEntity& entity, std::function<void(ecs::GameEntity&, TComponent&)> onEvent) {
  const ecs::EntityComponentChanged listener(
      [onEvent = std::move(onEvent)](ecs::Entity& changed, int index, ecs::IComponent& component) {
        if (index != ecs::GameLookup<TComponent>::Index()) return;
        onEvent(static_cast<ecs::GameEntity&>(changed), static_cast<TComponent&>(component));
      });
  entity.OnComponentRemoved().AddListener(listener);
  return engine::Subscription::Of([entity = ecs::EntityRef(entity), listener] {
    if (auto* alive = entity.Get()) alive->OnComponentRemoved().RemoveListener(listener);
  });
}

}  // namespace world
