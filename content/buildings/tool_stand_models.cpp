/*
 * Shapes the two stands on which tools are found, each with its tool as part of the same mesh. The
 * stand is built around the origin on the ground; then Move tilts the frame, and the tool is drawn
 * in it along its own upright axis.
 */
#include "content/buildings/tool_stand_models.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using namespace palette;

MeshHandle CrowbarStump() {
  return SharedMesh("CrowbarStump", [](MeshBuilder& stump) {
    stump.Faces({WoodLight, WoodDark, WoodDark}).Cone({0, 0, 0}, 0.4f, 0.32f, 0.38f, 0.03f, 11);
    // The cut face, a paler disc that rises 0.007 above the stump's top at 0.38.
    stump.Color(Lerp(WoodLight, Wood, 0.6f)).Cylinder({0, 0.365f, 0}, 0.2f, 0.022f, 0.01f, 11);
    stump.Move({0.02f, 0.72f, 0}, Quaternion::Euler(10, 30, 24)).Color(Red);
    stump.Capsule({0, -0.4f, 0}, {0, 0.42f, 0}, 0.035f, 0.035f, 8);
    // The hook starts where the shaft ends, so that the two ends join without a gap.
    stump.Capsule({0, 0.42f, 0}, {0.14f, 0.5f, 0}, 0.035f, 0.025f, 8);
    stump.ShadeGround(0.3f, 0.3f);
  });
}

MeshHandle JackhammerBox() {
  return SharedMesh("JackhammerBox", [](MeshBuilder& box) {
    box.Color(Wood).Box({0, 0.24f, 0}, {1.1f, 0.48f, 0.66f}, 0.03f);
    box.Color(WoodLight);
    for (const float x : {-0.5f, 0.5f}) box.Box({x, 0.24f, 0}, {0.1f, 0.5f, 0.7f}, 0.02f);
    // Rolled by 82 degrees, the tool's upright axis lies almost flat, and the jackhammer rests on
    // the lid at 0.48.
    box.Move({0, 0.62f, 0}, Quaternion::Euler(0, 25, 82));
    box.Color(Yellow).Cylinder({0, -0.1f, 0}, 0.12f, 0.5f, 0.03f, 10);
    // Ends at -0.05, inside the yellow body that begins at -0.1, so that no gap shows between
    // them.
    box.Color(Iron).Cylinder({0, -0.55f, 0}, 0.035f, 0.5f, 0.01f, 8);
    box.Box({0, 0.42f, 0}, {0.42f, 0.06f, 0.06f}, 0.02f);
    box.ShadeGround(0.3f, 0.3f);
  });
}

}  // namespace content
