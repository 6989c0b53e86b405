/*
 * Builds the meshes of garbage heaps and broken furniture. Heaps start with a low rock as a core
 * and scatter pieces over it with OnHeap and Thrown, which depend only on the index, so a heap
 * comes out the same each time. Move sets the place and turn for the shapes that follow and
 * replaces the one before; Color holds on in the same way. Shapes after a Move are therefore given
 * in the moved piece's own space.
 */
#include "content/garbage/garbage_models.h"

#include "content/heap.h"
#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector3;
using namespace palette;

MeshHandle LeafPile() {
  return SharedMesh("LeafPile", [](MeshBuilder& pile) {
    const Color colors[] = {Orange, Lerp(Red, Wood, 0.3f), Yellow, Lerp(Orange, WoodDark, 0.35f)};
    pile.Color(Lerp(Orange, WoodDark, 0.45f)).Rock({0, 0.03f, 0}, {0.48f, 0.18f, 0.44f}, 0.2f, 31);
    for (int i = 0; i < 44; ++i) {
      // Goes from the middle outwards and down: leaf 0 lies 0.08 from the centre at a height of
      // 0.26, leaf 43 at 0.72 and almost on the ground.
      const Vector3 at = OnHeap(i, 44, 0.72f, 0.26f);
      // Colours repeat after 4 leaves and sizes after 3, so the same pair comes back only after
      // 12.
      pile.Color(colors[i % 4]).Move(at + Vector3{0, 0.03f, 0}, Thrown(i));
      const float size = 0.085f + 0.012f * static_cast<float>(i % 3);
      const Vector3 tip{0, 0, size}, left{-size * 0.6f, 0, 0}, right{size * 0.6f, 0, 0};
      pile.Quad(-tip, left, tip, right);
      // The same leaf with its corners in reverse order, so that it can be seen from below too.
      pile.Quad(-tip, right, tip, left);
    }
  });
}

MeshHandle RubblePile() {
  return SharedMesh("RubblePile", [](MeshBuilder& pile) {
    pile.Color(Lerp(Stone, Earth, 0.4f)).Rock({0, 0.05f, 0}, {0.55f, 0.26f, 0.5f}, 0.25f, 41);
    for (int i = 0; i < 15; ++i) {
      pile.Move(OnHeap(i, 15, 0.62f, 0.36f) + Vector3{0, 0.05f, 0}, Thrown(i));
      // Pieces 3, 7 and 11 become flat slabs of plaster. The other twelve are bricks, in three
      // shades that darken by a tenth each.
      if (i % 4 == 3) {
        pile.Color(Plaster).Box({}, {0.26f, 0.09f, 0.22f}, 0.02f);
      } else {
        pile.Color(Lerp(Brick, WoodDark, 0.1f * static_cast<float>(i % 4)));
        pile.Box({}, {0.26f, 0.11f, 0.13f}, 0.015f);
      }
    }
    pile.ShadeGround(0.3f, 0.3f);
  });
}

MeshHandle ScrapPile() {
  return SharedMesh("ScrapPile", [](MeshBuilder& pile) {
    const Color rust{0.72f, 0.42f, 0.27f};
    pile.Color(Iron).Rock({0, 0.04f, 0}, {0.5f, 0.22f, 0.45f}, 0.3f, 51);
    for (int i = 0; i < 9; ++i) {
      // The same remainder picks the colour here and the shape below, so they have to be changed
      // together: grey plates, rusty rods and cylinders in a mix of both, three of each.
      pile.Color(i % 3 == 0   ? Lerp(Iron, White, 0.35f)
                 : i % 3 == 1 ? rust
                              : Lerp(rust, Iron, 0.5f));
      pile.Move(OnHeap(i, 9, 0.5f, 0.3f) + Vector3{0, 0.1f, 0}, Thrown(i));
      if (i % 3 == 0) pile.Box({}, {0.42f, 0.035f, 0.32f}, 0.01f);
      if (i % 3 == 1) pile.Box({}, {0.75f, 0.07f, 0.07f}, 0.02f);
      // A cylinder starts at its base, so it is lowered by half its height to turn around its
      // middle as the boxes do.
      if (i % 3 == 2) pile.Cylinder({0, -0.05f, 0}, 0.15f, 0.1f, 0.02f, 8);
    }
    pile.ShadeGround(0.3f, 0.3f);
  });
}

MeshHandle ConcreteBlock() {
  return SharedMesh("ConcreteBlock", [](MeshBuilder& block) {
    block.Faces({Stone, Lerp(Stone, StoneDark, 0.5f), StoneDark});
    block.Move({0, 0.36f, 0}, Quaternion::Euler(6, 20, -8)).Box({}, {1.15f, 0.68f, 0.8f}, 0.06f);
    block.Color({0.72f, 0.42f, 0.27f});
    for (const float z : {-0.22f, 0.0f, 0.2f}) {
      // Still in the tilted space of the block, so the rods lean with it. They run from x = 0.48
      // to 0.88 and the block ends at 0.575, which leaves about 0.3 sticking out.
      block.Box({0.68f, 0.1f + z * 0.5f, z}, {0.4f, 0.04f, 0.04f}, 0.01f);
    }
    // Back to the upright space, since the loose stones lie on the ground and not on the block.
    block.Move({}).Faces({Stone, StoneDark, StoneDark});
    block.Rock({-0.66f, 0.08f, 0.36f}, {0.24f, 0.17f, 0.2f}, 0.2f, 61);
    block.Rock({0.4f, 0.06f, -0.6f}, {0.2f, 0.13f, 0.17f}, 0.2f, 62);
    block.ShadeGround(0.4f, 0.3f);
  });
}

// Torn, with a spring that came through and a leg that gave way.
MeshHandle OldSofa() {
  return SharedMesh("OldSofa", [](MeshBuilder& sofa) {
    const Color cloth = Lerp(Teal, StoneDark, 0.7f), torn = Lerp(Sand, Stone, 0.4f);
    const auto tilted = Quaternion::Euler(0, 0, 7);
    // Everything up to the next Move leans by these 7 degrees, including the torn patches and the
    // spring.
    sofa.Move({0, 0.06f, 0}, tilted);
    sofa.Color(cloth).Box({0, 0.2f, -0.04f}, {1.1f, 0.26f, 0.7f}, 0.06f);
    sofa.Box({0, 0.48f, 0.3f}, {1.1f, 0.6f, 0.2f}, 0.08f);
    for (const float x : {-0.54f, 0.54f})
      sofa.Box({x, 0.35f, -0.02f}, {0.18f, 0.34f, 0.74f}, 0.07f);
    sofa.Color(torn).Rock({0.2f, 0.33f, -0.12f}, {0.22f, 0.07f, 0.18f}, 0.3f, 71);
    sofa.Rock({-0.25f, 0.62f, 0.2f}, {0.16f, 0.14f, 0.05f}, 0.3f, 72);
    sofa.Color(Iron);
    for (int i = 0; i < 3; ++i) {
      // Three flat rings, 0.06 apart and 0.025 thick, stand above the torn patch at the same x and
      // z and read as a coil.
      sofa.Cylinder({0.2f, 0.38f + 0.06f * static_cast<float>(i), -0.12f}, 0.06f, 0.025f, 0.01f, 8);
    }
    // Replaces the tilt of the sofa, so this loose cushion is placed from the origin of the mesh.
    sofa.Move({-0.35f, 0.2f, -0.42f}, Quaternion::Euler(25, 20, 40))
        .Color(Lerp(cloth, Stone, 0.3f));
    sofa.Box({}, {0.42f, 0.12f, 0.36f}, 0.05f);
    sofa.ShadeGround(0.3f, 0.3f);
  });
}

// Leans, its door hangs open.
MeshHandle OldCloset() {
  return SharedMesh("OldCloset", [](MeshBuilder& closet) {
    const Color wood = Lerp(Wood, StoneDark, 0.55f), inside = Lerp(WoodDark, StoneDark, 0.4f);
    closet.Move({0, 0.02f, 0.1f}, Quaternion::Euler(0, 0, -9));
    closet.Color(inside).Box({0, 0.55f, 0.16f}, {0.84f, 1.1f, 0.06f}, 0.01f);
    closet.Box({0, 0.6f, 0}, {0.8f, 0.05f, 0.36f}, 0.01f);
    closet.Color(wood);
    for (const float x : {-0.43f, 0.43f}) closet.Box({x, 0.55f, 0}, {0.07f, 1.16f, 0.42f}, 0.02f);
    for (const float y : {0.04f, 1.12f}) closet.Box({0, y, 0}, {0.94f, 0.08f, 0.46f}, 0.02f);
    // The door gets its own place and turn, apart from the leaning body. The knob below is given
    // in the door's space and follows when the door is moved.
    closet.Move({-0.5f, 0.52f, -0.28f}, Quaternion::Euler(0, 65, -14));
    closet.Box({}, {0.42f, 0.94f, 0.05f}, 0.02f);
    closet.Color(Iron).Sphere({0.14f, 0, -0.05f}, Vector3::One() * 0.035f, 6);
    closet.Color(Lerp(wood, WoodDark, 0.4f));
    // Two loose boards in front, each with its own turn. The second lies 0.06 higher, across the
    // first.
    closet.Move({0.22f, 0.05f, -0.42f}, Quaternion::Euler(4, -25, 0));
    closet.Box({}, {0.75f, 0.05f, 0.2f}, 0.01f);
    closet.Move({0.1f, 0.11f, -0.38f}, Quaternion::Euler(-6, 40, 5))
        .Box({}, {0.6f, 0.05f, 0.16f}, 0.01f);
    closet.ShadeGround(0.3f, 0.3f);
  });
}

}  // namespace content
