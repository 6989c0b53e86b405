#pragma once

#include <string>

#include "engine/scene_object.h"

namespace media {

struct GameObjectExtensions {
  // For messages, whether the object still lives or not: "/Yard/Fence".
  static std::string GetScenePath(const engine::Ref<engine::SceneObject>& object) {
    return object ? object->ScenePath() : "Cannot extract path from destroyed object";
  }
};

}  // namespace media
