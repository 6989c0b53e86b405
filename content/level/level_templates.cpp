/*
 * Connects the names in level files with the code that builds the objects. Simple props come from
 * a table of mesh, obstacle and flags, and BuildProp turns a row into an object. Ground and walls
 * are empty objects with a component that takes the options later, and the location gets its
 * navigation surfaces here. RegisterLevelTemplates has to run before a level that uses these names
 * is built.
 */
#include "content/level/level_templates.h"

#include "content/effects.h"
#include "content/level/ground.h"
#include "content/level/house_parts.h"
#include "content/level/house_tour.h"
#include "content/level/street_props.h"
#include "content/level/work_site.h"
#include "content/shadowless_material.h"
#include "content/yard_props.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "presentation/camera/house_tour.h"
#include "world/location/location_view.h"

namespace content {

using engine::NewObject;
using engine::RegisterTemplate;
using engine::SceneObject;

namespace {

struct Prop {
  const char* name;
  // A function rather than a mesh: it is called when a prop is built, not when the table is set
  // up.
  MeshHandle (*mesh)();
  // What one can't walk through, if anything.
  engine::Vector2 obstacle;
  // Goes when the work is done for which it is there.
  bool isForWork = false;
  // Drawn with the shadowless material.
  bool isFlat = false;
};

// The registered builders keep references to these rows, so the table has to live as long as the
// program.
constexpr Prop Props[] = {
    {"RoundTree", RoundTree, {0.5f, 0.5f}},
    {"PineTree", PineTree, {0.6f, 0.6f}},
    {"Bush", Bush, {1.2f, 0.8f}},
    {"Hedge", Hedge, {2, 0.6f}},
    {"Flowers", Flowers, {}},
    {"Boulder", Boulder, {1, 0.8f}},
    {"Fence", FencePanel, {2, 0.15f}},
    {"BrokenFence", BrokenFence, {2, 0.15f}},
    {"MovingBox", MovingBox, {0.8f, 0.8f}, true},
    {"Barrel", Barrel, {0.7f, 0.7f}},
    {"PlankStack", PlankStack, {2, 0.9f}, true},
    {"PaintCans", PaintCans, {0.6f, 0.6f}, true},
    {"Sawhorse", Sawhorse, {1.3f, 0.5f}, true},
    {"Bench", Bench, {1.5f, 0.5f}},
    {"Lamp", Lamp, {0.3f, 0.3f}},
    {"Street", Street, {}, false, true},
    {"SaleSign", SaleSign, {0.2f, 0.2f}},
};

SceneObject& BuildProp(const Prop& prop) {
  SceneObject& object = NewObject(prop.name);
  object.AddComponent<engine::MeshRenderer>(
      prop.mesh(), prop.isFlat ? ShadowlessMaterial() : engine::DefaultMaterial());
  // A width of 0 means no obstacle, as for Flowers and Street.
  if (prop.obstacle.x > 0) {
    auto& obstacle = object.AddComponent<engine::NavMeshSource>();
    obstacle.isObstacle = true;
    // The box stands on the ground and is 1 high, whatever the height of the mesh.
    obstacle.center = {0, 0.5f, 0};
    obstacle.size = {prop.obstacle.x, 1, prop.obstacle.y};
  }
  if (prop.isForWork) object.AddComponent<WorkSite>().things = object;
  return object;
}

template <class T>
void RegisterConfigured(const char* name) {
  // Keeps the pointer and not the text, so the name must outlive the registration, as a literal
  // does.
  RegisterTemplate(name, [name]() -> T& { return NewObject(name).AddComponent<T>(); });
}

engine::NavMeshSurface& AddSurface(SceneObject& owner, std::string_view area) {
  auto& surface = owner.AddComponent<engine::NavMeshSurface>();
  surface.area = engine::NavMesh::AreaFromName(area);
  return surface;
}

world::LocationView& BuildLocation() {
  SceneObject& object = NewObject("Location");
  auto& location = object.AddComponent<world::LocationView>();
  // Two surfaces on one object, told apart by their area: one for the player, one for the
  // trajectory.
  location.playerNavMeshSurface = AddSurface(object, "Walkable");
  location.trajectoryNavigation = AddSurface(object, "Trajectory");
  AddTrajectory(object);
  return location;
}

}  // namespace

void RegisterLevelTemplates() {
  for (const Prop& prop : Props) {
    RegisterTemplate(prop.name, [&prop]() -> SceneObject& { return BuildProp(prop); });
  }
  // Where something will stand.
  RegisterTemplate("Place", []() -> SceneObject& { return NewObject("Place"); });
  RegisterConfigured<GroundBuilder>("Ground");
  RegisterConfigured<Walls>("Walls");
  RegisterTemplate("Location", BuildLocation);
  RegisterTemplate("HouseTour", BuildHouseTour);
}

}  // namespace content
