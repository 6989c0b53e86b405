#pragma once

#include <cmath>

#include "engine/json.h"
#include "engine/math.h"
#include "engine/text.h"

namespace content {

// People write levels: a slip in a number must not take all memory. Also refuses what is no number.
inline void ExpectNear(engine::Vector2 place) {
  constexpr float Farthest = 500;
  if (std::abs(place.x) <= Farthest && std::abs(place.y) <= Farthest) return;
  throw engine::JsonException(engine::Format("({0}, {1}) is too far away", place.x, place.y));
}

// A rectangle seen from above: {"from": [west, south], "to": [east, north]}.
struct Area {
  engine::Vector2 from, to;

  bool Contains(engine::Vector2 at) const {
    return at.x > from.x && at.y > from.y && at.x < to.x && at.y < to.y;
  }
  // Of a body whose top lies at this height.
  engine::Vector3 Center(float top, float thickness) const {
    return {(from.x + to.x) / 2, top - thickness / 2, (from.y + to.y) / 2};
  }
  engine::Vector3 Size(float thickness) const { return {to.x - from.x, thickness, to.y - from.y}; }

  void ExpectNear() const {
    for (const engine::Vector2 corner : {from, to}) content::ExpectNear(corner);
  }

  template <class V>
  void Fields(V& v) {
    v("from", from);
    v("to", to);
  }
};

}  // namespace content
