// How a building rises where there was only a plot.
#pragma once

namespace engine {
class MeshRenderer;
class ParticleEffect;
class SceneObject;
}  // namespace engine

namespace content {

// Puts it up piece by piece, the lowest first, and ends in a cloud of dust, in which the plot
// vanishes, and a fanfare. The building must be active.
void PutUp(engine::MeshRenderer& building, engine::SceneObject& plot, engine::ParticleEffect& dust);

}  // namespace content
