/*
 * Turns one level asset into lookup tables. The constructor finds the level whose Location has the
 * given name, indexes its objects by id and ground position, then sorts the garbage into the
 * groups that actions ask for and the loose rest. The indexing pass has to come first, because
 * both the start and the groups are looked up in what it gathers.
 */
#include "tests/config/level_map.h"

#include <algorithm>

#include "config/design_text.h"
#include "content/garbage/garbage.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/json.h"
#include "engine/template.h"
#include "world/garbage/outside_garbage_view.h"

using engine::Json;

namespace {

// Null for another location's level.
const Json* FindLocation(const Json& level, const std::string& name) {
  for (const Json& object : level["objects"].Items()) {
    if (object["template"] != Json("Location")) continue;
    const Json& options = object["options"];
    // The first Location in a level decides. The pointer leads into the level's own Json, so it
    // lives no longer than that.
    return options["name"] == Json(name) ? &options : nullptr;
  }
  return nullptr;
}

// As the game's templates of garbage tell it. Empty for all else.
foundation::GlobalId KindOfGarbage(const std::string& templateName) {
  const engine::Template<> source(templateName);
  const auto* piece =
      source ? source.Specimen().GetComponent<world::IOutsideGarbageView>() : nullptr;
  return piece ? piece->Id() : foundation::GlobalId::Empty;
}

}  // namespace

LevelMap::LevelMap(const std::string& location) {
  const engine::Application app;  // holds what is made of the templates
  content::RegisterGarbage();
  const auto levels = engine::LoadAll<Json>("Levels");
  const auto level = std::ranges::find_if(
      levels, [&](const auto& level) { return FindLocation(*level, location) != nullptr; });
  if (level == levels.end()) throw std::invalid_argument("No level's Location is " + location);
  const Json::Array& objects = (**level)["objects"].Items();
  std::map<std::string, foundation::GlobalId> kinds;  // of the garbage, by its id
  for (const Json& object : objects) {
    const Json* id = object.Find("id");
    const Json* position = object.Find("position");
    if (id) things.insert(id->AsText());
    if (!id || !position) continue;
    // The middle coordinate is dropped, so distances are measured on the ground.
    places[id->AsText()] = {static_cast<float>(position->Items()[0].AsNumber()),
                            static_cast<float>(position->Items()[2].AsNumber())};
    const foundation::GlobalId kind = KindOfGarbage(object["template"].AsText());
    if (kind != foundation::GlobalId::Empty) kinds[id->AsText()] = kind;
  }
  start = places.at((*FindLocation(**level, location))["player"].AsText());
  for (const Json& object : objects) {
    if (object["template"].AsText() != "GarbageGroup") continue;
    const Json& options = object["options"];
    // Groups that name the same action share one entry, which keeps the first piece of the earlier
    // group.
    GarbageGroup& group = garbage[config::IdNamed(options["action"].AsText())];
    for (const Json& piece : options["garbage"].Items()) {
      if (group.first.empty()) group.first = piece.AsText();
      const auto kind = kinds.find(piece.AsText());
      if (kind == kinds.end()) continue;  // which the game tells when it starts
      ++group.count[kind->second];
      // Taking the piece out makes one that is listed twice count once, and leaves the loose
      // garbage behind in the map.
      kinds.erase(kind);
    }
  }
  for (const auto& [id, kind] : kinds) looseGarbage.push_back(id);
}

bool LevelMap::Holds(foundation::GlobalId id) const {
  // Garbage matches by kind, and only if it belongs to a group.
  return things.contains(config::NameOfId(id)) ||
         std::ranges::any_of(garbage,
                             [&](const auto& group) { return group.second.count.contains(id); });
}
