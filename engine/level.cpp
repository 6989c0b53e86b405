/*
 * Turns the entries of a level asset into scene objects, one piece of work per step. The first
 * steps create and place objects and queue their options; later ones hand out the options, when
 * ids from the whole list can be resolved. Ids are looked up through a file-wide pointer that is
 * set only during a step. A mistake is logged and the work goes on with the next entry.
 */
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
  // A lone number turns about the vertical: 90 becomes (0, 90, 0). Null leaves the rotation as
  // instantiated.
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

}  // namespace

// Outside a step there is no map to search, so any id is refused.
SceneObject& LevelObject(const std::string& id) {
  if (objectsById) {
    const auto found = objectsById->find(id);
    if (found != objectsById->end() && found->second) return *found->second;
  }
  throw JsonException("no object has the id \"" + id + "\"");
}

LevelBuilder::LevelBuilder(std::string path) : _path(std::move(path)), _level(Load<Json>(_path)) {
  if (!_level) {
    LogError(Format("[Level] {0}: the file is missing or damaged", _path));
    return;
  }
  // If "objects" is missing or no array, Items throws and the count stays 0, so the first step
  // already returns 1.
  Guard("objects", [&] { _entries = (*_level)["objects"].Items().size(); });
}

// False means that the work threw and the message was logged. The name is read only then, so Build
// can still extend it.
template <class Work>
bool LevelBuilder::Guard(const std::string& name, Work work) const {
  try {
    work();
    return true;
  } catch (const std::exception& exception) {
    LogError(Format("[Level] {0}: {1}: {2}", _path, name, exception.what()));
    return false;
  }
}

void LevelBuilder::Build(const Json& json, std::string& name) {
  const UnreadMembers unread(json);
  for (const char* member : {"id", "template"}) {
    const Json* label = json.Find(member);
    if (!label || !label->IsText()) continue;
    name += " (" + label->AsText() + ")";
    break;
  }
  const Entry entry = FromJson<Entry>(json);
  // Comes after the entry was read, which marks its members as asked for, and before anything is
  // instantiated.
  unread.Refuse();
  const TemplateInfo* source = FindTemplate(entry.templateName);
  if (!source)
    throw JsonException("there is no template \"" + entry.templateName + "\"", "template");
  if (_objectsById.contains(entry.id)) throw JsonException("is taken", "id");
  // Resolved through the ids registered so far, so a parent must stand earlier in the list than
  // its children.
  SceneObject* parent =
      entry.parent.empty() ? nullptr : Read<Ref<SceneObject>>(entry.parent, "parent").Get();
  SceneObject& object = InstantiateObject(source, {.parent = parent});
  // A malformed rotation or scale shows only here, when the object already exists; it must go for
  // the entry to be left out whole.
  try {
    Place(object, entry);
  } catch (...) {
    Destroy(object);
    throw;
  }
  if (!entry.id.empty()) {
    object.Name(entry.id);
    _objectsById.emplace(entry.id, object);
  }
  if (!entry.options.IsNull()) _built.push_back({name, object, entry.options});
}

void LevelBuilder::Configure(const Built& entry) const {
  if (!entry.object) return;
  const UnreadMembers unread(entry.options);
  bool isSound = true;
  for (LevelConfigurable* part :
       entry.object->GetComponentsInChildren<LevelConfigurable>(Search::All)) {
    // Guard runs even after an earlier part failed, so each part gets the options.
    isSound &= Guard(entry.name + ": options", [&] { part->Configure(entry.options); });
  }
  // Whoever stopped at a mistake didn't ask for the rest.
  if (!isSound) return;
  for (const std::string& option : unread.Places()) {
    LogError(Format("[Level] {0}: {1}: options: {2}: nothing in it has such an option", _path,
                    entry.name, option));
  }
}

float LevelBuilder::Step() {
  // The previous map is put back below, so a level built within another's step doesn't cut off the
  // outer one's ids.
  const auto outer = std::exchange(objectsById, &_objectsById);
  World& world = World::Current();
  world.Hold();
  if (_next < _entries) {
    std::string name = Format("entry {0}", _next + 1);
    Guard(name, [&] { Build((*_level)["objects"].Items()[_next], name); });
    // Advances after a failure too, or the same bad entry would be tried forever.
    ++_next;
  } else if (_configured < _built.size()) {
    Configure(_built[_configured++]);
  }
  objectsById = outer;
  world.Release();
  // The total grows as options are queued: with three entries, the first having options, step one
  // gives 1 / 4. An empty level skips the division.
  const size_t done = _next + _configured, all = _entries + _built.size();
  return done < all ? static_cast<float>(done) / static_cast<float>(all) : 1;
}

void BuildLevel(std::string_view path) {
  World& world = World::Current();
  // This outer hold outlasts the one in each step, so nothing wakes before the last step.
  world.Hold();
  for (LevelBuilder level{std::string(path)}; level.Step() < 1;) {
  }
  world.Release();
}

}  // namespace engine
