#pragma once

#include <typeinfo>

#include "runtime/ecs/component.h"

namespace ecs {

[[noreturn]] void ThrowNoComponent(const std::type_info& type);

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

}  // namespace ecs
