#pragma once

#include <typeinfo>

#include "runtime/ecs/component.h"

namespace ecs {

[[noreturn]] void ThrowNoComponent(const std::type_info& type);
[[noreturn]] void ThrowNoEntity(const char* component);

// A component of an entity, or none. Reading from none throws.
template <class T>
class Maybe {
 public:
  Maybe() = default;
  explicit Maybe(IComponent* component) : _component(static_cast<T*>(component)) {}

  operator T*() const { return _component; }
  T& operator*() const {
    if (!_component) ThrowNoComponent(typeid(T));
    return *_component;
  }
  T* operator->() const { return &**this; }

 private:
  T* _component = nullptr;
};

// The one entity that has a component, or none. Reading from none throws.
template <class TEntity>
class MaybeEntity {
 public:
  MaybeEntity(TEntity* entity, const char* component) : _entity(entity), _component(component) {}

  operator TEntity*() const { return _entity; }
  TEntity& operator*() const {
    if (!_entity) ThrowNoEntity(_component);
    return *_entity;
  }
  TEntity* operator->() const { return &**this; }

 private:
  TEntity* _entity;
  const char* _component;
};

}  // namespace ecs
