/*
 * Makes the shell of a house, and the bare surfaces that rooms show before they are renovated. A
 * wall is modelled along x around its middle with its visible side to -z, and MiddleOf and
 * RotationOf bring it to its place; drawing and SplitWall share this frame. Irregular details come
 * from Dice, seeded by places instead of a clock. Walls::Configure checks its options first, then
 * builds one mesh for everything and separate navigation boxes for the foundation and the walls.
 */
#include "content/level/house_parts.h"

#include <random>

#include "content/palette.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/transform.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

// The wall's own face lies at -0.11; Front is 0.02 before it, so that what covers the wall isn't
// hidden inside it.
constexpr float Thickness = 0.22f, Front = -Thickness / 2 - 0.02f;

// Draws that are the same each time the level is built.
class Dice {
 public:
  // The place makes the seed: (3, 2) gives 291 + 778 = 1069, and so 10691. The 1 keeps the seed
  // above 0 for a place at the origin.
  explicit Dice(Vector2 place)
      : _random(1 + engine::ToInt32(std::abs(place.x * 97 + place.y * 389) * 10)) {}
  float Next(float from, float to) {
    return from + (to - from) * static_cast<float>(_random() % 10000) / 10000;
  }
  // Uses up a draw, so adding or removing a call changes everything drawn after it.
  bool Chance(float part) { return Next(0, 1) < part; }

 private:
  std::minstd_rand _random;
};

Vector3 MiddleOf(const WallLine& wall) {
  return {(wall.from.x + wall.to.x) / 2, FloorHeight, (wall.from.y + wall.to.y) / 2};
}
Quaternion RotationOf(const WallLine& wall) {
  const Vector2 way = wall.to - wall.from;
  // Walls follow the axes: the longer component decides, and swapping "from" and "to" doesn't turn
  // the visible side round.
  return Quaternion::Euler(0, std::abs(way.x) > std::abs(way.y) ? 0 : -90, 0);
}
// Along x, from the middle of the wall, standing on the floor; its visible side faces -z.
void MoveToWall(MeshBuilder& mesh, const WallLine& wall) {
  mesh.Move(MiddleOf(wall), RotationOf(wall));
}

// Where plaster has come off: a few rows of bricks, none above the other.
void AddBricks(MeshBuilder& mesh, Dice& dice, float x, float y, float z, int rows) {
  for (int row = 0; row < rows; ++row) {
    // Two to four bricks, since the draw is cut down to 1, 2 or 3.
    const int count = 1 + static_cast<int>(dice.Next(1, 3.4f));
    // Odd rows are shifted by 0.14, about half the 0.29 from brick to brick, so that the joints
    // don't line up.
    const float shift = (row % 2 ? 0.14f : 0) - 0.15f * static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
      mesh.Color(Lerp(Brick, WoodDark, dice.Next(0, 0.35f)));
      mesh.Box({x + shift + 0.29f * static_cast<float>(i), y + 0.145f * static_cast<float>(row), z},
               {0.27f, 0.125f, 0.05f}, 0.015f);
    }
  }
}

}  // namespace

void ExpectNear(const std::vector<WallLine>& walls) {
  for (const WallLine& wall : walls) {
    // The height is wrapped in a vector to pass through the same limit as the ends.
    for (const Vector2 end : {wall.from, wall.to, {0, wall.height}}) ExpectNear(end);
  }
}

std::shared_ptr<engine::Mesh> BarePlaster(const std::vector<WallLine>& walls) {
  MeshBuilder mesh("BarePlaster");
  const Color bare = Lerp(Plaster, Stone, 0.15f);
  for (const WallLine& wall : walls) {
    // Shorter by a wall's thickness, to end where the crossing walls begin, and 0.08 lower than
    // the wall's top.
    const float length = wall.Length() - Thickness, high = wall.height - 0.08f;
    Dice dice(wall.from - wall.to);
    MoveToWall(mesh, wall);
    mesh.Color(bare).Box({0, high / 2, Front}, {length, high, 0.04f}, 0.01f);
    int patch = 0;
    for (float x = 0.3f - length / 2; x < length / 2 - 0.2f; x += dice.Next(0.35f, 0.6f)) {
      // Reads the counter before Rock raises it below, so the first patch is Earth and the next
      // StoneDark.
      mesh.Color(Lerp(bare, patch % 2 ? StoneDark : Earth, dice.Next(0.3f, 0.5f)));
      mesh.Rock({x, high * dice.Next(0.2f, 0.8f), Front},
                {dice.Next(0.2f, 0.36f), dice.Next(0.12f, 0.24f), 0.033f}, 0.1f, ++patch);
    }
    for (float x = 0.9f - wall.Length() / 2; x < wall.Length() / 2 - 0.7f; x += dice.Next(2, 3)) {
      if (wall.height > 1) AddBricks(mesh, dice, x, 0.45f * wall.height, Front - 0.018f, 3);
    }
  }
  return mesh.Move({}).Build();
}

// The place only seeds the dice. The mesh itself lies around the origin, so whoever uses it has to
// put it in place.
std::shared_ptr<engine::Mesh> OldBoards(Vector3 place, Vector2 size, bool tiles) {
  Dice dice({place.x, place.z});
  MeshBuilder mesh("OldBoards");
  const Vector2 half = size * 0.5f;
  // Its top lies at 0.14, under the boards' 0.165, and shows as earth where a board is lost.
  mesh.Color(Lerp(Earth, WoodDark, 0.5f))
      .Box({0, FloorHeight - 0.06f, 0}, {size.x, 0.08f, size.y}, 0);
  const Color light = tiles ? Lerp(Stone, Sand, 0.5f) : Lerp(Wood, StoneDark, 0.42f);
  const Color dark = tiles ? Lerp(Teal, StoneDark, 0.6f) : Lerp(WoodDark, StoneDark, 0.30f);
  const Vector2 piece = tiles ? Vector2{0.5f, 0.5f} : Vector2{1.5f, 0.3f};
  int row = 0;
  // The 0.01 keeps rounding from adding a sliver of a row at the edge.
  for (float z = -half.y; z < half.y - 0.01f; z += piece.y, ++row) {
    int column = 0;
    // Even rows of boards start 0.7 early, so that their joints are staggered; tiles stay in a
    // grid.
    for (float x = -half.x - (tiles || row % 2 ? 0 : 0.7f); x < half.x - 0.01f;
         x += piece.x, ++column) {
      // Cuts pieces to the floor. On a floor 4 wide, an even row's first board would run from -2.7
      // to -1.2 and is cut to start at -2.
      const float west = std::max(x, -half.x), east = std::min(x + piece.x, half.x);
      const float north = std::min(z + piece.y, half.y);
      const float mix = tiles ? static_cast<float>((row + column) % 2) : dice.Next(0, 0.8f);
      if (east - west < 0.05f || dice.Chance(0.07f)) continue;  // lost
      const float tilt = dice.Chance(0.12f) ? dice.Next(-5, 5) : 0;
      mesh.Color(Lerp(Lerp(light, dark, mix), Earth, dice.Next(0, 0.25f)));
      mesh.Move({(west + east) / 2, FloorHeight - 0.02f, (z + north) / 2},
                Quaternion::Euler(0, tilt, tilt / 3));
      mesh.Box({}, {east - west - 0.02f, 0.05f, north - z - 0.02f}, 0);
    }
  }
  return mesh.Build();
}

std::vector<WallPiece> SplitWall(const WallLine& wall, float width) {
  const float length = std::max(wall.Length() - Thickness, 0.1f);
  // The width is a wish: a wall 6 long leaves 5.78, which at 1.5 rounds to 4 pieces of 1.445 each.
  // There is at least one piece and at most 20.
  const int count = std::clamp(engine::ToInt32(std::round(length / width)), 1, 20);
  const float wide = length / static_cast<float>(count);
  std::vector<WallPiece> pieces;
  for (int i = 0; i < count; ++i) {
    // The middle of the piece, counted from the middle of the wall; the first of those four lies
    // at -2.1675.
    const float along = (static_cast<float>(i) + 0.5f) * wide - length / 2;
    pieces.push_back({MiddleOf(wall) + RotationOf(wall) * Vector3{along, 0, Front},
                      RotationOf(wall),
                      {wide, wall.height - 0.08f}});
  }
  return pieces;
}

void Walls::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  // Checked before anything is built, since the loops below walk along the walls' lengths.
  _foundation.ExpectNear();
  ExpectNear(_walls);

  MeshBuilder mesh("Walls");
  mesh.Faces({Stone, StoneDark, StoneDark});
  // Reaches 0.25 beyond the area on each side. The drawn top stays 0.03 under FloorHeight, while
  // the walkable top below is exactly there.
  mesh.Box(_foundation.Center(FloorHeight - 0.03f, 0.3f),
           _foundation.Size(0.3f) + Vector3{0.5f, 0, 0.5f}, 0.04f);
  auto& ground = Owner().AddComponent<engine::NavMeshSource>();
  ground.center = _foundation.Center(FloorHeight, 0.3f);
  ground.size = _foundation.Size(0.3f) + Vector3{0.5f, 0, 0.5f};

  for (const WallLine& wall : _walls) {
    // Half a thickness more at both ends fills the corner where two walls meet.
    const float length = wall.Length() + Thickness;
    Dice dice(wall.from + wall.to);
    MoveToWall(mesh, wall);
    mesh.Faces({White, Plaster, Plaster});
    mesh.Box({0, wall.height / 2, 0}, {length, wall.height, Thickness}, 0.035f);
    mesh.Color(Lerp(StoneDark, Plaster, 0.35f));
    mesh.Box({0, 0.09f, 0}, {length + 0.03f, 0.18f, Thickness + 0.03f}, 0.02f);
    for (float x = -length / 2 + 0.8f; x < length / 2 - 0.6f; x += dice.Next(1.6f, 3)) {
      const int rows = wall.height > 1 ? 3 : 2;
      // The upper limit leaves room for the rows: a wall 1.6 high starts them between 0.3 and
      // 1.12.
      AddBricks(mesh, dice, x, dice.Next(0.3f, wall.height - 0.16f * static_cast<float>(rows)),
                -Thickness / 2, rows);
    }
    auto& obstacle = engine::NewObject("Wall", &Owner()).AddComponent<engine::NavMeshSource>();
    const Vector2 middle = (wall.from + wall.to) * 0.5f, way = wall.to - wall.from;
    obstacle.isObstacle = true;
    obstacle.center = {middle.x, FloorHeight + wall.height / 2, middle.y};
    // Works for either order of the ends. From (0, 0) to (4, 0) and 1.6 high, the box is 4.22 by
    // 1.6 by 0.22.
    obstacle.size = {std::abs(way.x) + Thickness, wall.height, std::abs(way.y) + Thickness};
  }
  Owner().AddComponent<engine::MeshRenderer>(mesh.Move({}).Build());
}

}  // namespace content
