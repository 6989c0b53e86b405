// Where there is room on a crowded screen.
#pragma once

#include <span>

#include "engine/math.h"

namespace presentation {

bool Overlap(const engine::Rect& a, const engine::Rect& b);

// Moves a rectangle as little as possible, so that it lies in the room and on nothing that is
// taken. Where there is no such place it only comes into the room.
engine::Rect NearestFree(engine::Rect wanted, const engine::Rect& room,
                         std::span<const engine::Rect> taken);

}  // namespace presentation
