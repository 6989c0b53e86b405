#pragma once

#include "engine/math.h"

namespace engine {
class ParticleEffect;
class SceneObject;
}  // namespace engine
namespace presentation {
class TrajectoryEp;
}

namespace content {

// Flies up from ground of this size, around the object's place, whenever it is played.
engine::ParticleEffect& AddDustCloud(engine::SceneObject& parent, engine::Vector2 size);

// For the final break of something big.
void ShakeCamera();

// Lies on the ground before the player and points along his way.
presentation::TrajectoryEp& AddTrajectory(engine::SceneObject& parent);

// What VfxBase names.
void RegisterEffects();

}  // namespace content
