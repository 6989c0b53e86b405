#include "tests/config/level_map.h"

#include <algorithm>

#include "config/design_text.h"
#include "engine/assets.h"
#include "engine/json.h"

using engine::Json;

namespace {

// Null for another location's level.
const Json* FindLocation(const Json& level, const std::string& name) {
  for (const Json& object : level["objects"].Items()) {
    if (object["template"] != Json("Location")) continue;
    const Json& options = object["options"];
    return options["name"] == Json(name) ? &options : nullptr;
  }
  return nullptr;
}

}  // namespace

LevelMap::LevelMap(const std::string& location) {
  const std::map<std::string, const char*> kinds = {
      {"LeafPile", "leaves"},        {"Crate", "crate"},          {"RubblePile", "rubble"},
      {"ScrapPile", "scrap"},        {"OldSofa", "oldFurniture"}, {"OldCloset", "oldFurniture"},
      {"ConcreteBlock", "concrete"},
  };
  const auto levels = engine::LoadAll<Json>("Levels");
  const auto level = std::ranges::find_if(
      levels, [&](const auto& level) { return FindLocation(*level, location) != nullptr; });
  if (level == levels.end()) throw std::invalid_argument("No level's Location is " + location);
  const Json::Array& objects = (**level)["objects"].Items();
  std::map<std::string, std::string> templates;
  for (const Json& object : objects) {
    const Json* id = object.Find("id");
    const Json* position = object.Find("position");
    if (id) things.insert(id->AsText());
    if (!id || !position) continue;
    places[id->AsText()] = {static_cast<float>(position->Items()[0].AsNumber()),
                            static_cast<float>(position->Items()[2].AsNumber())};
    templates[id->AsText()] = object["template"].AsText();
  }
  start = places.at((*FindLocation(**level, location))["player"].AsText());
  for (const Json& object : objects) {
    if (object["template"].AsText() != "GarbageGroup") continue;
    const Json& options = object["options"];
    GarbageGroup& group = garbage[config::IdNamed(options["action"].AsText())];
    for (const Json& piece : options["garbage"].Items()) {
      if (group.first.empty()) group.first = piece.AsText();
      const auto kind = kinds.find(templates[piece.AsText()]);
      if (kind == kinds.end()) continue;  // which the game tells when it starts
      ++group.count[config::IdNamed(kind->second)];
      templates.erase(piece.AsText());
    }
  }
  for (const auto& [id, name] : templates) {
    if (kinds.contains(name)) looseGarbage.push_back(id);
  }
}

bool LevelMap::Holds(foundation::GlobalId id) const {
  return things.contains(config::NameOfId(id)) ||
         std::ranges::any_of(garbage,
                             [&](const auto& group) { return group.second.count.contains(id); });
}
