/*
 * Changes components by index for the generated entity code, doing nothing when the entity is
 * already in the wanted state or lacks the component.
 */
#include "runtime/contexts/entity_code.h"

namespace ecs {

void SetFlag(Entity& entity, int index, bool value, IComponent& shared) {
  if (entity.HasComponent(index) == value) return;
  if (!value) return entity.RemoveComponent(index);
  std::vector<IComponent*>& pool = entity.GetComponentPool(index);
  IComponent* component = &shared;
  // A pooled component is used up first; the shared one serves when the pool is empty.
  if (!pool.empty()) {
    component = pool.back();
    pool.pop_back();
  }
  entity.AddComponent(index, *component);
}

bool TryRemoveComponent(Entity& entity, int index) {
  if (!entity.HasComponent(index)) return false;
  entity.RemoveComponent(index);
  return true;
}

void TouchComponent(Entity& entity, int index) {
  if (IComponent* component = entity.FindComponent(index)) {
    // Replaces the component with itself, which announces the change.
    entity.ReplaceComponent(index, *component);
  }
}

}  // namespace ecs
