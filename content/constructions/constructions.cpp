#include "content/constructions/constructions.h"

#include <cmath>
#include <random>

#include "config/design_text.h"
#include "content/constructions/construction_parts.h"
#include "content/level/house_parts.h"
#include "content/level/street_props.h"
#include "content/level/work_site.h"
#include "content/palette.h"
#include "content/payment/pay_zone.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "presentation/camera/camera_glance.h"
#include "presentation/constructions/construction_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/weapons/equip_weapon_ep.h"

namespace content {

using engine::Color;
using engine::MeshBuilder;
using engine::NewObject;
using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using namespace palette;

namespace {

using Mesh = std::shared_ptr<engine::Mesh>;

// So near to a wall one works on it.
constexpr float ToolReach = 1.2f;

// New things catch the light; at dusk they would glow.
const std::shared_ptr<engine::Material>& Polished() {
  static const auto polished = std::make_shared<engine::Material>(
      engine::Material{.name = "Polished", .emission = {0.09f, 0.06f, 0.02f, 1}, .gloss = 0.5f});
  return polished;
}

// ---- floors ----

// Stains, dust and scraps on one square.
Mesh FloorDirt(int kind) {
  return engine::SharedMesh(engine::Format("FloorDirt{0}", kind), [kind](MeshBuilder& dirt) {
    std::minstd_rand random(static_cast<uint32_t>(kind * 7 + 5));
    const auto anywhere = [&](float height) {
      const auto next = [&] { return static_cast<float>(random() % 1000) / 1000 * 0.76f - 0.38f; };
      const float x = next();
      return Vector3{x, height, next()};
    };
    dirt.Color(Lerp(WoodDark, StoneDark, 0.35f));
    dirt.Rock(anywhere(0), {0.34f, 0.014f, 0.24f}, 0.3f, kind + 50);
    dirt.Color(Lerp(WoodDark, Earth, 0.5f));
    dirt.Rock(anywhere(0), {0.2f, 0.018f, 0.26f}, 0.3f, kind + 55);
    for (int i = 0; i < 3; ++i) {
      const float wide = 0.16f - 0.035f * static_cast<float>(i);
      dirt.Color(Lerp(Earth, Stone, 0.2f + 0.2f * static_cast<float>(i)));
      dirt.Rock(anywhere(0.01f), {wide, 0.05f, wide * 0.8f}, 0.25f, kind * 3 + i);
    }
    const bool paper = kind % 2 == 0;
    dirt.Color(paper ? Lerp(White, Sand, 0.5f) : Lerp(Orange, Earth, 0.5f));
    dirt.Move(anywhere(0.035f), Quaternion::Euler(3, static_cast<float>(kind) * 50, 0));
    dirt.Box({}, paper ? Vector3{0.2f, 0.012f, 0.15f} : Vector3{0.1f, 0.012f, 0.06f}, 0.004f);
  });
}

// Three boards, or four tiles.
Mesh NewBoards(bool tiles) {
  return engine::SharedMesh(tiles ? "NewTiles" : "NewBoards", [tiles](MeshBuilder& square) {
    square.Color(tiles ? Stone : WoodDark).Box({0, -0.015f, 0}, {1, 0.05f, 1}, 0);
    if (tiles) {
      const Color light = Lerp(White, Sand, 0.2f), dark = Lerp(Teal, White, 0.35f);
      for (int i = 0; i < 4; ++i) {
        const float x = i % 2 ? 0.25f : -0.25f, z = i / 2 ? 0.25f : -0.25f;
        square.Color((i % 2) == (i / 2) ? light : dark);
        square.Box({x, 0.005f, z}, {0.485f, 0.05f, 0.485f}, 0.012f);
      }
    } else {
      for (int i = 0; i < 3; ++i) {
        square.Color(Lerp(WoodLight, Wood, 0.3f * static_cast<float>((i * 2) % 3)));
        square.Box({0, 0.005f, (static_cast<float>(i) - 1) / 3}, {0.99f, 0.05f, 0.323f}, 0.012f);
      }
    }
  });
}

// ---- walls ----

// Damp, mould and strips of old paper; the wall's foot is at 0.
Mesh WallDirt(int kind) {
  return engine::SharedMesh(engine::Format("WallDirt{0}", kind), [kind](MeshBuilder& dirt) {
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
  const std::string name =
      engine::Format("NewPaint{0}-{1}-{2}-{3}", paint.r, paint.g, paint.b, height);
  return engine::SharedMesh(name, [&](MeshBuilder& panel) {
    panel.Color(Lerp(paint, White, 0.06f));
    panel.Box({0, height / 2, 0}, {1.002f, height, 0.09f}, 0);
    panel.Color(White).Box({0, 0.08f, -0.02f}, {1.002f, 0.16f, 0.11f}, 0);
    panel.Box({0, height - 0.03f, -0.015f}, {1.002f, 0.06f, 0.1f}, 0);
  });
}

// Shines when the room is finished.
SceneObject& AddWallLamp(SceneObject& owner, const WallPiece& piece) {
  static const auto light = std::make_shared<engine::Material>(
      engine::Material{.name = "LampLight", .emission = {0.9f, 0.65f, 0.3f, 1}});
  SceneObject& lamp = NewObject("Lamp", &owner);
  lamp.Transform().LocalPosition(piece.place + piece.rotation * Vector3{0, piece.size.y * 0.7f, 0});
  lamp.Transform().LocalRotation(piece.rotation);
  lamp.AddComponent<engine::MeshRenderer>(engine::SharedMesh("WallLampArm", [](MeshBuilder& arm) {
    arm.Color(Iron)
        .Box({0, -0.1f, -0.09f}, {0.05f, 0.05f, 0.12f}, 0.01f)
        .Cylinder({0, -0.12f, -0.16f}, 0.07f, 0.04f, 0.01f);
  }));
  const Mesh shade = engine::SharedMesh("WallLampShade", [](MeshBuilder& cone) {
    cone.Color(Sand).Cone({0, -0.08f, -0.16f}, 0.08f, 0.13f, 0.2f, 0.02f);
  });
  NewObject("Light", &lamp).AddComponent<engine::MeshRenderer>(shade, light);
  return lamp;
}

// ---- what both have in common ----

void Fill(world::InteractableValues& values, const SceneObject& middle, Vector2 size) {
  values.triggerType = world::ETriggerType::Box;
  values.boxTrigger.point = middle.Transform();
  values.boxTrigger.bounds.extents = {size.x / 2, 1.5f, size.y / 2};
}

// Whoever steps here takes the tool for what there is to do. Floor and walls of a room may wait
// together, so their tools lie apart.
void AddToolZone(presentation::ConstructionEp& construction, Vector3 place, Vector2 size) {
  SceneObject& object = NewObject("Tools", &construction.Owner());
  object.Transform().LocalPosition(place);
  object.AddComponent<core::EntityLink>();
  auto& zone = object.AddComponent<presentation::EquipWeaponEp>();
  Fill(*zone.interactable.values, object, size);
  construction.ownedPresents.emplace_back(zone);
}

// Work begins with whoever enters the room. The old mesh shows until all is done.
void SetUp(presentation::ConstructionEp& construction, Vector3 middle, Vector2 size,
           Vector3 payPlace, const Mesh& oldMesh) {
  SceneObject& owner = construction.Owner();
  construction.constructionId = config::IdNamed(owner.Name());
  SceneObject& center = NewObject("Middle", &owner);
  center.Transform().LocalPosition(middle);
  Fill(*construction.interactable.values, center, size);
  // Room for three currencies.
  const Vector2 plot{1.8f, std::min(size.y, 1.95f)};
  construction.ownedPresents.emplace_back(AddPayZone(owner, payPlace + Vector3{0, 0.04f, 0}, plot));

  SceneObject& old = NewObject("Old", &owner);
  old.AddComponent<engine::MeshRenderer>(oldMesh);
  construction.onUnfinished.Bind([old = engine::Ref(old)] { old->SetActive(true); });
  construction.onFinished.Bind([old = engine::Ref(old)] { old->SetActive(false); });

  auto& glance = center.AddComponent<presentation::CameraGlance>();
  glance.seconds = 1.5f;
  construction.onFinished.Bind([&construction, &glance] {
    if (construction.IsConfigured()) glance.Look();
  });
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
  auto& floor = *Owner().GetComponent<presentation::ConstructionEp>();
  const Vector3 middle{0, FloorHeight, 0};
  const float border = 2 * std::min({ToolReach, _size.x / 4, _size.y / 4});
  AddToolZone(floor, middle, _size - Vector2{border, border});
  SetUp(floor, middle, _size, middle, OldBoards(Transform().Position(), _size, _tiles));
  auto& ground = Owner().AddComponent<engine::NavMeshSource>();
  ground.center = {0, FloorHeight / 2, 0};
  ground.size = {_size.x, FloorHeight, _size.y};

  const auto count = [](float length) {
    return std::clamp(engine::ToInt32(std::round(length / 0.95f)), 1, 12);
  };
  const int columns = count(_size.x), rows = count(_size.y);
  const float wide = _size.x / static_cast<float>(columns);
  const float deep = _size.y / static_cast<float>(rows);
  const PartLook newBoards{NewBoards(_tiles), Polished(), "PieceLaid", Sand, {0, 0.05f, 0}};
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const Vector3 place{(static_cast<float>(column) + 0.5f) * wide - _size.x / 2, FloorHeight,
                          (static_cast<float>(row) + 0.5f) * deep - _size.y / 2};
      const int kind = (row * 3 + column * 5 + row * column) % 4;
      const auto turn = Quaternion::Euler(0, static_cast<float>((row + column * 2) % 4) * 90, 0);
      AddDirt(floor, {place, turn, {wide, 1, deep}},
              {FloorDirt(kind), engine::DefaultMaterial(), "DirtGone", Lerp(Earth, Sand, 0.6f)});
      // Boards of neighbours lie across.
      const bool across = !_tiles && (row + column) % 2;
      AddNewPiece(floor,
                  {place, Quaternion::Euler(0, across ? 90 : 0, 0),
                   across ? Vector3{deep, 1, wide} : Vector3{wide, 1, deep}},
                  newBoards, {0, 0.8f, 0});
    }
  }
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
  if (_walls.empty()) throw engine::JsonException("there are no walls");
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
  SetUp(room, middle, size, middle + Vector3{0.31f * size.x, 0, 0.2f * size.y},
        OldPaint(_paint, _walls));

  int kind = 0;
  for (const WallLine& wall : _walls) {
    const std::vector<WallPiece> pieces = SplitWall(wall, 0.8f);
    const Vector3 inwards = pieces[0].rotation * Vector3{0, 0, -ToolReach / 2};
    const bool runsEast = std::abs(inwards.z) > std::abs(inwards.x);
    AddToolZone(room, (pieces.front().place + pieces.back().place) * 0.5f + inwards,
                runsEast ? Vector2{wall.Length(), ToolReach} : Vector2{ToolReach, wall.Length()});
    for (const WallPiece& piece : pieces) {
      const Vector3 high{0, piece.size.y / 2, -0.1f};
      AddDirt(room, {piece.place, piece.rotation, {piece.size.x, piece.size.y, 1}},
              {WallDirt(kind++ % 4), engine::DefaultMaterial(), "DirtGone",
               Lerp(Plaster, Earth, 0.3f), piece.rotation * high});
      AddNewPiece(room, {piece.place, piece.rotation, {piece.size.x, 1, 1}},
                  {NewPaint(_paint, piece.size.y), engine::DefaultMaterial(), "PieceLaid", White,
                   piece.rotation * high},
                  {0, 0, -0.5f});
    }
    if (wall.height < 1.2f || pieces.size() < 4) continue;
    // Beside the window.
    for (const size_t place : {size_t{1}, pieces.size() - 2}) {
      SceneObject& lamp = AddWallLamp(Owner(), pieces[place]);
      room.onUnfinished.Bind([lamp = engine::Ref(lamp)] { lamp->SetActive(false); });
      room.onFinished.Bind([lamp = engine::Ref(lamp)] { lamp->SetActive(true); });
    }
  }
}

template <class TBuilder>
void RegisterConstruction(const char* name) {
  engine::RegisterTemplate(name, [name]() -> presentation::ConstructionEp& {
    SceneObject& object = NewObject(name);
    object.AddComponent<core::EntityLink>();
    object.AddComponent<TBuilder>();
    return object.AddComponent<presentation::ConstructionEp>();
  });
}

}  // namespace

void RegisterConstructions() {
  RegisterConstruction<FloorBuilder>("Floor");
  RegisterConstruction<RoomWallsBuilder>("RoomWalls");
  engine::RegisterTemplate("BoardedWindow", []() -> SceneObject& {
    SceneObject& window = NewObject("BoardedWindow");
    window.AddComponent<engine::MeshRenderer>(Window());
    SceneObject& boards = NewObject("Boards", &window);
    boards.AddComponent<engine::MeshRenderer>(WindowBoards());
    window.AddComponent<WorkSite>().things = boards;
    return window;
  });
}

}  // namespace content
