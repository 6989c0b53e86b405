// What a level's file tells those who play it on paper.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/math.h"
#include "foundation/global_id.h"

struct GarbageGroup {
  std::string first;                          // where one begins
  std::map<foundation::GlobalId, int> count;  // by the kind of garbage
};

struct LevelMap {
  // Of the level whose Location has this name.
  explicit LevelMap(const std::string& location);

  // A thing by its id, garbage by its kind.
  bool Holds(foundation::GlobalId id) const;

  std::set<std::string> things;
  std::map<std::string, engine::Vector2> places;         // of those that have one
  std::map<foundation::GlobalId, GarbageGroup> garbage;  // by the action that wants it destroyed
  std::vector<std::string> looseGarbage;                 // which no action wants destroyed
  engine::Vector2 start;
};
