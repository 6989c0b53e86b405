// An object whose type is forgotten, with what containers and scopes ask of it.
#pragma once

#include <memory>
#include <type_traits>

#include "engine/ref.h"
#include "runtime/di/services.h"

namespace di {

struct Instance {
  void* object = nullptr;
  // Empty when somebody else frees the object.
  std::shared_ptr<void> owner;
  IDisposable* disposable = nullptr;
  IInitializable* initializable = nullptr;
  IUpdatable* updatable = nullptr;
  ILateUpdatable* lateUpdatable = nullptr;
  IFixedUpdatable* fixedUpdatable = nullptr;
  // Scene objects can be gone before their container is disposed.
  bool isSceneObject = false;
  engine::Ref<engine::Object> sceneObject;

  template <class T>
  static Instance Of(T& object, std::shared_ptr<void> owner = nullptr) {
    Instance instance;
    instance.object = &object;
    instance.owner = std::move(owner);
    instance.disposable = As<IDisposable>(object);
    instance.initializable = As<IInitializable>(object);
    instance.updatable = As<IUpdatable>(object);
    instance.lateUpdatable = As<ILateUpdatable>(object);
    instance.fixedUpdatable = As<IFixedUpdatable>(object);
    if (engine::Object* sceneObject = As<engine::Object>(object)) {
      instance.isSceneObject = true;
      instance.sceneObject = sceneObject;
    }
    return instance;
  }

  void Dispose() {
    if (disposable && (!isSceneObject || sceneObject)) disposable->Dispose();
  }

 private:
  template <class Interface, class T>
  static Interface* As(T& object) {
    if constexpr (std::is_convertible_v<T*, Interface*>) {
      return &object;
    } else if constexpr (std::is_polymorphic_v<T>) {
      return dynamic_cast<Interface*>(&object);
    } else {
      return nullptr;
    }
  }
};

}  // namespace di
