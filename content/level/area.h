#pragma once

#include "engine/math.h"

namespace content {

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

  template <class V>
  void Fields(V& v) {
    v("from", from);
    v("to", to);
  }
};

}  // namespace content
