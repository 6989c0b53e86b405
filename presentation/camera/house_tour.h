// At the end of the story the camera goes from room to room, then shows the house as a whole, and
// at last where there is still something to do.
//
//   {"rooms": [[0, 0, 4.5], [6, 0, 4.5]], "whole": [3, 9, -1], "afterwards": [4, 0, -1]}
#pragma once

#include <vector>

#include "engine/events.h"
#include "engine/level.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "world/location/story_end_view.h"

namespace presentation {

class HouseTour final : public engine::Component,
                        public engine::LevelConfigurable,
                        public world::IStoryEndView {
 public:
  // Told where the middle of it is.
  engine::TemplateEvent<engine::Vector3> onRoom, onWhole;

  void Celebrate() override;
  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("rooms", _rooms);
    v("whole", _whole);
    v("afterwards", _afterwards);
  }

 private:
  engine::Sequence Walk();

  std::vector<engine::Vector3> _rooms;
  // The camera follows from its usual distance: higher and nearer to it shows more.
  engine::Vector3 _whole;
  engine::Vector3 _afterwards;
};

}  // namespace presentation
