#pragma once

#include "engine/scene_object.h"
#include "runtime/core/entity_link.h"

namespace content {

// A presenter on an object of its own, with what binds it to its entity.
template <class TPresent>
TPresent& NewPresent(std::string name, engine::SceneObject* parent = nullptr) {
  engine::SceneObject& object = engine::NewObject(std::move(name), parent);
  object.AddComponent<core::EntityLink>();
  return object.AddComponent<TPresent>();
}

}  // namespace content
