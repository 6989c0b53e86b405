// The ground of a level: a lawn with worn paths. What is walkable of it is told by options:
//
//   {"template": "Ground", "options": {
//     "size": [60, 60], "walkable": {"from": [-10, -8], "to": [10, 8]},
//     "paths": [{"width": 1.6, "points": [[0, -8], [0, 2]]}],
//     "bare": [{"from": [-3, 2], "to": [9, 12]}]}}               no grass grows there
#pragma once

#include <vector>

#include "content/level/area.h"
#include "engine/level.h"

namespace content {

class GroundBuilder final : public engine::Component, public engine::LevelConfigurable {
 public:
  struct Path {
    float width = 1.5f;
    std::vector<engine::Vector2> points;
    template <class V>
    void Fields(V& v) {
      v("width", width);
      v("points", points);
    }
  };

  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("size", _size);
    v("walkable", _walkable);
    v("paths", _paths);
    v("bare", _bare);
  }

 private:
  // How far inside a path, in units; negative outside.
  float DepthInPath(engine::Vector2 at) const;
  bool IsBare(engine::Vector2 at) const;

  engine::Vector2 _size{60, 60};
  Area _walkable;
  std::vector<Path> _paths;
  std::vector<Area> _bare;
};

}  // namespace content
