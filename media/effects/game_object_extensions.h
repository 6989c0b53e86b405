#pragma once

#include <string>

#include "engine/ref.h"

namespace media {

struct GameObjectExtensions {
  // Of an object or component, for messages, whether it still lives or not: "/Yard/Fence".
  static std::string GetScenePath(const engine::Ref<engine::Object>& object) {
    return object ? object->ScenePath() : "Cannot extract path from destroyed object";
  }
};

}  // namespace media
