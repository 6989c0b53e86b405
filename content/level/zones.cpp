/*
 * Registers the templates of a level's zones and of the roof over a house. The builders only
 * create and join components; sizes come later, with the options, so fog and roof start without a
 * mesh and get it in Configure. What must agree within a zone is shared, not copied: trigger
 * values or the navigation volume.
 */
#include "content/level/zones.h"

#include "content/level/area.h"
#include "content/level/zone.h"
#include "content/new_present.h"
#include "content/palette.h"
#include "content/world_canvas.h"
#include "engine/mesh_builder.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/ui/label.h"
#include "presentation/camera/camera_zone_ep.h"
#include "presentation/interaction/interact_handler_ep.h"
#include "presentation/location/district_zone_view.h"
#include "ui/theme.h"
#include "world/location/unlock_zone.h"

namespace content {
namespace {

using engine::NewObject;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

template <class TPresent>
void RegisterZone(const char* name) {
  // The lambda keeps the bare pointer, so the name must outlive the registration, as a string
  // literal does.
  engine::RegisterTemplate(name, [name]() -> TPresent& {
    auto& present = NewPresent<TPresent>(name);
    // Zone holds the same values as the presenter, so the trigger box it sizes later is the
    // presenter's own.
    present.Owner().template AddComponent<Zone>(present.interactable.values);
    return present;
  });
}

// Looked at once at each visit.
presentation::InteractHandlerEp& BuildHouseZone() {
  auto& present = NewPresent<presentation::InteractHandlerEp>("HouseZone");
  present.Owner().AddComponent<Zone>(present.interactable.values);
  present.interactable.values->interactCounterEnabled = true;
  return present;
}

// Puffs that touch. Those of large grounds are larger.
std::shared_ptr<engine::Mesh> Fog(Vector2 size) {
  engine::MeshBuilder fog("Fog");
  // A size of 8 by 6 gives 6 columns and 4 rows, in cells of 1.33 by 1.5. The lower bound keeps
  // the next division from having a zero below it; the upper one stops at 24 a side, so past 31.2
  // the cells grow instead.
  const int columns = std::clamp(static_cast<int>(size.x / 1.3f), 1, 24);
  const int rows = std::clamp(static_cast<int>(size.y / 1.3f), 1, 24);
  const Vector2 cell{size.x / static_cast<float>(columns), size.y / static_cast<float>(rows)};
  for (int i = 0; i < columns * rows; ++i) {
    const int column = i % columns, row = i / columns;
    // Not random, so a size always gives the same fog. Along a row the kinds run 0, 2, 4, 1, 3 and
    // each further row adds 3, so direct neighbours differ in height and tint.
    const int kind = (column * 2 + row * 3) % 5;
    const float part = static_cast<float>(kind) / 4;
    const Vector3 center{(static_cast<float>(column) + 0.5f) * cell.x - size.x / 2, 0.25f,
                         (static_cast<float>(row) + 0.5f) * cell.y - size.y / 2};
    fog.Color(Lerp(palette::White, palette::Blue, 0.1f + 0.08f * part))
        .Sphere(center, {cell.x * 0.75f, 0.5f + 0.4f * part, cell.y * 0.75f}, 10);
  }
  return fog.Build();
}

// The ground of an unlock zone and the fog over it, with the district's level that opens it, if
// any: {"size": [8, 6], "level": 2}.
class ClosedGround final : public engine::Component, public engine::LevelConfigurable {
 public:
  Ref<engine::NavMeshModifierVolume> volume;
  Ref<engine::MeshRenderer> fog;
  Ref<presentation::DistrictZoneView> view;

  // Uses volume, fog and view, which BuildUnlockZone sets beforehand. With the level left at 0,
  // the view is given no required level.
  void Configure(const engine::Json& options) override {
    engine::ReadValue(options, *this);
    ExpectNear(_size);
    volume->size = {_size.x, 2, _size.y};
    fog->Mesh(Fog(_size));
    if (_level > 0) view->SetRequiredDistrictLevel(_level);
  }
  template <class V>
  void Fields(V& v) {
    v("size", _size);
    v("level", _level);
  }

 private:
  Vector2 _size{4, 4};
  int _level = 0;
};

world::UnlockZone& BuildUnlockZone() {
  SceneObject& object = NewObject("UnlockZone");
  auto& zone = object.AddComponent<world::UnlockZone>();
  auto& ground = object.AddComponent<ClosedGround>();
  ground.volume = object.AddComponent<engine::NavMeshModifierVolume>();

  SceneObject& cover = NewObject("Cover", &object);
  auto& view = cover.AddComponent<presentation::DistrictZoneView>();
  view.animator = cover.AddComponent<media::KelmAnimator>("Animations/Building");
  view.navMeshModifierVolume = ground.volume;
  ground.view = view;
  ground.fog = NewObject("Fog", &cover).AddComponent<engine::MeshRenderer>(nullptr);
  SceneObject& sign = AddBillboard(cover, {0, 1.8f, 0}, {2, 1});
  const Ref level(ui::theme::AddTitle(sign, "", {200, 100}, 90));
  view.setRequiredDistrictLevel.Bind([level](const std::string& text) { level->Text(text); });
  // Captures a Ref, since taking view itself by value would copy the component.
  zone.onUnlocked.Bind([view = Ref(view)] { view->Hide(true); });
  return zone;
}

// A gable along x, for a house of this size: {"size": [6, 5], "height": 2}.
class RoofBuilder final : public engine::Component, public engine::LevelConfigurable {
 public:
  Ref<engine::MeshRenderer> renderer;

  void Configure(const engine::Json& options) override {
    engine::ReadValue(options, *this);
    ExpectNear(_size);
    renderer->Mesh(Build());
  }
  template <class V>
  void Fields(V& v) {
    v("size", _size);
    v("height", _height);
  }

 private:
  // For a size of 6 by 5 and a height of 2, x is 3, z is 2.5, the rise is 1.75 and the ridge lies
  // at 3.75. The pitch does not depend on the size.
  std::shared_ptr<engine::Mesh> Build() const {
    const float x = _size.x / 2, z = _size.y / 2, rise = z * 0.7f, top = _height + rise;
    engine::MeshBuilder roof("Roof");
    roof.Color(palette::Plaster);
    roof.Triangle({-x, _height, z}, {-x, top, 0}, {-x, _height, -z});
    roof.Triangle({x, _height, -z}, {x, top, 0}, {x, _height, z});
    // Rows of tiles, each over the one below.
    constexpr float Thickness = 0.07f;
    const int rows = std::clamp(static_cast<int>(z / 0.4f), 1, 60);
    for (int row = 0; row < rows; ++row) {
      // Shares of the way down from the ridge: with 6 rows, row 0 spans 1 to 0.83 and the last
      // 0.17 to 0. One row's high is the next one's low, so no gap opens.
      const float low = 1 - static_cast<float>(row) / static_cast<float>(rows);
      const float high = 1 - static_cast<float>(row + 1) / static_cast<float>(rows);
      roof.Color(Lerp(palette::Brick, palette::WoodDark, row % 2 == 0 ? 0.15f : 0.35f));
      // The side turns x as well as z, a half turn and not a mirror image, so one corner order
      // serves both slopes.
      for (const float side : {-1.0f, 1.0f}) {
        const float foot = top - rise * low, head = top - rise * high;
        // Only the foot is raised, so a row's lower edge stands 0.07 above the head of the row
        // below. The second quad closes that step.
        const Vector3 a{-x * side, foot + Thickness, z * low * side};
        const Vector3 b{-x * side, head, z * high * side};
        const Vector3 c{x * side, head, z * high * side};
        const Vector3 d{x * side, foot + Thickness, z * low * side};
        roof.Quad(d, c, b, a);
        const Vector3 down{0, -Thickness, 0};
        roof.Quad(a, a + down, d + down, d);
      }
    }
    roof.Color(palette::WoodDark).Box({0, top, 0}, {_size.x + 0.1f, 0.16f, 0.24f}, 0.04f);
    return roof.Build();
  }

  Vector2 _size{4, 4};
  float _height = 2;
};

presentation::RoofView& BuildRoof() {
  SceneObject& object = NewObject("Roof");
  SceneObject& body = NewObject("Body", &object);
  auto& builder = object.AddComponent<RoofBuilder>();
  builder.renderer = body.AddComponent<engine::MeshRenderer>(nullptr);
  auto& roof = object.AddComponent<presentation::RoofView>();
  roof.meshRenderers = {builder.renderer};
  roof.animator = body.AddComponent<media::KelmAnimator>("Animations/Building");
  return roof;
}

}  // namespace

void RegisterZones() {
  RegisterZone<presentation::CameraZoneEp>("CameraZone");
  RegisterZone<presentation::LeaveHouseZoneEp>("LeaveHouseZone");
  engine::RegisterTemplate("HouseZone", BuildHouseZone);
  engine::RegisterTemplate("UnlockZone", BuildUnlockZone);
  engine::RegisterTemplate("Roof", BuildRoof);
}

}  // namespace content
