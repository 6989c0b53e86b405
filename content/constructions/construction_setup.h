// What the floor and the walls of a room have in common.
#pragma once

#include "engine/template.h"
#include "presentation/constructions/construction_ep.h"

namespace engine {
class Mesh;
}

namespace content {

// So near to a wall one works on it.
constexpr float ToolReach = 1.2f;

// Whoever steps here takes the tool for what there is to do. Floor and walls of a room may wait
// together, so their tools lie apart.
void AddToolZone(presentation::ConstructionEp& construction, engine::Vector3 place,
                 engine::Vector2 size);

// Work begins with whoever enters the room. The old mesh shows until all is done.
void SetUpConstruction(presentation::ConstructionEp& construction, engine::Vector3 middle,
                       engine::Vector2 size, engine::Vector3 payPlace,
                       const std::shared_ptr<engine::Mesh>& oldMesh);

// The builder configures the rest from the level's options.
template <class TBuilder>
void RegisterConstruction(const char* name) {
  engine::RegisterTemplate(name, [name]() -> presentation::ConstructionEp& {
    engine::SceneObject& object = engine::NewObject(name);
    object.AddComponent<core::EntityLink>();
    object.AddComponent<TBuilder>();
    return object.AddComponent<presentation::ConstructionEp>();
  });
}

}  // namespace content
