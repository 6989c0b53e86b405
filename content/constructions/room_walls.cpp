/*
 * Builds the walls of a room from the lines in a level entry. Configure finds the rectangle around
 * all lines for the common setup, then cuts each line into narrow pieces and gives each piece dirt
 * to wash off and paint to put on. Each line has its own tool zone along its inner side, and long,
 * high ones get two lamps. A piece's own -z points into the room; lamps, dust and flying paint all
 * rely on that.
 */
#include "config/design_text.h"
#include "content/constructions/construction_parts.h"
#include "content/constructions/construction_setup.h"
#include "content/constructions/constructions.h"
#include "content/level/house_parts.h"
#include "content/palette.h"
#include "content/shadowless_material.h"
#include "engine/mesh_builder.h"
#include "engine/transform.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::NewObject;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

using Mesh = std::shared_ptr<engine::Mesh>;

// The paint is part of the name, so that rooms of different colours don't share a mesh.
std::string NameOf(const char* mesh, Color paint) {
  return engine::Format("{0}{1}-{2}-{3}", mesh, paint.r, paint.g, paint.b);
}

// Old paint with damp, mould and strips of paper; the wall's foot is at 0. It hides the plaster, so
// that one sees what is washed.
Mesh WallDirt(Color paint, int kind) {
  const std::string name = engine::Format("{0}-{1}", NameOf("WallDirt", paint), kind);
  return engine::SharedMesh(name, [=](MeshBuilder& dirt) {
    // A little wider than 1, so that neighbours overlap and no seam shows between them.
    dirt.Color(Lerp(paint, Earth, 0.45f)).Box({0, 0.5f, 0}, {1.002f, 1, 0.066f}, 0);
    // Odd kinds have their spots mirrored. With -0.2 the damp is on the left, the mould at 0.2 on
    // the right, and the strips of paper at 0.16 and -0.26.
    const float side = kind % 2 ? 0.18f : -0.2f;
    dirt.Color(Lerp(Earth, WoodDark, 0.4f));
    dirt.Rock({side, 0.05f, 0}, {0.36f, 0.38f, 0.05f}, 0.25f, kind + 70);
    dirt.Color(Lerp(GrassDark, Earth, 0.6f));
    dirt.Rock({-side, 0.12f, 0}, {0.2f, 0.2f, 0.06f}, 0.25f, kind + 74);
    dirt.Color(Lerp(Plaster, Earth, 0.25f));
    dirt.Rock({-side * 0.8f, 0.75f, 0}, {0.13f, 0.24f, 0.055f}, 0.25f, kind + 90);
    dirt.Rock({side * 1.3f, 0.85f, 0}, {0.09f, 0.15f, 0.055f}, 0.25f, kind + 94);
  });
}

// Fresh paint over a white skirting board. As high as the wall, since the board isn't stretched.
Mesh NewPaint(Color paint, float height) {
  // The height shapes the mesh, so it has to be in the name as well.
  const std::string name = engine::Format("{0}-{1}", NameOf("NewPaint", paint), height);
  // Captures by reference, so this must run before NewPaint returns.
  return engine::SharedMesh(name, [&](MeshBuilder& panel) {
    panel.Color(paint);
    panel.Box({0, height / 2, 0}, {1.002f, height, 0.11f}, 0);
    // Shifted towards the room: the board's front is at -0.075, the upper strip's at -0.065 and
    // the paint's at -0.055, so both stand out. The strip ends level with the top of the wall.
    panel.Color(White).Box({0, 0.08f, -0.02f}, {1.002f, 0.16f, 0.11f}, 0);
    panel.Box({0, height - 0.03f, -0.015f}, {1.002f, 0.06f, 0.1f}, 0);
  });
}

// Shines when the room is finished.
SceneObject& AddWallLamp(SceneObject& owner, const WallPiece& piece) {
  static const auto light = std::make_shared<engine::Material>(
      engine::Material{.name = "LampLight", .emission = {0.9f, 0.65f, 0.3f, 1}});
  SceneObject& lamp = NewObject("Lamp", &owner);
  // The height is taken in the piece's directions, at 0.7 of the wall: 1.75 on a wall 2.5 high.
  lamp.Transform().LocalPosition(piece.place + piece.rotation * Vector3{0, piece.size.y * 0.7f, 0});
  lamp.Transform().LocalRotation(piece.rotation);
  lamp.AddComponent<engine::MeshRenderer>(engine::SharedMesh("WallLampArm", [](MeshBuilder& arm) {
    arm.Color(Iron)
        .Box({0, -0.1f, -0.09f}, {0.05f, 0.05f, 0.12f}, 0.01f)
        .Cylinder({0, -0.12f, -0.16f}, 0.07f, 0.04f, 0.01f);
  }));
  // The shade is an object apart from the arm, since it alone has the glowing material.
  const Mesh shade = engine::SharedMesh("WallLampShade", [](MeshBuilder& cone) {
    cone.Color(Sand).Cone({0, -0.08f, -0.16f}, 0.08f, 0.13f, 0.2f, 0.02f);
  });
  NewObject("Light", &lamp).AddComponent<engine::MeshRenderer>(shade, light);
  return lamp;
}

class RoomWallsBuilder final : public engine::Component, public engine::LevelConfigurable {
 public:
  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("paint", _paint);
    v("walls", _walls);
  }

 private:
  Color _paint;
  std::vector<WallLine> _walls;
};

void RoomWallsBuilder::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  ExpectNear(_walls);
  // The first wall is read right after this, so an empty list has to end here.
  if (_walls.empty()) throw engine::JsonException("there are no walls");
  // Starts from a wall's end and not from 0, or a room away from the origin would be stretched to
  // reach it. Lines from 1, 1 to 5, 1 and on to 5, 4 give a size of 4 by 3 and a middle of 3, 2.5.
  // The y of these points is the z of the room.
  Vector2 from = _walls[0].from, to = from;
  for (const WallLine& wall : _walls) {
    for (const Vector2 end : {wall.from, wall.to}) {
      from = {std::min(from.x, end.x), std::min(from.y, end.y)};
      to = {std::max(to.x, end.x), std::max(to.y, end.y)};
    }
  }
  const Vector2 size = to - from;
  const Vector3 middle{(from.x + to.x) / 2, FloorHeight, (from.y + to.y) / 2};
  auto& room = *Owner().GetComponent<presentation::ConstructionEp>();
  // The price lies off the middle but inside the rectangle: 1.24 and 0.6 away in a room of 4 by 3.
  SetUpConstruction(room, middle, size, middle + Vector3{0.31f * size.x, 0, 0.2f * size.y},
                    BarePlaster(_walls));

  constexpr float Stroke = 0.33f;  // what sponge and roller do at once
  constexpr size_t Lamp = 3;       // this piece from each end has one, beside the window
  int kind = 0;
  for (const WallLine& wall : _walls) {
    const std::vector<WallPiece> pieces = SplitWall(wall, Stroke);
    // Half the reach, since this becomes the middle of the zone, which then spans from the wall to
    // ToolReach. A wall is straight, so its first piece tells the direction for all; there has to
    // be at least one.
    const Vector3 inwards = pieces[0].rotation * Vector3{0, 0, -ToolReach / 2};
    // If inwards is mostly along z, the wall runs along x, and the zone's length goes there.
    const bool runsEast = std::abs(inwards.z) > std::abs(inwards.x);
    AddToolZone(room, (pieces.front().place + pieces.back().place) * 0.5f + inwards,
                runsEast ? Vector2{wall.Length(), ToolReach} : Vector2{ToolReach, wall.Length()});
    for (const WallPiece& piece : pieces) {
      // The dust rises at half the height, just in front of the wall. It is turned with the piece
      // below because puffs are placed in the construction's directions.
      const Vector3 high{0, piece.size.y / 2, -0.1f};
      // The dirt's mesh is 1 high and is stretched to the piece, while the paint below is made at
      // full height and keeps a scale of 1. The kind counts on from wall to wall.
      AddDirt(room, {piece.place, piece.rotation, {piece.size.x, piece.size.y, 1}},
              {WallDirt(_paint, kind++ % 4), ShadowlessMaterial(), "DirtGone",
               Lerp(Plaster, Earth, 0.3f), piece.rotation * high});
      AddNewPiece(room, {piece.place, piece.rotation, {piece.size.x, 1, 1}},
                  {NewPaint(_paint, piece.size.y), ShadowlessMaterial(), "PieceLaid", White,
                   piece.rotation * high},
                  {0, 0, -0.5f});
    }
    // Low or short walls get no lamps. With 10 pieces they hang on pieces 3 and 6; the limit also
    // keeps the subtraction below from going under zero.
    if (wall.height < 1.2f || pieces.size() < 10) continue;
    for (const size_t place : {Lamp, pieces.size() - 1 - Lamp}) {
      SceneObject& lamp = AddWallLamp(Owner(), pieces[place]);
      // Switched opposite to the old plaster: dark while there is work, lit when it is done.
      room.onUnfinished.Bind([lamp = engine::Ref(lamp)] { lamp->SetActive(false); });
      room.onFinished.Bind([lamp = engine::Ref(lamp)] { lamp->SetActive(true); });
    }
  }
}

}  // namespace

void RegisterRoomWalls() {
  RegisterConstruction<RoomWallsBuilder>("RoomWalls");
}

}  // namespace content
