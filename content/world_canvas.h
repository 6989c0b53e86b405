#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace content {

inline constexpr float CanvasUnitsPerMeter = 100;

// Canvases that stand in the world, their size in meters. This one lies on the ground, to be read
// from the south ...
engine::SceneObject& AddGroundCanvas(engine::SceneObject& parent, engine::Vector2 size);
// ... and this one turns to the camera.
engine::SceneObject& AddBillboard(engine::SceneObject& parent, engine::Vector3 place,
                                  engine::Vector2 size);

}  // namespace content
