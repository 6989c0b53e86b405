/*
 * Picks components of a scene object by strategy and passes them to the container's Inject.
 * SelfInject looks up the container of the component's own scene instead, so it throws while that
 * scene has none.
 */
#include "runtime/di/scene_injection.h"

#include <stdexcept>

#include "engine/scene_object.h"
#include "engine/transform.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"

namespace di {
namespace {

void InjectAll(const std::vector<IInjectable*>& components, Container& container) {
  for (IInjectable* component : components) container.Inject(*component);
}

}  // namespace

void InjectObject(engine::SceneObject& object, Container& container, InjectionStrategy strategy) {
  switch (strategy) {
    case InjectionStrategy::Single:
      for (engine::Component* component : object.GetComponents<engine::Component>()) {
        // The transform is passed over: on an object with a transform, A and B, only A is
        // injected, whether or not it is an IInjectable.
        if (component == &object.Transform()) continue;
        container.Inject(*component);
        return;
      }
      return;
    case InjectionStrategy::Object:
      return InjectAll(object.GetComponents<IInjectable>(), container);
    case InjectionStrategy::Recursive:
      return InjectAll(object.GetComponentsInChildren<IInjectable>(engine::Search::All), container);
  }
  // Each named strategy has returned by now, so only a number cast to the enum gets here.
  throw std::out_of_range("strategy: " + std::to_string(static_cast<int>(strategy)));
}

void SelfInject(engine::Component& component) {
  GetSceneContainer(component.Owner().Scene()).Inject(component);
}

}  // namespace di
