// Gives scene objects their services.
#pragma once

#include <cstdint>
#include <stdexcept>

#include "engine/template.h"

namespace di {

class Container;

enum class InjectionStrategy : uint8_t {
  Single = 0,     // the object's first component
  Object = 1,     // all its components
  Recursive = 2,  // also those of everything below it, active or not
};

void InjectObject(engine::SceneObject& object, Container& container, InjectionStrategy strategy);
// From the container of the component's own scene.
void SelfInject(engine::Component& component);

// The copy is awake when it gets its services, and has not started.
template <class T>
T& InstantiateTemplate(Container& container, const engine::Template<T>& source,
                       const engine::Placement& placement = {},
                       InjectionStrategy strategy = InjectionStrategy::Object) {
  engine::SceneObject& object = engine::InstantiateObject(source.Info(), placement);
  InjectObject(object, container, strategy);
  return engine::Template<T>::PartOf(object);
}

template <class TView>
TView& InstantiateViewOf(Container& container) {
  const auto source = engine::TemplateOf<TView>();
  if (!source) {
    throw std::logic_error(engine::Format("Nobody registered the template \"{0}\" (content/)",
                                          engine::TypeName<TView>()));
  }
  return InstantiateTemplate(container, source);
}

}  // namespace di
