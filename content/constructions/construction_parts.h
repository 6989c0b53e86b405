// What floors and walls of rooms are made of: dirt that goes, and new pieces that come.
#pragma once

#include <memory>
#include <string>

#include "engine/math.h"

namespace engine {
class Mesh;
struct Material;
class SceneObject;
}  // namespace engine
namespace presentation {
class ConstructionEp;
}

namespace content {

// Where a part lies, from the construction. Its mesh is 1 wide, and 1 deep or 1 high.
struct PartPlace {
  engine::Vector3 position;
  engine::Quaternion rotation;
  engine::Vector3 scale;
};

struct PartLook {
  std::shared_ptr<engine::Mesh> mesh;
  std::shared_ptr<engine::Material> material;
  std::string sound;       // when it is done
  engine::Color dust;      // that flies up then
  engine::Vector3 middle;  // where from
};

// Both are done by tools, in the order in which they are added.
void AddDirt(presentation::ConstructionEp& construction, const PartPlace& place,
             const PartLook& look);
// Comes flying from there, counted in the part's directions.
void AddNewPiece(presentation::ConstructionEp& construction, const PartPlace& place,
                 const PartLook& look, engine::Vector3 from);

}  // namespace content
