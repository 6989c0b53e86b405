// Tests say where they play: `firstLocation` may be any level that somebody works on.
#pragma once

#include <string>

#include "config/location_scenes_data.h"
#include "content/scenes.h"
#include "foundation/scriptable_singleton.h"

inline void StartGameIn(const std::string& location, const content::StartOptions& options = {}) {
  foundation::ScriptableSingleton<config::LocationScenesData>::Instance()->firstLocation = location;
  content::StartGame(options);
}
