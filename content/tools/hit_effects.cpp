/*
 * Gives a body its answer to blows: a burst of rocky chunks and a sound, both held by a
 * HitReaction on the body. The chunks' particle effect sits on a sibling object, so neither the
 * body's scale nor its end reaches it.
 */
#include "content/tools/hit_effects.h"

#include "engine/mesh_builder.h"
#include "engine/particle_effect.h"
#include "engine/transform.h"

namespace content {
namespace {

// One shape for all bodies; only the colours in the particle settings tell wood from stone.
std::shared_ptr<engine::Mesh> Chunk() {
  return engine::SharedMesh("Chunk", [](engine::MeshBuilder& chunk) {
    chunk.Rock({}, {0.5f, 0.34f, 0.42f}, 0.3f, 5);
  });
}

}  // namespace

presentation::HitReaction& AddHitReaction(engine::SceneObject& body,
                                          std::vector<engine::Color> chunkColors,
                                          const std::string& sound) {
  engine::ParticleSettings chunks;
  chunks.burst = 8;
  chunks.duration = 0.1f;
  chunks.lifetime = {0.45f, 0.7f};
  chunks.speed = {2.4f, 4};
  chunks.size = {0.13f, 0.24f};
  chunks.spin = {-500, 500};
  chunks.radius = 0.2f;
  chunks.spread = 50;
  chunks.endSize = 0.15f;
  chunks.endTint = {1, 1, 1, 1};
  chunks.colors = std::move(chunkColors);
  chunks.mesh = Chunk();
  // Beside the body, which squashes and may be gone before they land.
  engine::SceneObject& source = engine::NewObject("Chunks", body.Parent());
  // Both objects have the same parent, so local positions can be added directly. The place is
  // taken once, half a metre above the body's origin, and does not follow it later.
  source.Transform().LocalPosition(body.Transform().LocalPosition() + engine::Vector3{0, 0.5f, 0});

  auto& reaction = body.AddComponent<presentation::HitReaction>();
  reaction.body = body.Transform();
  reaction.chunks = source.AddComponent<engine::ParticleEffect>(std::move(chunks));
  reaction.sound = "Content/Audio/" + sound;
  return reaction;
}

}  // namespace content
