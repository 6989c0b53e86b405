// A component that makes its own scene object at first use and lives as long as the application:
//
//   class Monitor : public SingletonBehaviour<Monitor> { ... };
//   Monitor::Instance()
#pragma once

#include "engine/scene_object.h"
#include "engine/text.h"

namespace foundation {

template <class T>
class SingletonBehaviour : public engine::Component {
 public:
  // One that was placed in a scene by other means is not found.
  static T& Instance() {
    static engine::Ref<T> instance;
    if (!instance) {
      instance = engine::NewObject("[" + engine::TypeName<T>() + "]").template AddComponent<T>();
    }
    return *instance;
  }

  void OnCreated() override { Owner().SurviveSceneLoads(); }
};

}  // namespace foundation
