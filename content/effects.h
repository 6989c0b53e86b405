#pragma once

#include "engine/math.h"

namespace engine {
class ParticleEffect;
class SceneObject;
}  // namespace engine

namespace content {

// Flies up from ground of this size, around the object's place, whenever it is played.
engine::ParticleEffect& AddDustCloud(engine::SceneObject& parent, engine::Vector2 size);

// What VfxBase names, and "TrajectoryArrow", which lies on the ground and points forward.
void RegisterEffects();

}  // namespace content
