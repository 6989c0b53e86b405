/*
 * Models the things along the street out of simple solids, in code. Every function hands
 * SharedMesh a name and a recipe that fills a builder, and returns the handle it gets. The models
 * stand around the origin, with y = 0 as the ground. In a recipe, a colour or a Move holds for the
 * parts that follow until the next one, so the order of the calls matters.
 */
#include "content/level/street_props.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::SharedMesh;
using engine::Vector2;
using namespace palette;

MeshHandle Hedge() {
  return SharedMesh("Hedge", [](MeshBuilder& hedge) {
    const Color green{0.36f, 0.63f, 0.35f};
    hedge.Faces({Lerp(green, LeafLight, 0.5f), green, Lerp(green, GrassDark, 0.5f)});
    for (int i = 0; i < 4; ++i) {
      const float x = -0.75f + 0.5f * static_cast<float>(i);
      // Neighbours differ by 0.05 in height and by 0.1 in depth, and each has a number of its own,
      // so that the row doesn't look copied.
      hedge.Rock({x, 0.42f + 0.05f * static_cast<float>(i % 2), i % 2 ? 0.05f : -0.05f},
                 {0.42f, 0.52f, 0.42f}, 0.10f, 101 + i);
    }
    hedge.ShadeGround(0.6f, 0.35f);
  });
}

MeshHandle BrokenFence() {
  return SharedMesh("BrokenFence", [](MeshBuilder& fence) {
    fence.Color(Lerp(White, Earth, 0.25f));
    fence.Move({0, 0.30f, 0.045f}, Quaternion::Euler(0, 0, -5)).Box({}, {2, 0.09f, 0.05f}, 0.015f);
    fence.Move({-0.45f, 0.66f, 0.045f}).Box({}, {1.1f, 0.09f, 0.05f}, 0.015f);
    const Vector2 picket[] = {{-0.08f, 0}, {0.08f, 0}, {0.08f, 0.82f}, {0, 0.92f}, {-0.08f, 0.82f}};
    // Of eight places, 0.25 apart, 2, 5 and 6 stay empty. Number 4 leans by 16 degrees and number
    // 7 by 8 the other way.
    for (const int i : {0, 1, 3, 4, 7}) {
      fence.Move({-0.875f + 0.25f * static_cast<float>(i), 0.03f, 0.02f},
                 Quaternion::Euler(-90, 0, 0) * Quaternion::Euler(0,
                                                                  i == 4   ? 16
                                                                  : i == 7 ? -8
                                                                           : 2,
                                                                  0));
      fence.Extrude(picket, 0, 0.045f, 0.012f);
    }
    // One picket lies in the grass: without the turn by -90 degrees its outline stays flat.
    fence.Move({0.5f, 0.04f, -0.4f}, Quaternion::Euler(0, 35, 0))
        .Extrude(picket, 0, 0.045f, 0.012f);
    fence.ShadeGround(0.4f, 0.25f);
  });
}

MeshHandle Window() {
  return SharedMesh("Window", [](MeshBuilder& window) {
    const Color frame = Lerp(Teal, StoneDark, 0.15f);
    // Glass, bars and frame are 0.38, 0.45 and 0.48 deep, so that no two of them share a surface
    // and flicker.
    window.Color({0.48f, 0.62f, 0.72f}).Box({0, 0.95f, 0}, {1.15f, 0.66f, 0.38f}, 0.01f);
    window.Color(frame);
    for (const float y : {0.6f, 1.3f}) window.Box({0, y, 0}, {1.35f, 0.1f, 0.48f}, 0.02f);
    for (const float x : {-0.62f, 0.0f, 0.62f})
      window.Box({x, 0.95f, 0}, {0.09f, 0.7f, 0.45f}, 0.02f);
  });
}

MeshHandle WindowBoards() {
  return SharedMesh("WindowBoards", [](MeshBuilder& boards) {
    boards.Color(Wood);
    boards.Move({0, 0.88f, -0.25f}, Quaternion::Euler(0, 0, 12))
        .Box({}, {1.5f, 0.15f, 0.04f}, 0.01f);
    boards.Color(Lerp(Wood, WoodDark, 0.4f));
    // 0.03 further out than the first board, because the two cross.
    boards.Move({0, 1.08f, -0.28f}, Quaternion::Euler(0, 0, -9))
        .Box({}, {1.45f, 0.14f, 0.04f}, 0.01f);
  });
}

MeshHandle SaleSign() {
  return SharedMesh("SaleSign", [](MeshBuilder& sign) {
    sign.Color(Wood).Box({0, 0.6f, 0}, {0.09f, 1.2f, 0.09f}, 0.02f);
    // What follows counts from the middle of the tilted board, so the picture leans along with it.
    sign.Move({0.03f, 1.12f, -0.07f}, Quaternion::Euler(0, 0, -5));
    sign.Color(White).Box({}, {0.95f, 0.62f, 0.05f}, 0.02f);
    // A house, sold: nobody has to read.
    sign.Color(Red).Box({0, -0.1f, -0.03f}, {0.3f, 0.22f, 0.03f}, 0.005f);
    // Lies on the front of the red box, at -0.045. It has one winding and so faces one way, unlike
    // the boxes around it.
    sign.Triangle({-0.24f, 0.01f, -0.045f}, {0, 0.23f, -0.045f}, {0.24f, 0.01f, -0.045f});
    sign.Color(White).Box({0, -0.14f, -0.045f}, {0.09f, 0.14f, 0.02f}, 0.002f);
  });
}

MeshHandle Street() {
  return SharedMesh("Street", [](MeshBuilder& street) {
    street.Color({0.55f, 0.57f, 0.63f}).Box({0, 0, -2.3f}, {60, 0.03f, 4.6f}, 0);
    // No grass between the slabs.
    street.Color(StoneDark).Box({0, 0.005f, 0.6f}, {60, 0.05f, 1.44f}, 0);
    for (int i = 0; i < 60; ++i) {
      // Pieces one unit apart, from -29.5 to 29.5, fill the 60 units from -30 to 30.
      const float x = -29.5f + static_cast<float>(i);
      street.Color(i % 2 ? Stone : Lerp(Stone, White, 0.4f));
      street.Box({x, 0.04f, 0}, {0.98f, 0.14f, 0.3f}, 0.03f);
      street.Color(Lerp(Sand, Stone, 0.55f + 0.06f * static_cast<float>((i * 7) % 4)));
      street.Box({x, 0.02f, 0.75f}, {0.97f, 0.05f, 1.15f}, 0.02f);
      street.Color(White);
      // A dash of 1.3 at every third piece leaves gaps of 1.7.
      if (i % 3 == 0) street.Box({x, 0.02f, -2.4f}, {1.3f, 0.02f, 0.14f}, 0);
    }
  });
}

}  // namespace content
