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
  return SharedMesh("LeafPile", [] {
    MeshBuilder pile("LeafPile");
    const Color colors[] = {Orange, Lerp(Red, Wood, 0.3f), Yellow, Lerp(Orange, WoodDark, 0.35f)};
    pile.Color(Lerp(Orange, WoodDark, 0.45f)).Rock({0, 0.03f, 0}, {0.48f, 0.18f, 0.44f}, 0.2f, 31);
    for (int i = 0; i < 44; ++i) {
      const Vector3 at = OnHeap(i, 44, 0.72f, 0.26f);
      pile.Color(colors[i % 4]).Move(at + Vector3{0, 0.03f, 0}, Thrown(i));
      const float size = 0.085f + 0.012f * static_cast<float>(i % 3);
      const Vector3 tip{0, 0, size}, left{-size * 0.6f, 0, 0}, right{size * 0.6f, 0, 0};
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
    block.Move({0, 0.36f, 0}, Quaternion::Euler(6, 20, -8)).Box({}, {1.15f, 0.68f, 0.8f}, 0.06f);
    block.Color({0.72f, 0.42f, 0.27f});
    for (const float z : {-0.22f, 0.0f, 0.2f}) {
      block.Box({0.68f, 0.1f + z * 0.5f, z}, {0.4f, 0.04f, 0.04f}, 0.01f);
    }
    block.Move({}).Faces({Stone, StoneDark, StoneDark});
    block.Rock({-0.66f, 0.08f, 0.36f}, {0.24f, 0.17f, 0.2f}, 0.2f, 61);
    block.Rock({0.4f, 0.06f, -0.6f}, {0.2f, 0.13f, 0.17f}, 0.2f, 62);
    return block.ShadeGround(0.4f, 0.3f).Build();
  });
}

}  // namespace content
