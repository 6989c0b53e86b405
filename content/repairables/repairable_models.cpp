/*
 * Shapes a mailbox, a fountain and a swing, each once broken and once whole. Every public function
 * gives SharedMesh a name and a lambda that draws the parts into a MeshBuilder. What both states
 * of the fountain and of the swing have in common is drawn by one helper, so a change there shows
 * in both. The builder keeps its colour and placement from call to call, so the order of calls
 * matters.
 */
#include "content/repairables/repairable_models.h"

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

namespace {

// Each ring is a radius, a height and the direction its surface faces. The basin's profile climbs
// the outside, crosses the rim at 0.42, goes down the inner wall and ends on the axis, which
// closes the floor.
void AddFountain(MeshBuilder& fountain, Color stone) {
  const MeshBuilder::Ring basin[] = {{1.35f, 0, {1, 0}},     {1.4f, 0.35f, {1, 0.3f}},
                                     {1.32f, 0.42f, {0, 1}}, {1.16f, 0.42f, {0, 1}},
                                     {1.1f, 0.16f, {-1, 1}}, {0, 0.14f, {0, 1}}};
  fountain.Faces({stone, Lerp(stone, StoneDark, 0.4f), StoneDark}).Lathe({}, basin, 14);
  fountain.Cone({0, 0.1f, 0}, 0.24f, 0.15f, 0.85f, 0.03f, 10);
  const MeshBuilder::Ring bowl[] = {
      {0.15f, 0, {0, -1}}, {0.58f, 0.2f, {1, -0.3f}}, {0.5f, 0.2f, {0, 1}}, {0, 0.12f, {0, 1}}};
  // The bowl's heights count from 0.9, so its rim lies at 1.1. The water of the whole fountain and
  // its jet are placed by these numbers.
  fountain.Lathe({0, 0.9f, 0}, bowl, 12);
}

void AddSwingFrame(MeshBuilder& swing, Color color) {
  swing.Color(color);
  // The feet stand apart in z and both legs of a side meet at z = 0 under the beam, which makes an
  // A at either end.
  for (const float x : {-1.05f, 1.05f}) {
    for (const float z : {-0.55f, 0.55f}) swing.Capsule({x, 0, z}, {x, 1.95f, 0}, 0.05f, 0.05f, 8);
  }
  swing.Capsule({-1.1f, 1.95f, 0}, {1.1f, 1.95f, 0}, 0.055f, 0.055f, 8);
}

}  // namespace

MeshHandle BrokenMailbox() {
  return SharedMesh("BrokenMailbox", [](MeshBuilder& box) {
    const Quaternion lean = Quaternion::Euler(0, 0, 14);
    // This placement holds for the post, the box, its front and the flag, so they lean together
    // around the foot of the post.
    box.Move({}, lean).Color(Wood).Box({0, 0.5f, 0}, {0.1f, 1.05f, 0.1f}, 0.02f);
    box.Color(Lerp(Blue, StoneDark, 0.35f)).Box({0, 1.12f, 0}, {0.3f, 0.26f, 0.5f}, 0.05f);
    box.Color(Iron).Box({0, 1.1f, -0.26f}, {0.22f, 0.14f, 0.03f}, 0.01f);
    box.Color(Red).Box({0.17f, 1.18f, 0.05f}, {0.03f, 0.22f, 0.05f}, 0.01f);
    box.Move({}).Color(White);
    for (int i = 0; i < 4; ++i) {
      // Each letter gets its own placement instead of the lean, so it lies flat on the ground. The
      // turns are 0, 50, 100 and 150 degrees.
      box.Move(OnHeap(i, 4, 0.5f, 0) + Vector3{0, 0.02f, -0.3f},
               Quaternion::Euler(0, 50.0f * static_cast<float>(i), 0));
      box.Box({}, {0.2f, 0.015f, 0.13f}, 0.004f);
    }
  });
}

MeshHandle DryFountain() {
  return SharedMesh("DryFountain", [](MeshBuilder& fountain) {
    AddFountain(fountain, Stone);
    fountain.Color(Leaf);
    for (int i = 0; i < 7; ++i) {
      // Raised by 0.18 to lie just above the basin's floor. The index also goes in as the last
      // argument, so each leaf gets different input.
      fountain.Rock(OnHeap(i, 7, 1.0f, 0) + Vector3{0, 0.18f, 0}, {0.16f, 0.05f, 0.13f}, 0.25f, i);
    }
    fountain.ShadeGround(0.4f, 0.3f);
  });
}

MeshHandle BrokenSwing() {
  return SharedMesh("BrokenSwing", [](MeshBuilder& swing) {
    AddSwingFrame(swing, Lerp(Teal, StoneDark, 0.25f));
    swing.Color(Iron);
    // This chain still holds the seat, while the next one is torn off at 1.15. Turned by -38
    // degrees, the seat has its left end near (-0.42, 0.52), where this chain stops. Move one and
    // the other must follow.
    swing.Capsule({-0.35f, 1.9f, 0}, {-0.42f, 0.5f, 0.06f}, 0.016f, 0.016f, 6);
    swing.Capsule({0.35f, 1.9f, 0}, {0.37f, 1.15f, 0}, 0.016f, 0.016f, 6);
    swing.Move({-0.18f, 0.33f, 0.06f}, Quaternion::Euler(0, 8, -38)).Color(Red);
    swing.Box({}, {0.62f, 0.06f, 0.26f}, 0.02f);
  });
}

MeshHandle Mailbox() {
  return SharedMesh("Mailbox", [](MeshBuilder& box) {
    box.Color(Wood).Box({0, 0.5f, 0}, {0.1f, 1.05f, 0.1f}, 0.02f);
    box.Color(Blue).Box({0, 1.12f, 0}, {0.3f, 0.26f, 0.5f}, 0.05f);
    box.Color(White).Box({0, 1.12f, -0.26f}, {0.22f, 0.16f, 0.03f}, 0.01f);
    box.Color(Red).Box({0.17f, 1.28f, 0.05f}, {0.03f, 0.26f, 0.05f}, 0.01f);
  });
}

MeshHandle Fountain() {
  return SharedMesh("Fountain", [](MeshBuilder& fountain) {
    AddFountain(fountain, White);
    fountain.Color(Lerp(Blue, White, 0.35f));
    // The water's top is at 0.34, where the inner wall has a radius of about 1.14. It has 14 sides
    // like the basin, so their corners meet.
    fountain.Cylinder({0, 0.2f, 0}, 1.14f, 0.14f, 0.01f, 14);
    fountain.Cylinder({0, 1, 0}, 0.5f, 0.08f, 0.01f, 12);
    fountain.ShadeGround(0.4f, 0.2f);
  });
}

MeshHandle Swing() {
  return SharedMesh("Swing", [](MeshBuilder& swing) {
    AddSwingFrame(swing, Teal);
    swing.Color(Iron);
    for (const float x : {-0.3f, 0.3f}) {
      // Ends at 0.55, just inside the seat, whose top is at 0.56, so no gap shows.
      swing.Capsule({x, 1.9f, 0}, {x, 0.55f, 0}, 0.016f, 0.016f, 6);
    }
    swing.Color(Red).Box({0, 0.53f, 0}, {0.72f, 0.06f, 0.28f}, 0.02f);
  });
}

}  // namespace content
