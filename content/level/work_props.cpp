/*
 * Models what stands in the way of work and what replaces it: heaps, building plots, stalls,
 * gates, and things both broken and whole. A recipe makes its own builder, adds solids and returns
 * the built mesh to SharedMesh. OnHeap and Thrown scatter loose pieces by index, so a heap looks
 * the same each time. Plot and Stall hold what their variants share, and AddFountain and
 * AddSwingFrame give the broken and the whole thing the same body. Colour and Move stay in force
 * until the next call, so the order of the calls matters.
 */
#include "content/level/work_props.h"

#include <cmath>

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

// Spreads things over a heap: the golden angle leaves no gaps and no pattern.
Vector3 OnHeap(int index, int count, float radius, float height) {
  // The root spreads the things evenly over the area; without it they would crowd in the middle.
  // Of 4 things, the first lies at 0.35 of the radius and the last at 0.94. The count must be
  // above 0.
  const float out = std::sqrt((static_cast<float>(index) + 0.5f) / static_cast<float>(count));
  const float turn = 2.4f * static_cast<float>(index);
  // A dome: almost the full height near the middle, sinking towards 0 at the rim. A height of 0
  // spreads things flat.
  return {radius * out * std::cos(turn), height * (1 - out * out), radius * out * std::sin(turn)};
}

Quaternion Thrown(int index) {
  const float i = static_cast<float>(index);
  // Tilts stay between -25 and 25 degrees, while the turn is free. Index 1 gives 22, 83 and -14.
  return Quaternion::Euler(std::fmod(i * 47, 50) - 25, i * 83, std::fmod(i * 61, 50) - 25);
}

MeshHandle Plot(const char* name, float size) {
  // The recipe refers to this function's parameters, so it has to run before SharedMesh returns.
  return SharedMesh(name, [&] {
    MeshBuilder plot(name);
    const float half = size / 2;
    plot.Color(Lerp(Earth, Sand, 0.45f)).Box({0, 0.01f, 0}, {size, 0.05f, size}, 0.02f);
    // A dashed border, as on a plan.
    plot.Color(White);
    // About one dash every 0.4 units: 6 along a side of 2.4, and 4 along a side of 1.6.
    const int dashes = static_cast<int>(size / 0.4f);
    for (int i = 0; i < dashes; ++i) {
      // The middle of the dash's share of the side, so that both corners look alike. At a size of
      // 2.4 the first lies at -1.
      const float along = (static_cast<float>(i) + 0.5f) * size / static_cast<float>(dashes) - half;
      for (const float side : {-half + 0.1f, half - 0.1f}) {
        // Swapping x and z in the next line makes the other two sides in the same pass.
        plot.Box({along, 0.04f, side}, {0.22f, 0.03f, 0.06f}, 0.01f);
        plot.Box({side, 0.04f, along}, {0.06f, 0.03f, 0.22f}, 0.01f);
      }
    }
    for (const float x : {-half, half}) {
      for (const float z : {-half, half}) {
        plot.Color(Wood).Box({x, 0.2f, z}, {0.07f, 0.45f, 0.07f}, 0.015f);
        // A little wider than the post, so that the band covers it on all sides.
        plot.Color(Orange).Box({x, 0.4f, z}, {0.085f, 0.09f, 0.085f}, 0.015f);
      }
    }
    return plot.Build();
  });
}

// Goods before a striped roof.
MeshHandle Stall(const char* name, Color stripes, const std::function<void(MeshBuilder&)>& goods) {
  return SharedMesh(name, [&] {
    MeshBuilder stall(name);
    stall.Color(WoodLight).Box({0, 0.42f, 0}, {1.7f, 0.1f, 0.7f}, 0.02f);
    stall.Color(Wood).Box({0, 0.2f, 0}, {1.6f, 0.4f, 0.58f}, 0.02f);
    for (const float x : {-0.8f, 0.8f}) {
      // The back posts are 1.9 high and the front ones 1.6, which lets the roof slope down to the
      // front.
      stall.Color(WoodDark).Box({x, 0.95f, 0.3f}, {0.07f, 1.9f, 0.07f}, 0.015f);
      stall.Box({x, 0.8f, -0.42f}, {0.07f, 1.6f, 0.07f}, 0.015f);
    }
    for (int i = 0; i < 6; ++i) {
      // The strips lie 0.316 apart and are 0.318 wide; the small overlap leaves no slits in the
      // roof.
      const float x = -0.79f + 0.316f * static_cast<float>(i);
      stall.Color(i % 2 ? White : stripes);
      stall.Move({x, 1.76f, -0.08f}, Quaternion::Euler(-20, 0, 0));
      stall.Box({}, {0.318f, 0.05f, 1.05f}, 0.012f);
      // The front flap hangs straight down, so it needs a Move without the roof's tilt.
      stall.Move({x, 1.5f, -0.6f}).Box({}, {0.318f, 0.16f, 0.04f}, 0.015f);
    }
    // Puts the origin of the goods on the counter, whose top is 0.42 + 0.05 high. The goods must
    // not call Move themselves, or they would lose this offset.
    stall.Move({0, 0.47f, 0});
    goods(stall);
    return stall.Move({}).ShadeGround(0.4f, 0.3f).Build();
  });
}

void AddFountain(MeshBuilder& fountain, Color stone) {
  // The outline runs up the outside, over the rim and down inside to the floor, where the radius
  // of 0 closes it.
  const MeshBuilder::Ring basin[] = {{1.35f, 0, {1, 0}},     {1.4f, 0.35f, {1, 0.3f}},
                                     {1.32f, 0.42f, {0, 1}}, {1.16f, 0.42f, {0, 1}},
                                     {1.1f, 0.16f, {-1, 1}}, {0, 0.14f, {0, 1}}};
  fountain.Faces({stone, Lerp(stone, StoneDark, 0.4f), StoneDark}).Lathe({}, basin, 14);
  fountain.Cone({0, 0.1f, 0}, 0.24f, 0.15f, 0.85f, 0.03f, 10);
  const MeshBuilder::Ring bowl[] = {
      {0.15f, 0, {0, -1}}, {0.58f, 0.2f, {1, -0.3f}}, {0.5f, 0.2f, {0, 1}}, {0, 0.12f, {0, 1}}};
  // The bowl's foot is as wide as the top of the stem, 0.15, and starts at 0.9, a little below the
  // stem's end at 0.95.
  fountain.Lathe({0, 0.9f, 0}, bowl, 12);
}

void AddSwingFrame(MeshBuilder& swing, Color color) {
  swing.Color(color);
  for (const float x : {-1.05f, 1.05f}) {
    // The legs of a pair start 1.1 apart and meet in one point on the axis of the beam.
    for (const float z : {-0.55f, 0.55f}) swing.Capsule({x, 0, z}, {x, 1.95f, 0}, 0.05f, 0.05f, 8);
  }
  swing.Capsule({-1.1f, 1.95f, 0}, {1.1f, 1.95f, 0}, 0.055f, 0.055f, 8);
}

}  // namespace

MeshHandle LeafPile() {
  return SharedMesh("LeafPile", [] {
    MeshBuilder pile("LeafPile");
    const Color colors[] = {Orange, Lerp(Red, Wood, 0.3f), Yellow, Lerp(Orange, WoodDark, 0.35f)};
    // A low core, so that no ground shows between the leaves.
    pile.Color(Lerp(Orange, WoodDark, 0.45f)).Rock({0, 0.03f, 0}, {0.48f, 0.18f, 0.44f}, 0.2f, 31);
    for (int i = 0; i < 44; ++i) {
      const Vector3 at = OnHeap(i, 44, 0.72f, 0.26f);
      pile.Color(colors[i % 4]).Move(at + Vector3{0, 0.03f, 0}, Thrown(i));
      // Three sizes in turn, 0.085, 0.097 and 0.109, against four colours in turn, so that a pair
      // repeats after 12 leaves.
      const float size = 0.085f + 0.012f * static_cast<float>(i % 3);
      const Vector3 tip{0, 0, size}, left{-size * 0.6f, 0, 0}, right{size * 0.6f, 0, 0};
      // A leaf has no thickness, so the same kite is added in both windings to be seen from above
      // and below.
      pile.Quad(-tip, left, tip, right);
      pile.Quad(-tip, right, tip, left);
    }
    return pile.Move({}).Build();
  });
}

MeshHandle RubblePile() {
  return SharedMesh("RubblePile", [] {
    MeshBuilder pile("RubblePile");
    pile.Color(Lerp(Stone, Earth, 0.4f)).Rock({0, 0.05f, 0}, {0.55f, 0.26f, 0.5f}, 0.25f, 41);
    for (int i = 0; i < 15; ++i) {
      pile.Move(OnHeap(i, 15, 0.62f, 0.36f) + Vector3{0, 0.05f, 0}, Thrown(i));
      // Every fourth piece is a slab of plaster: 3 of the 15. The bricks between them take three
      // shades, by the same remainder.
      if (i % 4 == 3) {
        pile.Color(Plaster).Box({}, {0.26f, 0.09f, 0.22f}, 0.02f);
      } else {
        pile.Color(Lerp(Brick, WoodDark, 0.1f * static_cast<float>(i % 4)));
        pile.Box({}, {0.26f, 0.11f, 0.13f}, 0.015f);
      }
    }
    return pile.Move({}).ShadeGround(0.3f, 0.3f).Build();
  });
}

MeshHandle ScrapPile() {
  return SharedMesh("ScrapPile", [] {
    MeshBuilder pile("ScrapPile");
    const Color rust{0.72f, 0.42f, 0.27f};
    pile.Color(Iron).Rock({0, 0.04f, 0}, {0.5f, 0.22f, 0.45f}, 0.3f, 51);
    for (int i = 0; i < 9; ++i) {
      // The remainder picks colour and shape together: pale sheets, rusty bars, and drums between
      // the two, three of each.
      pile.Color(i % 3 == 0   ? Lerp(Iron, White, 0.35f)
                 : i % 3 == 1 ? rust
                              : Lerp(rust, Iron, 0.5f));
      pile.Move(OnHeap(i, 9, 0.5f, 0.3f) + Vector3{0, 0.1f, 0}, Thrown(i));
      if (i % 3 == 0) pile.Box({}, {0.42f, 0.035f, 0.32f}, 0.01f);
      if (i % 3 == 1) pile.Box({}, {0.75f, 0.07f, 0.07f}, 0.02f);
      if (i % 3 == 2) pile.Cylinder({0, -0.05f, 0}, 0.15f, 0.1f, 0.02f, 8);
    }
    return pile.Move({}).ShadeGround(0.3f, 0.3f).Build();
  });
}

MeshHandle ConcreteBlock() {
  return SharedMesh("ConcreteBlock", [] {
    MeshBuilder block("ConcreteBlock");
    block.Faces({Stone, Lerp(Stone, StoneDark, 0.5f), StoneDark});
    // This tilt also holds for the rods below, so they stay fixed in the block.
    block.Move({0, 0.36f, 0}, Quaternion::Euler(6, 20, -8)).Box({}, {1.15f, 0.68f, 0.8f}, 0.06f);
    block.Color({0.72f, 0.42f, 0.27f});
    for (const float z : {-0.22f, 0.0f, 0.2f}) {
      // The block ends at 0.575 and a rod reaches from 0.48 to 0.88, so it is rooted in the
      // concrete and sticks out by 0.3.
      block.Box({0.68f, 0.1f + z * 0.5f, z}, {0.4f, 0.04f, 0.04f}, 0.01f);
    }
    // Back to the level ground for the two lumps that have broken off.
    block.Move({}).Faces({Stone, StoneDark, StoneDark});
    block.Rock({-0.66f, 0.08f, 0.36f}, {0.24f, 0.17f, 0.2f}, 0.2f, 61);
    block.Rock({0.4f, 0.06f, -0.6f}, {0.2f, 0.13f, 0.17f}, 0.2f, 62);
    return block.ShadeGround(0.4f, 0.3f).Build();
  });
}

MeshHandle BuildPlot() {
  return Plot("BuildPlot", 2.4f);
}
MeshHandle SmallBuildPlot() {
  return Plot("SmallBuildPlot", 1.6f);
}

MeshHandle WoodStall() {
  return Stall("WoodStall", {0.45f, 0.68f, 0.36f}, [](MeshBuilder& stall) {
    for (int i = 0; i < 5; ++i) {
      // Three logs below and two above. The upper ones are shifted by 0.075, half the distance
      // between logs, and so lie in the grooves at -0.225 and -0.075.
      const float x = -0.3f + 0.15f * static_cast<float>(i % 3) + (i > 2 ? 0.075f : 0);
      stall.Color(Wood).Capsule({x, i > 2 ? 0.2f : 0.07f, -0.25f}, {x, i > 2 ? 0.2f : 0.07f, 0.25f},
                                0.07f, 0.07f, 8);
    }
  });
}
MeshHandle StoneStall() {
  return Stall("StoneStall", Blue, [](MeshBuilder& stall) {
    stall.Faces({Stone, StoneDark, StoneDark});
    for (int i = 0; i < 4; ++i) {
      stall.Rock({-0.45f + 0.3f * static_cast<float>(i), 0.09f, i % 2 ? 0.08f : -0.08f},
                 {0.16f, 0.13f, 0.14f}, 0.2f, 70 + i);
    }
  });
}
MeshHandle MetalStall() {
  return Stall("MetalStall", Red, [](MeshBuilder& stall) {
    for (int i = 0; i < 6; ++i) {
      stall.Color(Lerp(Iron, White, 0.15f + 0.1f * static_cast<float>(i % 3)));
      // Two layers of three bars. They are 0.09 high at a step of 0.1, which leaves a thin line
      // between them.
      stall.Box({-0.25f + 0.25f * static_cast<float>(i % 3), i > 2 ? 0.15f : 0.05f, 0},
                {0.22f, 0.09f, 0.36f}, 0.02f);
    }
  });
}

MeshHandle JuiceStall() {
  return Stall("JuiceStall", Orange, [](MeshBuilder& stall) {
    stall.Color(Lerp(Orange, Yellow, 0.4f)).Cylinder({0.3f, 0, 0}, 0.13f, 0.3f, 0.03f, 12);
    // The lid starts at 0.3, where the jug ends.
    stall.Color(White).Cylinder({0.3f, 0.3f, 0}, 0.1f, 0.05f, 0.01f, 12);
    for (int i = 0; i < 5; ++i) {
      stall.Color(i % 2 ? Orange : Red);
      // Fruit alternates between a back row and a front row, so that all five are seen.
      stall.Sphere({-0.5f + 0.14f * static_cast<float>(i), 0.08f, i % 2 ? 0.08f : -0.06f},
                   {0.09f, 0.09f, 0.09f}, 10);
    }
  });
}

MeshHandle BrokenMailbox() {
  return SharedMesh("BrokenMailbox", [] {
    MeshBuilder box("BrokenMailbox");
    const Quaternion lean = Quaternion::Euler(0, 0, 14);
    // Post and box count from the foot, so the turn tips the whole mailbox about the point where
    // it enters the ground.
    box.Move({}, lean).Color(Wood).Box({0, 0.5f, 0}, {0.1f, 1.05f, 0.1f}, 0.02f);
    box.Color(Lerp(Blue, StoneDark, 0.35f)).Box({0, 1.12f, 0}, {0.3f, 0.26f, 0.5f}, 0.05f);
    box.Color(Iron).Box({0, 1.1f, -0.26f}, {0.22f, 0.14f, 0.03f}, 0.01f);
    box.Color(Red).Box({0.17f, 1.18f, 0.05f}, {0.03f, 0.22f, 0.05f}, 0.01f);
    box.Move({}).Color(White);
    for (int i = 0; i < 4; ++i) {
      // With a height of 0 the letters lie flat around a point 0.3 before the post. The 0.02 lifts
      // them off the ground.
      box.Move(OnHeap(i, 4, 0.5f, 0) + Vector3{0, 0.02f, -0.3f},
               Quaternion::Euler(0, 50.0f * static_cast<float>(i), 0));
      box.Box({}, {0.2f, 0.015f, 0.13f}, 0.004f);
    }
    return box.Move({}).Build();
  });
}

MeshHandle Mailbox() {
  return SharedMesh("Mailbox", [] {
    MeshBuilder box("Mailbox");
    box.Color(Wood).Box({0, 0.5f, 0}, {0.1f, 1.05f, 0.1f}, 0.02f);
    // Post and box have the measures of the broken one, so that putting one in place of the other
    // moves nothing but the lean.
    box.Color(Blue).Box({0, 1.12f, 0}, {0.3f, 0.26f, 0.5f}, 0.05f);
    box.Color(White).Box({0, 1.12f, -0.26f}, {0.22f, 0.16f, 0.03f}, 0.01f);
    box.Color(Red).Box({0.17f, 1.28f, 0.05f}, {0.03f, 0.26f, 0.05f}, 0.01f);
    return box.Build();
  });
}

MeshHandle DryFountain() {
  return SharedMesh("DryFountain", [] {
    MeshBuilder fountain("DryFountain");
    AddFountain(fountain, Stone);
    fountain.Color(Leaf);
    for (int i = 0; i < 7; ++i) {
      // A radius of 1.0 keeps the middles of the clumps inside the basin's wall at 1.1, just above
      // its floor.
      fountain.Rock(OnHeap(i, 7, 1.0f, 0) + Vector3{0, 0.18f, 0}, {0.16f, 0.05f, 0.13f}, 0.25f, i);
    }
    return fountain.ShadeGround(0.4f, 0.3f).Build();
  });
}

MeshHandle Fountain() {
  return SharedMesh("Fountain", [] {
    MeshBuilder fountain("Fountain");
    AddFountain(fountain, White);
    fountain.Color(Lerp(Blue, White, 0.35f));
    // The water ends at 0.34, under the rim at 0.42. Its radius fits the sloping wall at that
    // height, and lower down it runs into the stone, so no gap shows.
    fountain.Cylinder({0, 0.2f, 0}, 1.14f, 0.14f, 0.01f, 14);
    // Fills the bowl up to 1.08, with the rim at 1.1.
    fountain.Cylinder({0, 1, 0}, 0.5f, 0.08f, 0.01f, 12);
    return fountain.ShadeGround(0.4f, 0.2f).Build();
  });
}

MeshHandle BrokenSwing() {
  return SharedMesh("BrokenSwing", [] {
    MeshBuilder swing("BrokenSwing");
    AddSwingFrame(swing, Lerp(Teal, StoneDark, 0.25f));
    swing.Color(Iron);
    // Ends where the left end of the fallen seat is; move the two together.
    swing.Capsule({-0.35f, 1.9f, 0}, {-0.42f, 0.5f, 0.06f}, 0.016f, 0.016f, 6);
    // The torn side: it ends in the air at 1.15, while that end of the seat is near the ground.
    swing.Capsule({0.35f, 1.9f, 0}, {0.37f, 1.15f, 0}, 0.016f, 0.016f, 6);
    swing.Move({-0.18f, 0.33f, 0.06f}, Quaternion::Euler(0, 8, -38)).Color(Red);
    swing.Box({}, {0.62f, 0.06f, 0.26f}, 0.02f);
    return swing.Move({}).Build();
  });
}

MeshHandle Swing() {
  return SharedMesh("Swing", [] {
    MeshBuilder swing("Swing");
    AddSwingFrame(swing, Teal);
    swing.Color(Iron);
    for (const float x : {-0.3f, 0.3f}) {
      // From the underside of the beam down into the seat, whose top is at 0.56.
      swing.Capsule({x, 1.9f, 0}, {x, 0.55f, 0}, 0.016f, 0.016f, 6);
    }
    swing.Color(Red).Box({0, 0.53f, 0}, {0.72f, 0.06f, 0.28f}, 0.02f);
    return swing.Build();
  });
}

MeshHandle CrowbarStump() {
  return SharedMesh("CrowbarStump", [] {
    MeshBuilder stump("CrowbarStump");
    stump.Faces({WoodLight, WoodDark, WoodDark}).Cone({0, 0, 0}, 0.4f, 0.32f, 0.38f, 0.03f, 11);
    // A ring of another tone, which rises just above the cut at 0.38 so as not to flicker with it.
    stump.Color(Lerp(WoodLight, Wood, 0.6f)).Cylinder({0, 0.365f, 0}, 0.2f, 0.022f, 0.01f, 11);
    // The bar is modelled upright around its middle and then tilted. Its lower end comes to about
    // 0.36, just inside the wood.
    stump.Move({0.02f, 0.72f, 0}, Quaternion::Euler(10, 30, 24)).Color(Red);
    stump.Capsule({0, -0.4f, 0}, {0, 0.42f, 0}, 0.035f, 0.035f, 8);
    stump.Capsule({0, 0.42f, 0}, {0.14f, 0.5f, 0}, 0.035f, 0.025f, 8);
    return stump.Move({}).ShadeGround(0.3f, 0.3f).Build();
  });
}

MeshHandle JackhammerBox() {
  return SharedMesh("JackhammerBox", [] {
    MeshBuilder box("JackhammerBox");
    box.Color(Wood).Box({0, 0.24f, 0}, {1.1f, 0.48f, 0.66f}, 0.03f);
    box.Color(WoodLight);
    for (const float x : {-0.5f, 0.5f}) box.Box({x, 0.24f, 0}, {0.1f, 0.5f, 0.7f}, 0.02f);
    // The tool is modelled upright too, and this turn of 82 degrees lays it on the lid. At 0.62
    // its body, 0.12 in radius, clears the box.
    box.Move({0, 0.62f, 0}, Quaternion::Euler(0, 25, 82));
    box.Color(Yellow).Cylinder({0, -0.1f, 0}, 0.12f, 0.5f, 0.03f, 10);
    box.Color(Iron).Cylinder({0, -0.55f, 0}, 0.035f, 0.5f, 0.01f, 8);
    box.Box({0, 0.42f, 0}, {0.42f, 0.06f, 0.06f}, 0.02f);
    return box.Move({}).ShadeGround(0.3f, 0.3f).Build();
  });
}

MeshHandle GatePosts() {
  return SharedMesh("GatePosts", [] {
    MeshBuilder posts("GatePosts");
    // The inner faces are 2.0 apart, which leaves room for two wings of 0.95.
    for (const float x : {-1.1f, 1.1f}) {
      posts.Color(White).Box({x, 0.65f, 0}, {0.2f, 1.3f, 0.2f}, 0.03f);
      posts.Color(Orange).Sphere({x, 1.38f, 0}, {0.12f, 0.12f, 0.12f}, 10);
    }
    return posts.ShadeGround(0.4f, 0.25f).Build();
  });
}

MeshHandle GateWing() {
  return SharedMesh("GateWing", [] {
    MeshBuilder wing("GateWing");
    wing.Color(Lerp(Teal, StoneDark, 0.2f));
    for (int i = 0; i < 4; ++i) {
      // Bars get shorter by 0.06 from one to the next, away from the hinge. Their middles stay at
      // 0.55, so they shrink at both ends.
      wing.Box({0.12f + 0.24f * static_cast<float>(i), 0.55f, 0},
               {0.09f, 0.95f - 0.06f * static_cast<float>(i), 0.045f}, 0.015f);
    }
    // The wing starts at x = 0 and extends to 0.95, so that turning the object swings it about its
    // edge.
    for (const float y : {0.32f, 0.72f}) wing.Box({0.48f, y, 0}, {0.94f, 0.08f, 0.09f}, 0.015f);
    return wing.ShadeGround(0.4f, 0.25f).Build();
  });
}

MeshHandle DoorPosts() {
  return SharedMesh("DoorPosts", [] {
    MeshBuilder posts("DoorPosts");
    posts.Color(Teal);
    // Leaves 2.02 between the posts, for two wings of 0.98.
    for (const float x : {-1.09f, 1.09f}) posts.Box({x, 0.55f, 0}, {0.16f, 1.1f, 0.32f}, 0.03f);
    return posts.Build();
  });
}

MeshHandle DoorWing() {
  return SharedMesh("DoorWing", [] {
    MeshBuilder wing("DoorWing");
    wing.Color(Lerp(Red, Wood, 0.35f)).Box({0.49f, 0.5f, 0}, {0.98f, 0.98f, 0.07f}, 0.02f);
    wing.Color(Lerp(Red, Wood, 0.6f));
    // The panels are 0.09 deep and the leaf 0.07, so they stand out by 0.01 on both faces.
    for (const float x : {0.27f, 0.69f}) wing.Box({x, 0.5f, 0}, {0.3f, 0.7f, 0.09f}, 0.02f);
    wing.Color(Yellow);
    // A knob on each face, far from the edge at x = 0 about which the wing turns.
    for (const float z : {-0.06f, 0.06f}) wing.Sphere({0.89f, 0.5f, z}, {0.05f, 0.05f, 0.05f}, 8);
    return wing.Build();
  });
}

MeshHandle FallenTree() {
  return SharedMesh("FallenTree", [] {
    MeshBuilder tree("FallenTree");
    // Lies along x with the thick end to the west, towards the stump that is left at -2.1.
    tree.Color(WoodDark).Capsule({-1.9f, 0.3f, 0.1f}, {1.5f, 0.34f, -0.1f}, 0.3f, 0.2f, 10);
    tree.Capsule({0.3f, 0.4f, 0}, {0.9f, 1.1f, -0.3f}, 0.1f, 0.05f, 7);
    tree.Color(Wood).Cylinder({-2.1f, 0.05f, 0.1f}, 0.2f, 0.5f, 0.05f, 8);
    const Color dry = Lerp(Leaf, Orange, 0.35f);
    tree.Faces({Lerp(dry, LeafLight, 0.4f), dry, Lerp(dry, GrassDark, 0.6f)});
    // Three clumps of different sizes around the thin end make an uneven crown.
    tree.Rock({1.7f, 0.62f, 0}, {0.85f, 0.62f, 0.85f}, 0.12f, 81);
    tree.Rock({1.1f, 0.95f, -0.5f}, {0.5f, 0.4f, 0.5f}, 0.12f, 82);
    tree.Rock({1.3f, 0.45f, 0.75f}, {0.5f, 0.42f, 0.45f}, 0.12f, 83);
    return tree.ShadeGround(0.6f, 0.3f).Build();
  });
}

MeshHandle Landslide() {
  return SharedMesh("Landslide", [] {
    MeshBuilder slide("Landslide");
    // One long mound along z carries the slide; the rocks are sunk into it or lie at its western
    // foot.
    slide.Color(Lerp(Earth, Sand, 0.2f)).Rock({0, 0.1f, 0}, {1.2f, 0.6f, 2.2f}, 0.2f, 91);
    slide.Faces({Stone, Lerp(Stone, StoneDark, 0.5f), StoneDark});
    slide.Rock({-0.2f, 0.5f, -0.9f}, {0.7f, 0.6f, 0.65f}, 0.18f, 92);
    slide.Rock({0.3f, 0.6f, 0.4f}, {0.8f, 0.7f, 0.75f}, 0.18f, 93);
    slide.Rock({-0.5f, 0.35f, 1.35f}, {0.55f, 0.5f, 0.55f}, 0.18f, 94);
    slide.Rock({-1.1f, 0.15f, 0.4f}, {0.3f, 0.24f, 0.3f}, 0.18f, 95);
    slide.Rock({-1.0f, 0.12f, -1.5f}, {0.26f, 0.2f, 0.26f}, 0.18f, 96);
    return slide.ShadeGround(0.5f, 0.3f).Build();
  });
}

MeshHandle Hedge() {
  return SharedMesh("Hedge", [] {
    MeshBuilder hedge("Hedge");
    const Color green{0.36f, 0.63f, 0.35f};
    hedge.Faces({Lerp(green, LeafLight, 0.5f), green, Lerp(green, GrassDark, 0.5f)});
    for (int i = 0; i < 4; ++i) {
      // Four clumps at -0.75, -0.25, 0.25 and 0.75 divide the length of 2 evenly.
      const float x = -0.75f + 0.5f * static_cast<float>(i);
      hedge.Rock({x, 0.42f + 0.05f * static_cast<float>(i % 2), i % 2 ? 0.05f : -0.05f},
                 {0.42f, 0.52f, 0.42f}, 0.10f, 101 + i);
    }
    return hedge.ShadeGround(0.6f, 0.35f).Build();
  });
}

MeshHandle BrokenFence() {
  return SharedMesh("BrokenFence", [] {
    MeshBuilder fence("BrokenFence");
    fence.Color(Lerp(White, Earth, 0.25f));
    fence.Move({0, 0.30f, 0.045f}, Quaternion::Euler(0, 0, -5)).Box({}, {2, 0.09f, 0.05f}, 0.015f);
    // The upper rail runs from -1 to 0.1: the rest has broken off, while the lower one keeps its
    // full 2 and sags.
    fence.Move({-0.45f, 0.66f, 0.045f}).Box({}, {1.1f, 0.09f, 0.05f}, 0.015f);
    // A pointed board seen flat: 0.16 wide, straight up to 0.82, with its tip at 0.92.
    const Vector2 picket[] = {{-0.08f, 0}, {0.08f, 0}, {0.08f, 0.82f}, {0, 0.92f}, {-0.08f, 0.82f}};
    for (const int i : {0, 1, 3, 4, 7}) {
      // The right turn is applied first and leans the picket in its own plane; then -90 degrees
      // about x stands it up.
      fence.Move({-0.875f + 0.25f * static_cast<float>(i), 0.03f, 0.02f},
                 Quaternion::Euler(-90, 0, 0) * Quaternion::Euler(0,
                                                                  i == 4   ? 16
                                                                  : i == 7 ? -8
                                                                           : 2,
                                                                  0));
      fence.Extrude(picket, 0, 0.045f, 0.012f);
    }
    fence.Move({0.5f, 0.04f, -0.4f}, Quaternion::Euler(0, 35, 0))
        .Extrude(picket, 0, 0.045f, 0.012f);
    return fence.Move({}).ShadeGround(0.4f, 0.25f).Build();
  });
}

MeshHandle Window() {
  return SharedMesh("Window", [] {
    MeshBuilder window("Window");
    const Color frame = Lerp(Teal, StoneDark, 0.15f);
    window.Color({0.48f, 0.62f, 0.72f}).Box({0, 0.95f, 0}, {1.15f, 0.66f, 0.38f}, 0.01f);
    window.Color(frame);
    for (const float y : {0.6f, 1.3f}) window.Box({0, y, 0}, {1.35f, 0.1f, 0.48f}, 0.02f);
    // 0.7 high around 0.95, so the bars end in the middle of the rails at 0.6 and 1.3.
    for (const float x : {-0.62f, 0.0f, 0.62f})
      window.Box({x, 0.95f, 0}, {0.09f, 0.7f, 0.45f}, 0.02f);
    return window.Build();
  });
}

MeshHandle WindowBoards() {
  return SharedMesh("WindowBoards", [] {
    MeshBuilder boards("WindowBoards");
    boards.Color(Wood);
    boards.Move({0, 0.88f, -0.25f}, Quaternion::Euler(0, 0, 12))
        .Box({}, {1.5f, 0.15f, 0.04f}, 0.01f);
    // The boards differ in slope, tone and length, so that they look nailed up in haste.
    boards.Color(Lerp(Wood, WoodDark, 0.4f));
    boards.Move({0, 1.08f, -0.28f}, Quaternion::Euler(0, 0, -9))
        .Box({}, {1.45f, 0.14f, 0.04f}, 0.01f);
    return boards.Move({}).Build();
  });
}

MeshHandle SaleSign() {
  return SharedMesh("SaleSign", [] {
    MeshBuilder sign("SaleSign");
    sign.Color(Wood).Box({0, 0.6f, 0}, {0.09f, 1.2f, 0.09f}, 0.02f);
    sign.Move({0.03f, 1.12f, -0.07f}, Quaternion::Euler(0, 0, -5));
    sign.Color(White).Box({}, {0.95f, 0.62f, 0.05f}, 0.02f);
    // A house, sold: nobody has to read.
    sign.Color(Red).Box({0, -0.1f, -0.03f}, {0.3f, 0.22f, 0.03f}, 0.005f);
    sign.Triangle({-0.24f, 0.01f, -0.045f}, {0, 0.23f, -0.045f}, {0.24f, 0.01f, -0.045f});
    sign.Color(White).Box({0, -0.14f, -0.045f}, {0.09f, 0.14f, 0.02f}, 0.002f);
    return sign.Move({}).Build();
  });
}

MeshHandle Street() {
  return SharedMesh("Street", [] {
    MeshBuilder street("Street");
    street.Color({0.55f, 0.57f, 0.63f}).Box({0, 0, -2.3f}, {60, 0.03f, 4.6f}, 0);
    for (int i = 0; i < 60; ++i) {
      const float x = -29.5f + static_cast<float>(i);
      street.Color(i % 2 ? Stone : Lerp(Stone, White, 0.4f));
      street.Box({x, 0.04f, 0}, {0.98f, 0.14f, 0.3f}, 0.03f);
      // The remainder runs 0, 3, 2, 1, so neighbouring slabs differ in tone, between 0.55 and 0.73
      // of Stone.
      street.Color(Lerp(Sand, Stone, 0.55f + 0.06f * static_cast<float>((i * 7) % 4)));
      street.Box({x, 0.02f, 0.75f}, {0.97f, 0.05f, 1.15f}, 0.02f);
      street.Color(White);
      if (i % 3 == 0) street.Box({x, 0.02f, -2.4f}, {1.3f, 0.02f, 0.14f}, 0);
    }
    return street.Build();
  });
}

}  // namespace content
