/*
 * Hides the type of a retaining object behind a plain pointer and a captureless lambda made for
 * that type, so that its text can still be had later.
 */
#pragma once

#include <string>

#include "engine/text.h"

namespace ecs {

// Whoever retains an entity: any object, made from its pointer.
class Owner {
 public:
  template <class T>
  Owner(const T* owner)
      : _owner(owner), _toText([](const void* object) {
          if constexpr (requires(const T& value) { value.ToString(); }) {
            return static_cast<const T*>(object)->ToString();
          } else {
            return engine::TypeName<T>();
          }
        }) {}

  std::string ToString() const { return _toText(_owner); }
  bool operator==(const Owner& other) const { return _owner == other._owner; }

 private:
  // Not owned: the object must still exist when ToString is called.
  const void* _owner;
  std::string (*_toText)(const void*);
};

}  // namespace ecs
