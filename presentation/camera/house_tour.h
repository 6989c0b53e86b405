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

namespace world {
class CameraOperation;
}

namespace presentation {

class HouseTour final : public engine::Component,
                        public engine::LevelConfigurable,
                        public world::IStoryEndView {
 public:
  // Told where the middle of it is.
  engine::TemplateEvent<engine::Vector3> onRoom, onWhole;

  void Celebrate(std::function<void()> onSeen) override;
  // Free places for furniture.
  void ShowWhatIsLeft() override;
  void Configure(const engine::Json& options) override;
  template <class V>
  void Fields(V& v) {
    v("rooms", _rooms);
    v("whole", _whole);
    v("afterwards", _afterwards);
  }

 private:
  using Walk = engine::Sequence (HouseTour::*)();

  // One look with a target that moves: who steers ends all of it.
  std::shared_ptr<world::CameraOperation> Lead(engine::Vector3 start, float seconds, Walk walk);
  engine::Sequence WalkThroughRooms();
  engine::Sequence WalkToPlaces();
  void Go(engine::Sequence& walk, engine::Vector3 place, float seconds);
  // Once.
  void Cheer(engine::Vector3 place);

  std::vector<engine::Vector3> _rooms;
  // The camera follows from its usual distance: higher and nearer to it shows more.
  engine::Vector3 _whole;
  engine::Vector3 _afterwards;
  std::vector<engine::Vector3> _freePlaces;
  std::function<void()> _onSeen;
  engine::Sequence _walk;
};

}  // namespace presentation
