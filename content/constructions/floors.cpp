/*
 * Builds a floor from a level entry: a grid of squares, each with dirt to remove and a new piece
 * to lay. Configure reads size and tiles, sets up the zones, the old boards, the base and the
 * walkable ground, and then fills the grid. The meshes are one unit wide and deep and are
 * stretched to the square, so a few of them serve floors of any size. Dirt and pieces vary by row
 * and column without chance, so the same entry gives the same floor.
 */
#include <cmath>
#include <random>

#include "config/design_text.h"
#include "content/constructions/construction_parts.h"
#include "content/constructions/construction_setup.h"
#include "content/constructions/constructions.h"
#include "content/level/house_parts.h"
#include "content/palette.h"
#include "content/shadowless_material.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/transform.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

using Mesh = std::shared_ptr<engine::Mesh>;

// New things catch the light; at dusk they would glow.
const std::shared_ptr<engine::Material>& Polished() {
  // Made at the first call and shared by all pieces of all floors.
  static const auto polished =
      std::make_shared<engine::Material>(engine::Material{.name = "Polished",
                                                          .emission = {0.09f, 0.06f, 0.02f, 1},
                                                          .gloss = 0.5f,
                                                          .castsShadow = false});
  return polished;
}

// Stains, dust and scraps on one square.
Mesh FloorDirt(int kind) {
  // The kind is in the mesh's name and in the seed: different kinds need different names, and one
  // kind comes out the same each time.
  return engine::SharedMesh(engine::Format("FloorDirt{0}", kind), [kind](MeshBuilder& dirt) {
    std::minstd_rand random(static_cast<uint32_t>(kind * 7 + 5));
    const auto anywhere = [&](float height) {
      // From -0.38 to just under 0.38, in steps of a thousandth of the range; 500 gives 0. This
      // keeps the middle of each thing inside the square, which ends at 0.5.
      const auto next = [&] { return static_cast<float>(random() % 1000) / 1000 * 0.76f - 0.38f; };
      // x is drawn ahead of z, which keeps the places the same for a given seed.
      const float x = next();
      return Vector3{x, height, next()};
    };
    dirt.Color(Lerp(WoodDark, StoneDark, 0.35f));
    dirt.Rock(anywhere(0), {0.34f, 0.014f, 0.24f}, 0.3f, kind + 50);
    dirt.Color(Lerp(WoodDark, Earth, 0.5f));
    dirt.Rock(anywhere(0), {0.2f, 0.018f, 0.26f}, 0.3f, kind + 55);
    // Three lumps, each smaller and closer to stone than the last: 0.16, 0.125 and 0.09 wide.
    for (int i = 0; i < 3; ++i) {
      const float wide = 0.16f - 0.035f * static_cast<float>(i);
      dirt.Color(Lerp(Earth, Stone, 0.2f + 0.2f * static_cast<float>(i)));
      dirt.Rock(anywhere(0.01f), {wide, 0.05f, wide * 0.8f}, 0.25f, kind * 3 + i);
    }
    const bool paper = kind % 2 == 0;
    dirt.Color(paper ? Lerp(White, Sand, 0.5f) : Lerp(Orange, Earth, 0.5f));
    // The scrap is drawn at the origin and put in its place by Move, so it comes last.
    dirt.Move(anywhere(0.035f), Quaternion::Euler(3, static_cast<float>(kind) * 50, 0));
    dirt.Box({}, paper ? Vector3{0.2f, 0.012f, 0.15f} : Vector3{0.1f, 0.012f, 0.06f}, 0.004f);
  });
}

// Three boards, or four tiles.
Mesh NewBoards(bool tiles) {
  return engine::SharedMesh(tiles ? "NewTiles" : "NewBoards", [tiles](MeshBuilder& square) {
    // The ground under the pieces. Its top is at 0.01 and theirs at 0.03, so it shows as a darker
    // joint in the gaps between them.
    square.Color(tiles ? Stone : WoodDark).Box({0, -0.015f, 0}, {1, 0.05f, 1}, 0);
    if (tiles) {
      const Color light = Lerp(White, Sand, 0.2f), dark = Lerp(Teal, White, 0.35f);
      for (int i = 0; i < 4; ++i) {
        // The last bit of i picks the side in x, the half picks it in z. Tiles 0 and 3 lie on one
        // diagonal and are light, 1 and 2 are dark: i = 1 is at 0.25, -0.25.
        const float x = i % 2 ? 0.25f : -0.25f, z = i / 2 ? 0.25f : -0.25f;
        square.Color((i % 2) == (i / 2) ? light : dark);
        square.Box({x, 0.005f, z}, {0.485f, 0.05f, 0.485f}, 0.012f);
      }
    } else {
      for (int i = 0; i < 3; ++i) {
        // The remainders are 0, 2 and 1, so the three boards are mixed by 0, 0.6 and 0.3 and
        // neighbours differ. Each is 0.323 wide in a third of the square, which leaves a joint of
        // 0.01.
        square.Color(Lerp(WoodLight, Wood, 0.3f * static_cast<float>((i * 2) % 3)));
        square.Box({0, 0.005f, (static_cast<float>(i) - 1) / 3}, {0.99f, 0.05f, 0.323f}, 0.012f);
      }
    }
  });
}

// Seen where no house stands around the floor.
void AddBase(engine::SceneObject& floor, Vector2 size) {
  // Lower than the floor's surface and 0.02 narrower on each side, so that the base stays behind
  // the floor's edge.
  constexpr float Height = 0.78f * FloorHeight, Inset = 0.04f;
  engine::SceneObject& base = engine::NewObject("Base", &floor);
  // A unit box standing on the ground is stretched, so one mesh does for all sizes.
  base.Transform().LocalScale({size.x - Inset, Height, size.y - Inset});
  base.AddComponent<engine::MeshRenderer>(engine::SharedMesh("FloorBase", [](MeshBuilder& box) {
    box.Color(StoneDark).Box({0, 0.5f, 0}, {1, 1, 1}, 0);
  }));
}

class FloorBuilder final : public engine::Component, public engine::LevelConfigurable {
 public:
  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("size", _size);
    v("tiles", _tiles);
  }

 private:
  Vector2 _size{4, 4};
  bool _tiles = false;
};

void FloorBuilder::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  ExpectNear(_size);
  // The template adds the construction after the builder, so it can be fetched here but not while
  // the builder is being added.
  auto& floor = *Owner().GetComponent<presentation::ConstructionEp>();
  const Vector3 middle{0, FloorHeight, 0};
  // Keeps the tool zone away from the walls by ToolReach, or by a quarter of the side in small
  // rooms, so at least half of each side remains. A floor of 6 by 5 gets a border of 2.4 and a
  // zone of 3.6 by 2.6; one of 4 by 4 gets 2 by 2.
  const float border = 2 * std::min({ToolReach, _size.x / 4, _size.y / 4});
  AddToolZone(floor, middle, _size - Vector2{border, border});
  SetUpConstruction(floor, middle, _size, middle, OldBoards(Transform().Position(), _size, _tiles));
  AddBase(Owner(), _size);
  auto& ground = Owner().AddComponent<engine::NavMeshSource>();
  // The box is centred at half its height, so its top is the floor's surface.
  ground.center = {0, FloorHeight / 2, 0};
  ground.size = {_size.x, FloorHeight, _size.y};

  // Squares are about 0.85 wide: a length of 6 gives 7 of them, 5 gives 6. There is at least one
  // and at most 12 a side, so on long floors the squares grow instead.
  const auto count = [](float length) {
    return std::clamp(engine::ToInt32(std::round(length / 0.85f)), 1, 12);
  };
  const int columns = count(_size.x), rows = count(_size.y);
  const float wide = _size.x / static_cast<float>(columns);
  const float deep = _size.y / static_cast<float>(rows);
  const PartLook newBoards{NewBoards(_tiles), Polished(), "PieceLaid", Sand, {0, 0.05f, 0}};
  // The order of these loops is the order of the work: row by row, from the corner with the lowest
  // x and z.
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const Vector3 place{(static_cast<float>(column) + 0.5f) * wide - _size.x / 2, FloorHeight,
                          (static_cast<float>(row) + 0.5f) * deep - _size.y / 2};
      // The product of row and column breaks up the stripes that the sums alone would give. Row 1,
      // column 2 makes 17 - 2 = 15, so kind 3, with a turn of 90 degrees.
      const int kind = (row * 3 + column * 5 + row * column) % 4;
      const auto turn = Quaternion::Euler(0, static_cast<float>((row + column * 2) % 4) * 90, 0);
      AddDirt(floor, {place, turn, {wide, 1, deep}},
              {FloorDirt(kind), ShadowlessMaterial(), "DirtGone", Lerp(Earth, Sand, 0.6f)});
      // Boards of neighbours lie across.
      const bool across = !_tiles && (row + column) % 2;
      // A piece turned by 90 degrees has its own x along the room's z, so width and depth change
      // places to fill the same square. Tiles aren't turned. The piece drops in from 0.8 above.
      AddNewPiece(floor,
                  {place, Quaternion::Euler(0, across ? 90 : 0, 0),
                   across ? Vector3{deep, 1, wide} : Vector3{wide, 1, deep}},
                  newBoards, {0, 0.8f, 0});
    }
  }
}

}  // namespace

void RegisterFloors() {
  RegisterConstruction<FloorBuilder>("Floor");
}

}  // namespace content
