/*
 * Builds the meshes of gate, door, fallen tree and landslide from simple solids. Each function
 * gives SharedMesh a name and the steps that fill a MeshBuilder, where a colour lasts until the
 * next one is set. Posts stand on both sides of the origin, while a wing starts at x = 0, so that
 * turning its object swings it like a hinge.
 */
#include "content/blockages/blockage_models.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::SharedMesh;
using namespace palette;

MeshHandle GatePosts() {
  return SharedMesh("GatePosts", [](MeshBuilder& posts) {
    // The inner faces lie at x = -1 and 1, where BuildDoors puts its hinges.
    for (const float x : {-1.1f, 1.1f}) {
      posts.Color(White).Box({x, 0.65f, 0}, {0.2f, 1.3f, 0.2f}, 0.03f);
      posts.Color(Orange).Sphere({x, 1.38f, 0}, {0.12f, 0.12f, 0.12f}, 10);
    }
    posts.ShadeGround(0.4f, 0.25f);
  });
}

MeshHandle GateWing() {
  return SharedMesh("GateWing", [](MeshBuilder& wing) {
    wing.Color(Lerp(Teal, StoneDark, 0.2f));
    // Four slats at x = 0.12, 0.36, 0.6 and 0.84. Each is 0.06 shorter than the one before, from
    // 0.95 down to 0.77, and loses it at both ends, as the centre stays at 0.55.
    for (int i = 0; i < 4; ++i) {
      wing.Box({0.12f + 0.24f * static_cast<float>(i), 0.55f, 0},
               {0.09f, 0.95f - 0.06f * static_cast<float>(i), 0.045f}, 0.015f);
    }
    // The rails run from x = 0.01 to 0.95, so nothing reaches behind the hinge.
    for (const float y : {0.32f, 0.72f}) wing.Box({0.48f, y, 0}, {0.94f, 0.08f, 0.09f}, 0.015f);
    wing.ShadeGround(0.4f, 0.25f);
  });
}

MeshHandle DoorPosts() {
  return SharedMesh("DoorPosts", [](MeshBuilder& posts) {
    posts.Color(Teal);
    for (const float x : {-1.09f, 1.09f}) posts.Box({x, 0.55f, 0}, {0.16f, 1.1f, 0.32f}, 0.03f);
  });
}

MeshHandle DoorWing() {
  return SharedMesh("DoorWing", [](MeshBuilder& wing) {
    // Two leaves of 0.98 leave a gap of 0.04 in the opening of 2.
    wing.Color(Lerp(Red, Wood, 0.35f)).Box({0.49f, 0.5f, 0}, {0.98f, 0.98f, 0.07f}, 0.02f);
    wing.Color(Lerp(Red, Wood, 0.6f));
    // Thicker than the leaf, 0.09 against 0.07, so the panels stand out by 0.01 on both faces.
    for (const float x : {0.27f, 0.69f}) wing.Box({x, 0.5f, 0}, {0.3f, 0.7f, 0.09f}, 0.02f);
    wing.Color(Yellow);
    // A knob on both faces, because BuildDoors uses this mesh for the right wing too, turned by
    // 180 degrees.
    for (const float z : {-0.06f, 0.06f}) wing.Sphere({0.89f, 0.5f, z}, {0.05f, 0.05f, 0.05f}, 8);
  });
}

MeshHandle FallenTree() {
  return SharedMesh("FallenTree", [](MeshBuilder& tree) {
    tree.Color(WoodDark).Capsule({-1.9f, 0.3f, 0.1f}, {1.5f, 0.34f, -0.1f}, 0.3f, 0.2f, 10);
    tree.Capsule({0.3f, 0.4f, 0}, {0.9f, 1.1f, -0.3f}, 0.1f, 0.05f, 7);
    tree.Color(Wood).Cylinder({-2.1f, 0.05f, 0.1f}, 0.2f, 0.5f, 0.05f, 8);
    // The three face colours of the crown are mixed from this one, so a change here shifts them
    // together.
    const Color dry = Lerp(Leaf, Orange, 0.35f);
    tree.Faces({Lerp(dry, LeafLight, 0.4f), dry, Lerp(dry, GrassDark, 0.6f)});
    tree.Rock({1.7f, 0.62f, 0}, {0.85f, 0.62f, 0.85f}, 0.12f, 81);
    tree.Rock({1.1f, 0.95f, -0.5f}, {0.5f, 0.4f, 0.5f}, 0.12f, 82);
    tree.Rock({1.3f, 0.45f, 0.75f}, {0.5f, 0.42f, 0.45f}, 0.12f, 83);
    tree.ShadeGround(0.6f, 0.3f);
  });
}

MeshHandle Landslide() {
  return SharedMesh("Landslide", [](MeshBuilder& slide) {
    slide.Color(Lerp(Earth, Sand, 0.2f)).Rock({0, 0.1f, 0}, {1.2f, 0.6f, 2.2f}, 0.2f, 91);
    slide.Faces({Stone, Lerp(Stone, StoneDark, 0.5f), StoneDark});
    // Each stone's centre is lower than its own upright radius, here 0.5 against 0.6, so the
    // stones look sunk in and not balanced on a point.
    slide.Rock({-0.2f, 0.5f, -0.9f}, {0.7f, 0.6f, 0.65f}, 0.18f, 92);
    slide.Rock({0.3f, 0.6f, 0.4f}, {0.8f, 0.7f, 0.75f}, 0.18f, 93);
    slide.Rock({-0.5f, 0.35f, 1.35f}, {0.55f, 0.5f, 0.55f}, 0.18f, 94);
    slide.Rock({-1.1f, 0.15f, 0.4f}, {0.3f, 0.24f, 0.3f}, 0.18f, 95);
    slide.Rock({-1.0f, 0.12f, -1.5f}, {0.26f, 0.2f, 0.26f}, 0.18f, 96);
    slide.ShadeGround(0.5f, 0.3f);
  });
}

}  // namespace content
