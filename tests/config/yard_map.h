// What the level's file tells those who play the Yard on paper.
#pragma once

#include <map>
#include <string>

#include "engine/math.h"
#include "foundation/global_id.h"

struct GarbageGroup {
  std::string first;                          // where one begins
  std::map<foundation::GlobalId, int> count;  // by the kind of garbage
};

struct YardMap {
  YardMap();

  // A thing by its id, garbage by its kind.
  bool Holds(foundation::GlobalId id) const;

  std::map<std::string, engine::Vector2> places;
  std::map<foundation::GlobalId, GarbageGroup> garbage;  // by the action that wants it destroyed
};
