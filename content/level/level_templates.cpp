#include "content/level/level_templates.h"

#include "content/effects.h"
#include "content/level/ground.h"
#include "content/level/house_parts.h"
#include "content/level/work_props.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "world/location/location_view.h"

namespace content {

using engine::NewObject;
using engine::RegisterTemplate;
using engine::SceneObject;

namespace {

struct Prop {
  const char* name;
  MeshHandle (*mesh)();
  // What one can't walk through, if anything.
  engine::Vector2 obstacle;
};

constexpr Prop Props[] = {
    {"RoundTree", RoundTree, {0.5f, 0.5f}},
    {"PineTree", PineTree, {0.6f, 0.6f}},
    {"Bush", Bush, {1.2f, 0.8f}},
    {"Hedge", Hedge, {2, 0.6f}},
    {"Flowers", Flowers, {}},
    {"Boulder", Boulder, {1, 0.8f}},
    {"Fence", FencePanel, {2, 0.15f}},
    {"BrokenFence", BrokenFence, {2, 0.15f}},
    {"MovingBox", Crate, {0.8f, 0.8f}},
    {"Barrel", Barrel, {0.7f, 0.7f}},
    {"PlankStack", PlankStack, {2, 0.9f}},
    {"PaintCans", PaintCans, {0.6f, 0.6f}},
    {"Sawhorse", Sawhorse, {1.3f, 0.5f}},
    {"Bench", Bench, {1.5f, 0.5f}},
    {"Lamp", Lamp, {0.3f, 0.3f}},
    {"Street", Street, {}},
    {"SaleSign", SaleSign, {0.2f, 0.2f}},
    {"BoardedWindow", BoardedWindow, {}},
    {"OpenFrontDoor", OpenFrontDoor, {}},
    // These wait for their presenters.
    {"BuildPlot", BuildPlot, {}},
    {"SmallBuildPlot", SmallBuildPlot, {}},
    {"WoodStall", WoodStall, {1.7f, 0.9f}},
    {"StoneStall", StoneStall, {1.7f, 0.9f}},
    {"MetalStall", MetalStall, {1.7f, 0.9f}},
    {"BrokenMailbox", BrokenMailbox, {0.3f, 0.3f}},
    {"DryFountain", DryFountain, {2.5f, 2.5f}},
    {"BrokenSwing", BrokenSwing, {2.2f, 1}},
    {"CrowbarStump", CrowbarStump, {0.7f, 0.7f}},
    {"JackhammerBox", JackhammerBox, {1.1f, 0.7f}},
    {"FallenTree", FallenTree, {4.4f, 1.4f}},
    {"Landslide", Landslide, {2, 4.2f}},
};

void AddObstacle(SceneObject& object, engine::Vector2 at, engine::Vector2 size) {
  auto& obstacle = object.AddComponent<engine::NavMeshSource>();
  obstacle.isObstacle = true;
  obstacle.center = {at.x, 0.5f, at.y};
  obstacle.size = {size.x, 1, size.y};
}

SceneObject& BuildProp(const Prop& prop) {
  SceneObject& object = NewObject(prop.name);
  object.AddComponent<engine::MeshRenderer>(prop.mesh());
  if (prop.obstacle.x > 0) AddObstacle(object, {}, prop.obstacle);
  return object;
}

// One walks between the posts; the wings lie beside them.
SceneObject& BuildOpenGate() {
  SceneObject& gate = BuildProp({"OpenGate", OpenGate, {}});
  for (const float side : {-1.0f, 1.0f}) AddObstacle(gate, {side * 1.55f, 0.12f}, {1.1f, 0.4f});
  return gate;
}

template <class T>
void RegisterConfigured(const char* name) {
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
  RegisterTemplate("OpenGate", BuildOpenGate);
  // Where something will stand.
  RegisterTemplate("Place", []() -> SceneObject& { return NewObject("Place"); });
  RegisterConfigured<GroundBuilder>("Ground");
  RegisterConfigured<Walls>("Walls");
  RegisterConfigured<OldWalls>("OldWalls");
  RegisterConfigured<OldFloor>("OldFloor");
  RegisterTemplate("Location", BuildLocation);
}

}  // namespace content
