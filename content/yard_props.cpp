/*
 * Models the yard's props from simple solids. Each function hands SharedMesh a name and a recipe,
 * and the recipe sets a colour, adds shapes in it and, for most props, ends by shading the part
 * near the ground. The builder keeps its colour and its Move until the next one, so the order of
 * calls matters: a shape added after a turned one needs a new Move first. Heights count from the
 * ground at zero.
 */
#include "content/yard_props.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector3;
using namespace palette;

namespace {

// Lighter above than below, as leaves are.
MeshBuilder::FaceColors Leaves(Color color) {
  // The first colour is for faces that look up and the last for those that look down.
  return {Lerp(color, LeafLight, 0.45f), color, Lerp(color, GrassDark, 0.6f)};
}

}  // namespace

MeshHandle RoundTree() {
  return SharedMesh("RoundTree", [](MeshBuilder& tree) {
    tree.Color(WoodDark).Cone({0, 0, 0}, 0.19f, 0.12f, 1.5f, 0.03f, 10);
    // The branch leaves the trunk at 1.0 and ends inside the small crown on the right, which it
    // seems to carry.
    tree.Color(WoodDark).Capsule({0, 1.0f, 0}, {0.35f, 1.55f, 0.1f}, 0.07f, 0.05f, 8);
    tree.Faces(Leaves(Leaf));
    // The crown reaches down to about 2.35 - 0.92 = 1.43 and so hides the trunk's end at 1.5.
    tree.Rock({0, 2.35f, 0}, {1.0f, 0.92f, 1.0f}, 0.10f, 3);
    tree.Rock({0.62f, 1.85f, 0.15f}, {0.58f, 0.50f, 0.58f}, 0.10f, 5);
    tree.Rock({-0.55f, 1.95f, -0.25f}, {0.62f, 0.52f, 0.60f}, 0.10f, 8);
    tree.ShadeGround(2.4f, 0.28f);
  });
}

MeshHandle PineTree() {
  return SharedMesh("PineTree", [](MeshBuilder& tree) {
    tree.Color(WoodDark).Cone({0, 0, 0}, 0.17f, 0.12f, 0.9f, 0.03f, 10);
    const Color needles{0.27f, 0.56f, 0.42f};
    for (int i = 0; i < 4; ++i) {
      const float up = static_cast<float>(i);
      tree.Color(Lerp(needles, LeafLight, 0.10f * up));
      // The tiers start 0.72 apart but are at least 1.01 high, so each covers the tip of the one
      // below. The last starts at 2.81 and ends at 3.82. The trunk ends at 0.9, inside the first
      // tier, which starts at 0.65.
      tree.Cone({0, 0.65f + up * 0.72f, 0}, 1.05f - up * 0.22f, 0.02f, 1.25f - up * 0.08f, 0.10f,
                9);
    }
    tree.ShadeGround(2.0f, 0.25f);
  });
}

MeshHandle Bush() {
  return SharedMesh("Bush", [](MeshBuilder& bush) {
    bush.Faces(Leaves({0.42f, 0.70f, 0.36f}));
    // The three lumps reach below zero, this one to about -0.13, so that no gap shows under their
    // round undersides.
    bush.Rock({0, 0.32f, 0}, {0.55f, 0.45f, 0.50f}, 0.10f, 11);
    bush.Rock({0.42f, 0.24f, 0.12f}, {0.36f, 0.32f, 0.36f}, 0.10f, 12);
    bush.Rock({-0.40f, 0.22f, 0.05f}, {0.34f, 0.30f, 0.36f}, 0.10f, 13);
    bush.ShadeGround(0.5f, 0.35f);
  });
}

MeshHandle Flowers() {
  return SharedMesh("Flowers", [](MeshBuilder& flowers) {
    const Vector3 places[] = {
        {0, 0, 0}, {0.22f, 0, 0.1f}, {-0.2f, 0, 0.14f}, {0.08f, 0, -0.22f}, {-0.16f, 0, -0.16f}};
    // Paired with places by index, so both lists need the same length.
    const Color colors[] = {Pink, Yellow, White, Red, Pink};
    for (size_t i = 0; i < std::size(places); ++i) {
      // Heights go 0.20, 0.23, 0.26 and then start again.
      const float height = 0.20f + 0.03f * static_cast<float>(i % 3);
      flowers.Color(Leaf).Cylinder(places[i], 0.012f, height, 0, 5);
      flowers.Color(Leaf).Sphere(places[i] + Vector3{0.03f, 0.04f, 0}, {0.07f, 0.03f, 0.045f}, 5);
      flowers.Color(colors[i]).Sphere(places[i] + Vector3{0, height, 0}, {0.062f, 0.034f, 0.062f},
                                      7);
      // The heart's top is 0.025 + 0.02 = 0.045 above the stem and the blossom's only 0.034, so it
      // peeks out.
      flowers.Color(Orange).Sphere(places[i] + Vector3{0, height + 0.025f, 0},
                                   {0.024f, 0.02f, 0.024f}, 4);
    }
  });
}

MeshHandle Boulder() {
  return SharedMesh("Boulder", [](MeshBuilder& stone) {
    stone.Faces({Stone, Lerp(Stone, StoneDark, 0.5f), StoneDark});
    // Sunk to about -0.14, so that the stone seems to sit in the ground.
    stone.Rock({0, 0.22f, 0}, {0.50f, 0.36f, 0.42f}, 0.16f, 21);
    stone.Rock({0.52f, 0.10f, 0.20f}, {0.22f, 0.17f, 0.20f}, 0.16f, 22);
    stone.ShadeGround(0.4f, 0.3f);
  });
}

MeshHandle FencePanel() {
  return SharedMesh("FencePanel", [](MeshBuilder& fence) {
    fence.Color(Lerp(White, WoodLight, 0.12f));
    for (const float height : {0.32f, 0.66f})
      fence.Box({0, height, 0.045f}, {2.0f, 0.09f, 0.05f}, 0.015f);
    // The second number becomes the height once the outline is turned: the tip ends at 0.92 + 0.03
    // = 0.95.
    const engine::Vector2 picket[] = {
        {-0.08f, 0}, {0.08f, 0}, {0.08f, 0.82f}, {0, 0.92f}, {-0.08f, 0.82f}};
    for (int i = 0; i < 8; ++i) {
      // Lying outlines, stood upright.
      fence.Move({-0.875f + 0.25f * static_cast<float>(i), 0.03f, 0.02f},
                 Quaternion::Euler(-90, 0, 0));
      // Pickets are 0.16 wide and 0.25 apart, which leaves gaps of 0.09. The outer ones end 0.045
      // before the panel's ends, so two panels in a row keep the same gap where they meet.
      fence.Extrude(picket, 0, 0.045f, 0.012f);
    }
    fence.ShadeGround(0.4f, 0.25f);
  });
}

MeshHandle Crate() {
  return SharedMesh("Crate", [](MeshBuilder& crate) {
    // The core's faces are at 0.36 and the frame around it comes out to 0.41, so the sides look
    // sunk in.
    crate.Color(Wood).Box({0, 0.4f, 0}, {0.72f, 0.72f, 0.72f}, 0.01f);
    crate.Color(WoodLight);
    for (const float x : {-0.36f, 0.36f}) {
      for (const float z : {-0.36f, 0.36f}) crate.Box({x, 0.4f, z}, {0.10f, 0.80f, 0.10f}, 0.018f);
      for (const float y : {0.05f, 0.75f}) {
        crate.Box({x, y, 0}, {0.10f, 0.10f, 0.64f}, 0.018f);
        // x serves as the z coordinate here, as both take the values -0.36 and 0.36. One loop thus
        // makes the beams of all four sides.
        crate.Box({0, y, x}, {0.64f, 0.10f, 0.10f}, 0.018f);
      }
    }
    for (int side = 0; side < 4; ++side) {
      // The right factor acts first: the brace is tilted by 45 degrees in its own plane, then
      // carried round to its side. In the other order it would not lie flat on the sides at 90 and
      // 270 degrees.
      crate.Move({0, 0.4f, 0}, Quaternion::Euler(0, 90.0f * static_cast<float>(side), 0) *
                                   Quaternion::Euler(0, 0, 45));
      crate.Box({0, 0, 0.365f}, {0.085f, 0.86f, 0.04f}, 0.012f);
    }
    crate.ShadeGround(0.5f, 0.3f);
  });
}

// Of cardboard, as crates are there to be broken.
MeshHandle MovingBox() {
  return SharedMesh("MovingBox", [](MeshBuilder& box) {
    box.Color(Lerp(Sand, Wood, 0.5f)).Box({0, 0.3f, 0}, {0.84f, 0.6f, 0.64f}, 0.02f);
    box.Color(Lerp(Sand, Wood, 0.3f));
    for (const float side : {-1.0f, 1.0f}) {
      // Open flaps.
      box.Move({0, 0.6f, 0.32f * side}, Quaternion::Euler(35 * side, 0, 0));
      // Shifted by half its length of 0.28, so that the flap turns about its edge on the box and
      // not about its middle. side mirrors both the shift and the angle.
      box.Box({0, 0, 0.14f * side}, {0.84f, 0.02f, 0.28f}, 0.006f);
      box.Move({0.42f * side, 0.6f, 0}, Quaternion::Euler(0, 0, -50 * side));
      box.Box({0.13f * side, 0, 0}, {0.26f, 0.02f, 0.64f}, 0.006f);
    }
    // Undoes the last flap's turn; otherwise the contents would be tilted with it.
    box.Move({0, 0, 0});
    // The box is solid. This dark sheet, 0.006 above its top, makes it look open, and the things
    // below stick out through it.
    box.Color(WoodDark).Box({0, 0.6f, 0}, {0.76f, 0.012f, 0.56f}, 0.004f);
    box.Color(Teal).Sphere({-0.16f, 0.6f, 0.04f}, {0.17f, 0.13f, 0.17f}, 8);
    box.Color(White).Cylinder({0.16f, 0.56f, -0.06f}, 0.13f, 0.14f, 0.02f, 12);
    box.ShadeGround(0.4f, 0.3f);
  });
}

MeshHandle Barrel() {
  return SharedMesh("Barrel", [](MeshBuilder& barrel) {
    // Each ring starts with its radius and height. The outline begins and ends at radius 0, which
    // closes the barrel; it climbs to the rim at 0.92 and drops inside to the lid at 0.87.
    const MeshBuilder::Ring belly[] = {{0, 0, {0, -1}},
                                       {0.27f, 0, {0, -1}},
                                       {0.30f, 0.03f, {1, -0.2f}},
                                       {0.37f, 0.30f, {1, -0.1f}},
                                       {0.385f, 0.46f, {1, 0}},
                                       {0.37f, 0.62f, {1, 0.1f}},
                                       {0.30f, 0.89f, {1, 0.2f}},
                                       {0.275f, 0.92f, {0, 1}},
                                       {0.255f, 0.92f, {0, 1}},
                                       {0.25f, 0.87f, {0, 1}},
                                       {0, 0.87f, {0, 1}}};
    barrel.Faces({WoodLight, Wood, WoodDark}).Lathe({}, belly, 18);
    barrel.Color(Iron);
    // The belly is narrower than 0.368 at both hoops, about 0.35 at the upper edge of the lower
    // one, so they stand out from the wood.
    for (const float y : {0.16f, 0.68f}) barrel.Cylinder({0, y, 0}, 0.368f, 0.07f, 0.015f, 18);
    barrel.ShadeGround(0.5f, 0.3f);
  });
}

MeshHandle PlankStack() {
  return SharedMesh("PlankStack", [](MeshBuilder& planks) {
    planks.Color(WoodDark);
    for (const float x : {-0.7f, 0.7f}) planks.Box({x, 0.05f, 0}, {0.12f, 0.10f, 0.9f}, 0.015f);
    for (int layer = 0; layer < 3; ++layer) {
      for (int row = 0; row < 4 - layer; ++row) {
        // One number varies both colour and shift without chance: the bottom layer gets 0, 2, 0,
        // 2, and the ends lie between -0.04 and 0.05 off centre.
        const int shade = (layer * 3 + row * 2) % 4;
        const float z =
            -0.33f + 0.22f * static_cast<float>(row) + 0.08f * static_cast<float>(layer);
        planks.Color(Lerp(WoodLight, Wood, 0.25f * static_cast<float>(shade)));
        // Layers are 0.085 apart and planks 0.075 thick, which leaves a thin gap; the lowest rest
        // just above the bearers' top at 0.10.
        planks.Box({0.03f * static_cast<float>(shade) - 0.04f,
                    0.14f + 0.085f * static_cast<float>(layer), z},
                   {2.0f, 0.075f, 0.20f}, 0.014f);
      }
    }
    planks.ShadeGround(0.3f, 0.35f);
  });
}

MeshHandle PaintCans() {
  return SharedMesh("PaintCans", [](MeshBuilder& cans) {
    const struct {
      Vector3 at;
      Color paint;
    } all[] = {{{0, 0, 0}, Teal}, {{0.34f, 0, 0.12f}, Red}, {{0.14f, 0, -0.30f}, Yellow}};
    for (const auto& [at, paint] : all) {
      cans.Color({0.86f, 0.88f, 0.92f}).Cylinder(at, 0.145f, 0.27f, 0.015f, 16);
      // The band is 0.004 wider than the can and the paint on top ends 0.008 above it, so neither
      // shares a surface with the metal.
      cans.Color(paint).Cylinder(at + Vector3{0, 0.06f, 0}, 0.149f, 0.13f, 0.005f, 16);
      cans.Color(paint).Cylinder(at + Vector3{0, 0.262f, 0}, 0.122f, 0.016f, 0.006f, 16);
    }
    cans.ShadeGround(0.2f, 0.3f);
  });
}

MeshHandle Sawhorse() {
  return SharedMesh("Sawhorse", [](MeshBuilder& horse) {
    horse.Color(Orange).Box({0, 0.72f, 0}, {1.3f, 0.10f, 0.13f}, 0.02f);
    horse.Color(WoodLight);
    for (const float x : {-0.5f, 0.5f}) {
      for (const float side : {-1.0f, 1.0f}) {
        // side turns the tilt round, so the legs meet under the beam and spread towards the
        // ground.
        horse.Move({x, 0.35f, side * 0.17f}, Quaternion::Euler(side * -20, 0, 0));
        horse.Box({}, {0.08f, 0.76f, 0.06f}, 0.015f);
      }
      // Without the empty Move the crossbar would tilt with the last leg.
      horse.Move({}).Box({x, 0.32f, 0}, {0.06f, 0.06f, 0.36f}, 0.012f);
    }
    horse.ShadeGround(0.4f, 0.25f);
  });
}

MeshHandle Bench() {
  return SharedMesh("Bench", [](MeshBuilder& bench) {
    bench.Color(Iron);
    for (const float x : {-0.62f, 0.62f}) {
      bench.Box({x, 0.21f, 0}, {0.07f, 0.42f, 0.42f}, 0.02f);
      // Leans the post back. The empty Move afterwards keeps the next leg upright.
      bench.Move({x, 0.62f, -0.235f}, Quaternion::Euler(-12, 0, 0))
          .Box({}, {0.06f, 0.5f, 0.05f}, 0.015f)
          .Move({});
    }
    bench.Color(Wood);
    for (int i = 0; i < 3; ++i)
      bench.Box({0, 0.44f, -0.14f + 0.15f * static_cast<float>(i)}, {1.5f, 0.05f, 0.13f}, 0.018f);
    for (int i = 0; i < 2; ++i) {
      // The upper slat is 0.17 higher and 0.036 further back, which is 0.17 times the tangent of
      // 12 degrees, so both lie in the plane of the leaning posts.
      bench.Move(
          {0, 0.64f + 0.17f * static_cast<float>(i), -0.205f - 0.036f * static_cast<float>(i)},
          Quaternion::Euler(-12, 0, 0));
      bench.Box({}, {1.5f, 0.13f, 0.045f}, 0.018f);
    }
    bench.ShadeGround(0.3f, 0.3f);
  });
}

MeshHandle Lamp() {
  return SharedMesh("Lamp", [](MeshBuilder& lamp) {
    lamp.Color(Iron).Cylinder({0, 0, 0}, 0.14f, 0.12f, 0.03f, 12);
    // The parts are stacked: the pole runs from inside the foot to 2.2, the glass from there to
    // 2.46, and the cap, wider than the glass, to 2.60.
    lamp.Cone({0, 0.1f, 0}, 0.055f, 0.04f, 2.1f, 0.01f, 10);
    lamp.Color({1.0f, 0.93f, 0.70f}).Cone({0, 2.2f, 0}, 0.10f, 0.15f, 0.26f, 0.02f, 8);
    lamp.Color(Iron).Cone({0, 2.46f, 0}, 0.20f, 0.03f, 0.14f, 0.02f, 8);
  });
}

}  // namespace content
