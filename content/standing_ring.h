#pragma once

#include "engine/scene_object.h"

namespace content {

// Dashes on the ground: stand here.
engine::SceneObject& AddStandingRing(engine::SceneObject& parent, float radius);

}  // namespace content
