// Searches below a scene object.
#pragma once

#include <vector>

#include "engine/scene_object.h"

namespace foundation {

// The first T of each object down to this depth, the object itself left out; 1 looks at its
// children only. Each child comes before its own children.
template <class T>
std::vector<T*> GetComponentsInChildren(const engine::SceneObject& object, int depth) {
  std::vector<T*> found;
  if (depth <= 0) return found;
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    const engine::SceneObject& child = object.Child(i);
    if (T* component = child.GetComponent<T>()) found.push_back(component);
    const std::vector<T*> below = GetComponentsInChildren<T>(child, depth - 1);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

}  // namespace foundation
