#include "engine/level.h"

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/world.h"

namespace engine {
namespace {

struct Entry {
  std::string templateName, id, parent;
  Vector3 position;
  Json rotation;  // degrees: about the vertical, or all three
  Json scale;     // one number, or three
  Json options;

  template <class V>
  void Fields(V& v) {
    v("template", templateName);
    v("id", id);
    v("parent", parent);
    v("position", position);
    v("rotation", rotation);
    v("scale", scale);
    v("options", options);
  }
};

struct Built {
  std::string name;  // for log lines
  Ref<SceneObject> object;
  Json options;
};

// Of the level whose options are being read.
std::map<std::string, Ref<SceneObject>>* objectsById = nullptr;

// The field is named in the message.
template <class T>
T Read(const Json& json, std::string_view field) {
  try {
    return FromJson<T>(json);
  } catch (const JsonException& exception) {
    throw exception.In(field);
  }
}

void Place(SceneObject& object, const Entry& entry) {
  Transform& transform = object.Transform();
  transform.LocalPosition(entry.position);
  if (entry.rotation.IsNumber()) {
    transform.LocalEulerAngles({0, static_cast<float>(entry.rotation.AsNumber()), 0});
  } else if (!entry.rotation.IsNull()) {
    transform.LocalEulerAngles(Read<Vector3>(entry.rotation, "rotation"));
  }
  if (entry.scale.IsNumber()) {
    transform.LocalScale(Vector3::One() * static_cast<float>(entry.scale.AsNumber()));
  } else if (!entry.scale.IsNull()) {
    transform.LocalScale(Read<Vector3>(entry.scale, "scale"));
  }
}

// A misspelled field would silently do nothing.
void RefuseUnknownFields(const Json& json) {
  static const Json known = ToJson(Entry());
  for (const auto& [field, value] : json.Members()) {
    if (!known.Find(field)) throw JsonException("there is no such field", field);
  }
}

Built Build(const Json& json, std::string& name) {
  RefuseUnknownFields(json);
  const Entry entry = FromJson<Entry>(json);
  name += " (" + (entry.id.empty() ? entry.templateName : entry.id) + ")";
  const TemplateInfo* source = FindTemplate(entry.templateName);
  if (!source)
    throw JsonException("there is no template \"" + entry.templateName + "\"", "template");
  if (objectsById->contains(entry.id)) throw JsonException("is taken", "id");
  SceneObject* parent =
      entry.parent.empty() ? nullptr : Read<Ref<SceneObject>>(entry.parent, "parent").Get();
  SceneObject& object = InstantiateObject(source, {.parent = parent});
  try {
    Place(object, entry);
  } catch (...) {
    Destroy(object);
    throw;
  }
  if (!entry.id.empty()) {
    object.Name(entry.id);
    objectsById->emplace(entry.id, object);
  }
  return {name, object, entry.options};
}

}  // namespace

SceneObject& LevelObject(const std::string& id) {
  if (objectsById) {
    const auto found = objectsById->find(id);
    if (found != objectsById->end() && found->second) return *found->second;
  }
  throw JsonException("no object has the id \"" + id + "\"");
}

void BuildLevel(std::string_view path) {
  const std::shared_ptr<Json> level = Load<Json>(path);
  if (!level) {
    LogError(Format("[Level] {0}: the file is missing or damaged", path));
    return;
  }
  World& world = World::Current();
  std::map<std::string, Ref<SceneObject>> byId;
  const auto outer = std::exchange(objectsById, &byId);
  world.Hold();
  std::vector<Built> built;
  const auto guarded = [&](const std::string& name, auto&& work) {
    try {
      work();
    } catch (const std::exception& exception) {
      LogError(Format("[Level] {0}: {1}: {2}", path, name, exception.what()));
    }
  };
  guarded("objects", [&] {
    const Json::Array& entries = (*level)["objects"].Items();
    for (size_t i = 0; i < entries.size(); ++i) {
      std::string name = Format("entry {0}", i + 1);
      guarded(name, [&] { built.push_back(Build(entries[i], name)); });
    }
  });
  for (const Built& entry : built) {
    if (entry.options.IsNull()) continue;
    for (LevelConfigurable* part :
         entry.object->GetComponentsInChildren<LevelConfigurable>(Search::All)) {
      guarded(entry.name + ": options", [&] { part->Configure(entry.options); });
    }
  }
  objectsById = outer;
  world.Release();
}

}  // namespace engine
