// From an entity to the presenter that shows it.
#pragma once

#include "runtime/core/entity_present.h"

namespace core {

// Null when there is none, or none of this class.
template <class T>
T* GetLinkableAs(const ecs::GameEntity& entity) {
  return entity.HasLinkable() ? dynamic_cast<T*>(entity.Linkable()->Value.Get()) : nullptr;
}

template <class T>
bool IsLinkable(const ecs::GameEntity& entity) {
  return GetLinkableAs<T>(entity) != nullptr;
}

// The presenter's first behavior of this class, or null.
template <class T>
T* GetLinkableBehavior(const ecs::GameEntity& entity) {
  const EntityPresent* present = GetLinkableAs<EntityPresent>(entity);
  return present ? present->GetBehavior<T>() : nullptr;
}

}  // namespace core
