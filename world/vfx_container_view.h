#pragma once

#include "config/vfx_container_point.h"
#include "engine/transform.h"

namespace world {

// Where effects are attached to a character.
class VfxContainerView final : public engine::Component {
 public:
  engine::Ref<engine::Transform> root;

  const engine::Ref<engine::Transform>& GetContainer(config::EVfxContainerPoint /*point*/) const {
    return root;
  }
};

}  // namespace world
