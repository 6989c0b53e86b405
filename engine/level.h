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

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.h"
#include "engine/ref.h"
#include "engine/scene_object.h"
#include "engine/text.h"

namespace engine {

// A component that takes an entry's options. All objects of the level exist by then, none is awake;
// a field of type Ref reads another entry's id. All such components below the object are given the
// same options; one that none of them asks for is logged as a mistake.
class LevelConfigurable {
 public:
  virtual ~LevelConfigurable() = default;
  virtual void Configure(const Json& options) = 0;
};

// Builds a level in small steps, for the builder of a scene that spreads them over frames. The path
// is that of an asset.
class LevelBuilder {
 public:
  explicit LevelBuilder(std::string path);

  // Makes the next object or, when all are there, reads the next one's options. What is made wakes
  // when the step ends, unless the world is held: scenes do that until they are complete. Returns
  // the part that is done, 1 at the end.
  float Step();

 private:
  struct Built {
    std::string name;  // for log lines
    Ref<SceneObject> object;
    Json options;
  };

  template <class Work>
  bool Guard(const std::string& name, Work work) const;
  void Build(const Json& json, std::string& name);
  void Configure(const Built& entry) const;

  std::string _path;
  std::shared_ptr<const Json> _level;
  size_t _entries = 0, _next = 0, _configured = 0;
  std::vector<Built> _built;
  std::map<std::string, Ref<SceneObject>> _objectsById;
};

// All at once.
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
