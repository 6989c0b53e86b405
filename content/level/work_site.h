// What is there for the work on a room only, such as paint cans: {"room": "hallWalls"}. It goes
// when the room is done.
#pragma once

#include "engine/level.h"
#include "engine/scene_object.h"

namespace presentation {
class ConstructionEp;
}

namespace content {

class WorkSite final : public engine::Component, public engine::LevelConfigurable {
 public:
  engine::Ref<engine::SceneObject> things;

  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("room", _room);
  }

 private:
  void Clear();

  engine::Ref<presentation::ConstructionEp> _room;
};

}  // namespace content
