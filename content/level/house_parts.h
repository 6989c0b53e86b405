// Houses, seen from above and the south-east. Rooms wait to be renovated, so floors and walls are
// objects of their own. All places count from the object.
//
//   {"template": "Walls", "options": {"foundation": {"from": [-3, 2], "to": [9, 12]},
//     "walls": [{"from": [-3, 12], "to": [9, 12], "height": 1.6}, ...]}}
#pragma once

#include <memory>
#include <vector>

#include "content/level/area.h"
#include "engine/level.h"

namespace engine {
class Mesh;
}

namespace content {

constexpr float FloorHeight = 0.16f;

struct WallLine {
  engine::Vector2 from, to;
  float height = 1;

  float Length() const { return (to - from).Magnitude(); }
  template <class V>
  void Fields(V& v) {
    v("from", from);
    v("to", to);
    v("height", height);
  }
};

// Throws when one is too far away.
void ExpectNear(const std::vector<WallLine>& walls);
// What is under a wall's old paint, and what is left of a floor's boards or tiles. Without the
// dirt.
std::shared_ptr<engine::Mesh> BarePlaster(const std::vector<WallLine>& walls);
std::shared_ptr<engine::Mesh> OldBoards(engine::Vector3 place, engine::Vector2 size, bool tiles);

// A piece of a wall's visible side, from the floor up.
struct WallPiece {
  engine::Vector3 place;
  engine::Quaternion rotation;  // its visible side faces -z
  engine::Vector2 size;         // width and height
};
std::vector<WallPiece> SplitWall(const WallLine& wall, float width);

class Walls final : public engine::Component, public engine::LevelConfigurable {
 public:
  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("foundation", _foundation);
    v("walls", _walls);
  }

 private:
  Area _foundation;
  std::vector<WallLine> _walls;
};

}  // namespace content
