// The camera looks here for a moment, whenever an event of the template wants it.
#pragma once

#include <memory>

#include "engine/scene_object.h"

namespace world {
class CameraOperation;
}

namespace presentation {

class CameraGlance final : public engine::Component {
 public:
  float seconds = 1;
  float halfWidth = 0;  // the player steps aside if he hides it

  // Begins some seconds before there is something to see.
  void Look(float before = 0);

 private:
  // What stands beside something that is being looked at is seen with it.
  bool IsSeenWithAnother() const;

  std::weak_ptr<world::CameraOperation> _look;
};

}  // namespace presentation
