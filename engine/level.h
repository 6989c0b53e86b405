// Levels: what stands where in a scene, as a list that designers edit.
//
//   {"objects": [
//     {"template": "Fence", "id": "fence-1", "position": [1, 0, 4], "rotation": 90,
//      "parent": "yard", "options": {"gate": "gate-1"}}
//   ]}
//
// They are made in this order and wake after the last one. An entry with a mistake is logged and
// left out.
#pragma once

#include <string_view>

#include "engine/json.h"
#include "engine/ref.h"
#include "engine/scene_object.h"
#include "engine/text.h"

namespace engine {

// A component that takes an entry's options. All objects of the level exist by then, none is awake;
// a field of type Ref reads another entry's id.
class LevelConfigurable {
 public:
  virtual ~LevelConfigurable() = default;
  virtual void Configure(const Json& options) = 0;
};

// The path is that of an asset. For the builder of a scene.
void BuildLevel(std::string_view path);

// While options are read. Throws JsonException for an unknown id.
SceneObject& LevelObject(const std::string& id);

template <class T>
void ReadJson(const Json& json, Ref<T>& reference) {
  SceneObject& object = LevelObject(json.AsText());
  if constexpr (std::is_same_v<T, SceneObject>) {
    reference = object;
  } else {
    reference = object.GetComponentInChildren<T>(Search::All);
    if (!reference) {
      throw JsonException(Format("\"{0}\" has no {1}", json.AsText(), TypeName<T>()));
    }
  }
}

template <class T>
Json WriteJson(const Ref<T>& reference) {
  const auto* object = dynamic_cast<const Object*>(reference.Get());
  return object ? Json(object->ScenePath()) : Json();
}

}  // namespace engine
