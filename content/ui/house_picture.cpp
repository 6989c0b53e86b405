/*
 * Paints a house being built, with sky, hills, trees and a path, from plain boxes, discs, lines
 * and triangles. No state is kept between frames: progress decides how far each part of the house
 * has come, and the time since startup moves clouds, rays, leaves and smoke. Paint goes from back
 * to front, and since later shapes cover earlier ones, the order of the calls is the layering.
 * Heights grow upwards, and nearly everything but the sky is placed relative to the middle of the
 * house's floor.
 */
#include "content/ui/house_picture.h"

#include <array>
#include <cmath>

#include "content/palette.h"
#include "engine/gfx/draw_list.h"
#include "engine/time.h"

namespace content {

using engine::BoxStyle;
using engine::Color;
using engine::DrawList;
using engine::Rect;
using engine::Vector2;
using namespace palette;

namespace {

constexpr Color Roof{0.90f, 0.42f, 0.33f};
constexpr Color RoofDark{0.72f, 0.29f, 0.26f};
constexpr Color BrickDark{0.74f, 0.40f, 0.32f};
constexpr Color SandDark{0.82f, 0.71f, 0.53f};
constexpr Color Frame{0.99f, 0.97f, 0.93f};

// Draws with the middle of the house's floor as origin.
struct Brush {
  // Held by reference: a brush serves a single painting and must not outlive the list.
  DrawList& list;
  Vector2 origin;

  // x and y are the lower left corner, seen from the origin.
  void Box(float x, float y, float width, float height, Color top, Color bottom, float radius) {
    list.Box({origin.x + x, origin.y + y, width, height}, BoxStyle(top, bottom, radius));
  }
  void Box(float x, float y, float width, float height, Color color, float radius = 0) {
    Box(x, y, width, height, color, color, radius);
  }
  void Disc(Vector2 centre, float radius, Color color, float softness = 0) {
    // A box whose radius is half its side is a disc.
    list.Box({origin.x + centre.x - radius, origin.y + centre.y - radius, 2 * radius, 2 * radius},
             BoxStyle(color, radius, softness));
  }
  void Line(Vector2 from, Vector2 to, float width, Color color) {
    list.Line(origin + from, origin + to, width, color);
    // Round ends.
    Disc(from, width / 2, color);
    Disc(to, width / 2, color);
  }
  void Triangle(Vector2 a, Vector2 b, Vector2 c, Color color) {
    const std::array<engine::Corner, 3> corners{
        {{origin + a, {}, color}, {origin + b, {}, color}, {origin + c, {}, color}}};
    list.Triangles(corners);
  }
};

// How far one part of the work is done.
float Part(float progress, float from, float to) {
  // Runs from 0 at from to 1 at to and stays there on either side. The walls go from 0.02 to 0.40,
  // so a progress of 0.21 gives 0.19 / 0.38 = 0.5. from and to must differ.
  return engine::Clamp01((progress - from) / (to - from));
}
// Lands with a bounce.
float Pop(float part) {
  // Runs from 0 to 1. The cube makes it start fast and settle slowly; the sine pushes it ahead in
  // the first half and holds it back in the second. Halfway the sine is 0 and the result is 0.875.
  return part <= 0
             ? 0
             : 1 + 0.18f * std::sin(part * 2 * engine::Pi) * (1 - part) - std::pow(1 - part, 3);
}

void PaintSky(DrawList& list, Rect rect, float time) {
  list.Box(rect, BoxStyle({0.38f, 0.74f, 0.96f}, {0.86f, 0.95f, 0.98f}, 0));
  const Vector2 sun{rect.Center().x, rect.Center().y + 60};
  Brush brush{list, sun};
  constexpr int Rays = 14;
  const float length = rect.height;
  for (int i = 0; i < Rays; ++i) {
    // The rays are 2 Pi / 14 apart but only Pi / 14 wide, so light and gap take turns. The term
    // with the time turns them slowly, once in about 126 seconds.
    const float angle = 2 * engine::Pi * static_cast<float>(i) / Rays + time * 0.05f;
    const auto at = [&](float turn) { return Vector2{std::cos(turn), std::sin(turn)} * length; };
    brush.Triangle({}, at(angle), at(angle + engine::Pi / Rays), {1, 1, 0.92f, 0.16f});
  }
  brush.Disc({0, 0}, 460, {1, 0.97f, 0.80f, 0.8f}, 600);

  struct Cloud {
    float x, y, size, speed;
  };
  for (const Cloud& cloud :
       {Cloud{80, 0.80f, 1, 9}, {420, 0.90f, 0.75f, 14}, {700, 0.66f, 0.6f, 7}}) {
    // A cloud runs from 180 left of the rect to 180 right of it and then starts over. The largest
    // one reaches only 90 to each side, so it is out of sight when it jumps back.
    const float way = rect.width + 360;
    const float x = rect.x - 180 + std::fmod(cloud.x + time * cloud.speed, way);
    Brush puff{list, {x, rect.y + rect.height * cloud.y}};
    const float size = cloud.size;
    const Color white{1, 1, 1, 0.92f};
    puff.Box(-90 * size, -26 * size, 180 * size, 52 * size, white, 26 * size);
    puff.Disc({-30 * size, 18 * size}, 40 * size, white);
    puff.Disc({26 * size, 26 * size}, 50 * size, white);
  }
}

void PaintTree(Brush& brush, Vector2 foot, float size, float time) {
  // The position shifts the phase, so that the trees do not sway in step. The trunk stands still,
  // and the highest leaves swing 1.3 times as far.
  const float sway = std::sin(time * 1.3f + foot.x) * 3 * size;
  brush.Box(foot.x - 9 * size, foot.y, 18 * size, 90 * size, WoodDark, 6);
  brush.Disc({foot.x + sway, foot.y + 120 * size}, 62 * size, Leaf);
  brush.Disc({foot.x - 34 * size + sway, foot.y + 92 * size}, 40 * size, Leaf);
  brush.Disc({foot.x + 14 * size + sway * 1.3f, foot.y + 138 * size}, 38 * size, LeafLight);
}

void PaintScaffold(Brush& brush, float strength) {
  const Color wood = WoodLight.WithAlpha(strength), dark = WoodDark.WithAlpha(strength);
  for (const float x : {-176.0f, 176.0f}) brush.Line({x, 0}, {x, 250}, 11, dark);
  for (const float y : {92.0f, 184.0f}) brush.Box(-196, y, 392, 14, wood, 4);
  brush.Line({-176, 12}, {-120, 92}, 7, dark);
  brush.Line({176, 12}, {120, 92}, 7, dark);
}

// What the walls are made of: it gets less while they grow.
void PaintSupplies(Brush& brush, float left) {
  for (int row = 0; row < 4; ++row) {
    for (int i = 0; i < 4 - row; ++i) {
      // Rows vanish from the top: with left at 0.5, rows 0 and 1 remain, 7 of the 10 bricks. left
      // may be negative, and then nothing is drawn.
      if (static_cast<float>(row) >= 4 * left) continue;
      const float x = -128 + 36 * static_cast<float>(i) + 18 * static_cast<float>(row);
      brush.Box(x, 22 + 19 * static_cast<float>(row), 34, 17, Brick, BrickDark, 4);
    }
  }
  for (int i = 0; i < 3; ++i) {
    if (static_cast<float>(i) >= 3 * left) continue;
    const float row = static_cast<float>(i);
    brush.Box(24 + 6 * row, 22 + 15 * row, 108 - 8 * row, 13, WoodLight, Wood, 4);
  }
}

void PaintWindow(Brush& brush, Vector2 centre, float size, bool lit) {
  // A size of 0, before the windows' turn has come, draws nothing. At size 1 the frame is 68 wide
  // and the glass 54.
  const float half = 34 * size;
  if (half <= 0) return;
  brush.Box(centre.x - half, centre.y - half, 2 * half, 2 * half, Frame, 10 * size);
  const float glass = half - 7 * size;
  const Color light = lit ? Color{1, 0.88f, 0.5f} : Color{0.62f, 0.86f, 0.95f};
  brush.Box(centre.x - glass, centre.y - glass, 2 * glass, 2 * glass, light,
            light * Color{0.86f, 0.9f, 0.92f, 1}, 5 * size);
  brush.Box(centre.x - 3 * size, centre.y - glass, 6 * size, 2 * glass, Frame);
  brush.Box(centre.x - glass, centre.y - 3 * size, 2 * glass, 6 * size, Frame);
  brush.Box(centre.x - half - 6 * size, centre.y - half - 8 * size, 2 * half + 12 * size, 12 * size,
            WoodLight, 5 * size);
}

void PaintHouse(Brush& brush, float progress, float time) {
  // The stages of the work, as shares of progress. The roof waits for the finished walls, while
  // windows, door and garden each begin a little before the previous stage ends.
  const float walls = Part(progress, 0.02f, 0.40f);
  const float roof = Part(progress, 0.40f, 0.62f);
  const float windows = Pop(Part(progress, 0.60f, 0.74f));
  const float door = Pop(Part(progress, 0.70f, 0.84f));
  const float garden = Pop(Part(progress, 0.80f, 0.95f));
  const bool done = progress > 0.93f;

  brush.list.Box({brush.origin.x - 220, brush.origin.y - 26, 440, 44},
                 BoxStyle({0.15f, 0.3f, 0.1f, 0.3f}, 22, 30));
  if (done) {
    for (int i = 0; i < 4; ++i) {
      // Four puffs, a quarter of a life apart, each living about 2.9 seconds. A puff is fully
      // faded when its age falls back to 0, so the jump down to the chimney is not seen.
      const float age = std::fmod(time * 0.35f + static_cast<float>(i) * 0.25f, 1.0f);
      brush.Disc({88 + 26 * age + 8 * std::sin(age * 6), 300 + 120 * age}, 12 + 20 * age,
                 {1, 1, 1, 0.7f * (1 - age)});
    }
  }
  // The chimney is at full height when the roof is at 0.625. It is painted before the roof, which
  // then covers its lower part.
  if (roof > 0)
    brush.Box(66, 150, 44, 150 * std::min(1.0f, roof * 1.6f), Brick,
              Brick * Color{0.85f, 0.8f, 0.8f, 1}, 6);
  // Before the walls, so it stands behind them; it fades once the roof is on.
  PaintScaffold(brush, 1 - Part(progress, 0.62f, 0.72f));

  // The supplies are used up when the walls are half done, at a progress of 0.21.
  PaintSupplies(brush, 1 - 2 * walls);
  const float height = 180 * walls;
  if (height > 4) {
    brush.Box(-140, 10, 280, height, Plaster, Plaster * Color{0.95f, 0.9f, 0.84f, 1}, 4);
    // The row being laid.
    if (walls < 1) {
      // Seven bricks of 40 cover the wall's width of 280. They start 8 below its top edge, and
      // every other one is lower, which makes the edge look unfinished.
      for (int i = 0; i < 7; ++i) {
        const float x = -140 + 40 * static_cast<float>(i);
        brush.Box(x + 1, 10 + height - 8, 38, 18 * ((i % 2) ? 1.0f : 0.6f), Brick, 3);
      }
    }
  }
  // After the walls, which begin at 10, so that the stone hides their lower edge.
  brush.Box(-152, 0, 304, 22, Stone, StoneDark, 6);

  if (roof > 0) {
    // The roof comes down from 170 above its place and slows as it lands: at half of its stage it
    // is still 42.5 up. At rest it starts at 176, a little below the wall's top at 190, which
    // leaves no gap.
    const float lift = 170 * std::pow(1 - roof, 2.0f);
    const float y = 176 + lift;
    const Vector2 left{-176, y}, right{176, y}, top{0, y + 138};
    brush.Triangle(left, right, top, Roof);
    brush.Triangle({0, y}, right, top, Roof * Color{0.93f, 0.9f, 0.9f, 1});
    brush.Line(left, right, 16, RoofDark);
    brush.Line(left, top, 20, RoofDark);
    brush.Line(right, top, 20, RoofDark);
    brush.Disc({0, y + 54}, 26, Frame);
    brush.Disc({0, y + 54}, 18, done ? Color{1, 0.88f, 0.5f} : Color{0.62f, 0.86f, 0.95f});
  }
  PaintWindow(brush, {-82, 106}, windows, done);
  PaintWindow(brush, {82, 106}, windows, done);
  if (door > 0) {
    // The lower edge stays at 18 for any size, so the door grows up from the floor.
    brush.Box(-38 * door, 18, 76 * door, 124 * door, Frame, 20 * door);
    brush.Box(-29 * door, 18, 58 * door, 114 * door, Teal, Teal * Color{0.8f, 0.86f, 0.9f, 1},
              15 * door);
    brush.Disc({17 * door, 70 * door}, 5 * door, Yellow);
  }
  if (garden > 0) {
    // The same bushes and flowers on both sides, mirrored. Their centres are fixed and only the
    // radii grow.
    for (const float side : {-1.0f, 1.0f}) {
      brush.Disc({side * 132, 16}, 30 * garden, Leaf);
      brush.Disc({side * 96, 10}, 22 * garden, LeafLight);
      brush.Disc({side * 168, 8}, 22 * garden, LeafLight);
      brush.Disc({side * 122, 28}, 7 * garden, Pink);
      brush.Disc({side * 146, 20}, 7 * garden, Yellow);
      brush.Disc({side * 100, 16}, 6 * garden, White);
    }
  }
}

}  // namespace

void HousePicture::Paint(DrawList& list, Rect rect) const {
  // The remainder is taken in double, before the cast: a float counting all the seconds since
  // startup would get too coarse for smooth movement. The time starts over once an hour.
  const float time = static_cast<float>(std::fmod(engine::Time::SinceStartup(), 3600.0));
  PaintSky(list, rect, time);

  const Vector2 centre = rect.Center();
  // The finished house is 314 high up to the tip of the roof, so a floor 150 below the centre puts
  // it about in the middle.
  Brush brush{list, {centre.x, centre.y - 150}};
  const float wide = rect.width;
  // Only the tops of these huge discs are seen, as hills: -900 + 1040 puts the left one's top at
  // 140, the right one's is at 110.
  brush.Disc({-0.42f * wide, -900}, 1040, {0.72f, 0.87f, 0.58f});
  brush.Disc({0.5f * wide, -1060}, 1170, {0.64f, 0.83f, 0.50f});
  // Before the ground, which then covers the feet of the trunks.
  PaintTree(brush, {-262, 2}, 1, time);
  PaintTree(brush, {270, 0}, 0.8f, time);
  // The disc's top is at 22 whatever its radius. The radius grows with the width to keep the
  // ground nearly flat: on a rect 1600 wide it is 3200, and the ground drops by only about 102
  // towards the edges.
  const float ground = std::max(2600.0f, 2 * rect.width);
  brush.Disc({0, 22 - ground}, ground, Grass);
  const Rect front{rect.x, rect.y, rect.width, 0.3f * rect.height};
  list.Box(front, BoxStyle(GrassDark.WithAlpha(0), GrassDark, 0));
  // A path to the door.
  for (int i = 0; i < 4; ++i) {
    // Each slab is lower, wider and thicker than the one before, from 84 to 150 wide, so the path
    // seems to come closer.
    const float step = static_cast<float>(i);
    const float width = 84 + 22 * step;
    brush.Box(-width / 2 + 5 * std::sin(step * 2), -44 - 48 * step, width, 26 + 4 * step, Sand,
              SandDark, 16);
  }
  PaintHouse(brush, progress, time);
}

}  // namespace content
