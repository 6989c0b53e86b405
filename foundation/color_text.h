// Colours as "#RRGGBBAA" and "#RRGGBB".
#pragma once

#include <string>

#include "engine/math.h"

namespace foundation {

std::string ToHexRgba(engine::Color color);
std::string ToHexRgb(engine::Color color);

}  // namespace foundation
