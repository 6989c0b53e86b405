/*
 * Adds a callback to an entity's destroy event and returns the subscription that takes it off
 * again.
 */
#include "runtime/core/entity_destruction.h"

#include "runtime/ecs/entity_ref.h"

namespace core {

engine::Subscription OnDestroyEntityAsObservable(ecs::Entity& entity,
                                                 std::function<void(ecs::Entity&)> callback) {
  const ecs::EntityEvent listener(std::move(callback));
  entity.OnDestroyEntity().AddListener(listener);
  // Holds an EntityRef instead of a plain reference, so ending the subscription after the entity
  // is gone does nothing.
  return engine::Subscription::Of([entity = ecs::EntityRef(entity), listener] {
    if (ecs::Entity* alive = entity.Get()) alive->OnDestroyEntity().RemoveListener(listener);
  });
}

}  // namespace core
