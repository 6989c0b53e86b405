/*
 * Shapes the plots on which buildings rise and the market stalls. Plot and Stall hold what the
 * variants share; the public functions pass a name and a size, or a name, a colour and a function
 * that lays out the goods. Stall puts the origin on the counter before it calls that function, so
 * goods are measured from the counter's top and not from the ground.
 */
#include "content/buildings/site_models.h"

#include <functional>

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using namespace palette;

namespace {

// Name and size belong together: another size needs another name. The lambda refers to the
// arguments, so it is good only while this function runs.
MeshHandle Plot(const char* name, float size) {
  return SharedMesh(name, [&](MeshBuilder& plot) {
    const float half = size / 2;
    plot.Color(Lerp(Earth, Sand, 0.45f)).Box({0, 0.01f, 0}, {size, 0.05f, size}, 0.02f);
    // A dashed border, as on a plan.
    plot.Color(White);
    // One dash for every 0.4, so 2.4 gives six and 1.6 gives four. A plot smaller than 0.4 gets
    // none, and the division below is never reached.
    const int dashes = static_cast<int>(size / 0.4f);
    for (int i = 0; i < dashes; ++i) {
      // The middle of each dash's share of the side. At 2.4 they lie at -1.0, -0.6 and so on to
      // 1.0, the same distance from both corners.
      const float along = (static_cast<float>(i) + 0.5f) * size / static_cast<float>(dashes) - half;
      for (const float side : {-half + 0.1f, half - 0.1f}) {
        plot.Box({along, 0.04f, side}, {0.22f, 0.03f, 0.06f}, 0.01f);
        plot.Box({side, 0.04f, along}, {0.06f, 0.03f, 0.22f}, 0.01f);
      }
    }
    for (const float x : {-half, half}) {
      for (const float z : {-half, half}) {
        plot.Color(Wood).Box({x, 0.2f, z}, {0.07f, 0.45f, 0.07f}, 0.015f);
        // A band a little thicker and higher than the post, so that it covers the top instead of
        // lying in the same planes.
        plot.Color(Orange).Box({x, 0.4f, z}, {0.085f, 0.09f, 0.085f}, 0.015f);
      }
    }
  });
}

// Goods before a striped roof.
MeshHandle Stall(const char* name, Color stripes, const std::function<void(MeshBuilder&)>& goods) {
  return SharedMesh(name, [&](MeshBuilder& stall) {
    stall.Color(WoodLight).Box({0, 0.42f, 0}, {1.7f, 0.1f, 0.7f}, 0.02f);
    stall.Color(Wood).Box({0, 0.2f, 0}, {1.6f, 0.4f, 0.58f}, 0.02f);
    for (const float x : {-0.8f, 0.8f}) {
      // Posts are 1.9 high behind and 1.6 in front, which fits the roof's slope of 20 degrees;
      // change them together.
      stall.Color(WoodDark).Box({x, 0.95f, 0.3f}, {0.07f, 1.9f, 0.07f}, 0.015f);
      stall.Box({x, 0.8f, -0.42f}, {0.07f, 1.6f, 0.07f}, 0.015f);
    }
    for (int i = 0; i < 6; ++i) {
      // Six stripes at steps of 0.316, from -0.79 to 0.79. Each is 0.318 wide, so neighbours
      // overlap slightly and leave no gap.
      const float x = -0.79f + 0.316f * static_cast<float>(i);
      stall.Color(i % 2 ? White : stripes);
      stall.Move({x, 1.76f, -0.08f}, Quaternion::Euler(-20, 0, 0));
      stall.Box({}, {0.318f, 0.05f, 1.05f}, 0.012f);
      stall.Move({x, 1.5f, -0.6f}).Box({}, {0.318f, 0.16f, 0.04f}, 0.015f);
    }
    // The counter's top: its middle at 0.42 and half its thickness of 0.1.
    stall.Move({0, 0.47f, 0});
    goods(stall);
    stall.ShadeGround(0.4f, 0.3f);
  });
}

}  // namespace

MeshHandle BuildPlot() {
  return Plot("BuildPlot", 2.4f);
}

MeshHandle SmallBuildPlot() {
  return Plot("SmallBuildPlot", 1.6f);
}

MeshHandle WoodStall() {
  return Stall("WoodStall", {0.45f, 0.68f, 0.36f}, [](MeshBuilder& stall) {
    for (int i = 0; i < 5; ++i) {
      // Three logs below and two above, moved by half a step to lie in the grooves: the fourth is
      // at -0.225, between those at -0.3 and -0.15.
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
      // Two layers of three bars. The fifth, with i = 4, lies in the middle of the upper layer, at
      // x 0 and height 0.15.
      stall.Box({-0.25f + 0.25f * static_cast<float>(i % 3), i > 2 ? 0.15f : 0.05f, 0},
                {0.22f, 0.09f, 0.36f}, 0.02f);
    }
  });
}

MeshHandle JuiceStall() {
  return Stall("JuiceStall", Orange, [](MeshBuilder& stall) {
    stall.Color(Lerp(Orange, Yellow, 0.4f)).Cylinder({0.3f, 0, 0}, 0.13f, 0.3f, 0.03f, 12);
    stall.Color(White).Cylinder({0.3f, 0.3f, 0}, 0.1f, 0.05f, 0.01f, 12);
    for (int i = 0; i < 5; ++i) {
      stall.Color(i % 2 ? Orange : Red);
      // Fruits are 0.18 thick but only 0.14 apart, so they alternate between front and back to
      // keep from running into each other.
      stall.Sphere({-0.5f + 0.14f * static_cast<float>(i), 0.08f, i % 2 ? 0.08f : -0.06f},
                   {0.09f, 0.09f, 0.09f}, 10);
    }
  });
}

}  // namespace content
