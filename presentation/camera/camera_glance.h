// The camera looks here for a moment, whenever an event of the template wants it.
#pragma once

#include "engine/scene_object.h"

namespace presentation {

class CameraGlance final : public engine::Component {
 public:
  float seconds = 1;

  void Look();
};

}  // namespace presentation
