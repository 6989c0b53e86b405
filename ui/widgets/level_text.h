#pragma once

#include <string>

#include "engine/text.h"

namespace ui {

// Wherever a level is told: of a tool, and of the player.
inline std::string LevelText(int level) {
  return engine::Format("LVL {0}", level);
}

}  // namespace ui
