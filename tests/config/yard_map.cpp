/*
 * Reads the level "Levels/Yard" in the constructor and keeps where its objects stand and what
 * garbage each action wants gone, so that lookups later need only these two maps.
 */
#include "tests/config/yard_map.h"

#include <algorithm>

#include "config/design_text.h"
#include "engine/assets.h"
#include "engine/json.h"

using engine::Json;

YardMap::YardMap() {
  const std::map<std::string, const char*> kinds = {
      {"LeafPile", "leaves"},        {"Crate", "crate"},          {"RubblePile", "rubble"},
      {"ScrapPile", "scrap"},        {"OldSofa", "oldFurniture"}, {"OldCloset", "oldFurniture"},
      {"ConcreteBlock", "concrete"},
  };
  const auto level = engine::Load<Json>("Levels/Yard");
  std::map<std::string, std::string> templates;
  // Goes first over all objects, since a group may name pieces that come after it in the file.
  for (const Json& object : (*level)["objects"].Items()) {
    const Json* id = object.Find("id");
    const Json* position = object.Find("position");
    if (!id || !position) continue;
    places[id->AsText()] = {static_cast<float>(position->Items()[0].AsNumber()),
                            static_cast<float>(position->Items()[2].AsNumber())};
    templates[id->AsText()] = object["template"].AsText();
  }
  for (const Json& object : (*level)["objects"].Items()) {
    if (object["template"].AsText() != "GarbageGroup") continue;
    const Json& options = object["options"];
    // Groups with the same action share one entry: their counts add up, and first stays with the
    // earliest piece.
    GarbageGroup& group = garbage[config::IdNamed(options["action"].AsText())];
    for (const Json& piece : options["garbage"].Items()) {
      if (group.first.empty()) group.first = piece.AsText();
      // Both at calls throw if a piece has no template noted above or its template isn't among
      // kinds.
      ++group.count[config::IdNamed(kinds.at(templates.at(piece.AsText())))];
    }
  }
}

bool YardMap::Holds(foundation::GlobalId id) const {
  return places.contains(config::NameOfId(id)) ||
         std::ranges::any_of(garbage,
                             [&](const auto& group) { return group.second.count.contains(id); });
}
