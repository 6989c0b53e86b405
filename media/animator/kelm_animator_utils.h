// How nodes find what they move: by paths of child names below the animator.
#pragma once

#include <string>
#include <vector>

#include "engine/transform.h"

namespace media::KelmAnimatorUtils {

// Without a path the root itself. Null when there is no such object or it has no T.
template <class T>
engine::Ref<T> TryFindComponent(engine::Transform& root, const std::string& path) {
  const engine::SceneObject* target = path.empty() ? &root.Owner() : root.Owner().Find(path);
  return target ? target->GetComponent<T>() : nullptr;
}

// One for each path, null where nothing was found; without any path the root's own, if it has one.
template <class T>
std::vector<engine::Ref<T>> FindComponents(engine::Transform& root,
                                           const std::vector<std::string>& paths) {
  std::vector<engine::Ref<T>> found;
  for (const std::string& path : paths) {
    found.push_back(path.empty() ? nullptr : TryFindComponent<T>(root, path));
  }
  if (paths.empty()) {
    if (const auto own = TryFindComponent<T>(root, "")) found.push_back(own);
  }
  return found;
}

}  // namespace media::KelmAnimatorUtils
