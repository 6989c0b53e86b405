/*
 * Lays a ring of yellow dashes around the parent's origin, as a child object without a shadow.
 */
#include "content/standing_ring.h"

#include "content/palette.h"
#include "content/shadowless_material.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/text.h"
#include "engine/transform.h"

namespace content {

engine::SceneObject& AddStandingRing(engine::SceneObject& parent, float radius) {
  engine::SceneObject& ring = engine::NewObject("StandHere", &parent);
  // The radius is not in the name, so parents of the same name must ask for the same radius to
  // share this mesh.
  const std::string name = engine::Format("{0}Ring", parent.Name());
  const auto mesh = engine::SharedMesh(name, [&](engine::MeshBuilder& dashes) {
    dashes.Color(palette::Yellow);
    // Rounded down: a radius of 1.85 gives 16 dashes, 22.5 degrees apart.
    const int count = static_cast<int>(radius * 9);
    for (int i = 0; i < count; ++i) {
      const float turn = 360 * static_cast<float>(i) / static_cast<float>(count);
      const auto rotation = engine::Quaternion::Euler(0, turn, 0);
      dashes.Move(rotation * engine::Vector3{0, 0.04f, radius}, rotation);
      dashes.Box({}, {0.4f, 0.03f, 0.09f}, 0.01f);
    }
  });
  ring.AddComponent<engine::MeshRenderer>(mesh, ShadowlessMaterial());
  return ring;
}

}  // namespace content
