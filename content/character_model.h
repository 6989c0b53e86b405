// The people of the game: one skinned low-poly body in different clothes.
#pragma once

#include <memory>

#include "engine/math.h"
#include "engine/ref.h"
#include "engine/scene_object.h"

namespace engine {
struct Material;
class Transform;
}  // namespace engine

namespace content {

enum class Headwear : uint8_t { None, Cap, Helmet };

struct CharacterLook {
  engine::Color skin{0.96f, 0.76f, 0.62f};
  engine::Color hair{0.36f, 0.22f, 0.15f};
  engine::Color shirt{0.98f, 0.66f, 0.20f};
  engine::Color trousers{0.24f, 0.42f, 0.70f};
  engine::Color shoes{0.32f, 0.26f, 0.28f};
  Headwear headwear = Headwear::Helmet;
  engine::Color headwearColor{0.99f, 0.83f, 0.25f};
};

// For people and what they hold: nobody gets lost behind trees.
const std::shared_ptr<engine::Material>& PersonMaterial();

// Where things are worn and held.
struct CharacterBones {
  engine::Transform &chest, &rightForearm;
};

// Adds the body to an object that stands at its feet, looking forward; about 1.7 high.
CharacterBones BuildCharacter(engine::SceneObject& owner, const CharacterLook& look);

}  // namespace content
