// How a building rises where there was only a plot.
#pragma once

namespace engine {
class MeshRenderer;
class ParticleEffect;
}  // namespace engine

namespace content {

// Puts it up piece by piece, the lowest first, and ends in a cloud of dust. It must be active.
void PutUp(engine::MeshRenderer& building, engine::ParticleEffect& dust);

}  // namespace content
