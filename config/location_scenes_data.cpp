/*
 * LevelNames fills its list on first use, so levels must be complete by then. GetScene searches
 * levels on every call, takes the first match and throws without one.
 */
#include "config/location_scenes_data.h"

#include <stdexcept>

#include "engine/text.h"

namespace config {

const std::vector<std::string>& LocationScenesData::LevelNames() const {
  if (_levelNames.empty()) {
    for (const LocationData& level : levels) _levelNames.push_back(level.name);
  }
  return _levelNames;
}

const std::string& LocationScenesData::GetScene(std::string_view name) const {
  const auto level = std::ranges::find(levels, name, &LocationData::name);
  if (level != levels.end()) return level->scene;
  throw std::out_of_range(engine::Format("[LocationScenesData] No scene for level '{0}'", name));
}

}  // namespace config
