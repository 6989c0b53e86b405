#include "presentation/free_place.h"

#include <algorithm>
#include <limits>

namespace presentation {

using engine::Rect;

namespace {

// So that [from, from + size] lies within the room, or both have the same middle.
float Inside(float from, float size, float roomFrom, float roomSize) {
  if (size >= roomSize) return roomFrom + (roomSize - size) / 2;
  return engine::Clamp(from, roomFrom, roomFrom + roomSize - size);
}

// What touches along an edge doesn't count.
constexpr float Slack = 0.01f;

}  // namespace

bool Overlap(const Rect& a, const Rect& b) {
  return a.x + Slack < b.XMax() && b.x + Slack < a.XMax() && a.y + Slack < b.YMax() &&
         b.y + Slack < a.YMax();
}

Rect NearestFree(Rect wanted, const Rect& room, std::span<const Rect> taken) {
  wanted.x = Inside(wanted.x, wanted.width, room.x, room.width);
  wanted.y = Inside(wanted.y, wanted.height, room.y, room.height);
  const auto isFree = [&](const Rect& rect) {
    return std::ranges::none_of(taken, [&](const Rect& other) { return Overlap(rect, other); });
  };
  if (isFree(wanted)) return wanted;

  // The nearest free place is level with the wanted one, or with an edge of something.
  Rect best = wanted;
  float bestWay = std::numeric_limits<float>::max();
  const size_t count = 2 * taken.size() + 1;
  for (size_t i = 0; i < count; ++i) {
    Rect tried = wanted;
    if (i > 0) {
      const Rect& beside = taken[(i - 1) / 2];
      tried.x = i % 2 ? beside.x - tried.width : beside.XMax();
      if (tried.x < room.x || tried.XMax() > room.XMax()) continue;
    }
    for (size_t j = 0; j < count; ++j) {
      if (j > 0) {
        const Rect& beside = taken[(j - 1) / 2];
        tried.y = j % 2 ? beside.y - tried.height : beside.YMax();
        if (tried.y < room.y || tried.YMax() > room.YMax()) continue;
      } else {
        tried.y = wanted.y;
      }
      const float way =
          (engine::Vector2{tried.x, tried.y} - engine::Vector2{wanted.x, wanted.y}).SqrMagnitude();
      if (way >= bestWay || !isFree(tried)) continue;
      best = tried;
      bestWay = way;
    }
  }
  return best;
}

}  // namespace presentation
