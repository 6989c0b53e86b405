// Where a character holds its tools.
#pragma once

#include <vector>

#include "config/limb_type.h"
#include "engine/transform.h"

namespace world {

struct LimbData {
  config::ELimbType type{};
  engine::Ref<engine::Transform> transform;
};

class LimbsView final : public engine::Component {
 public:
  engine::Ref<engine::Transform> root;
  std::vector<LimbData> limbs;

  // The root for a limb that the character lacks.
  const engine::Ref<engine::Transform>& GetLimb(config::ELimbType limbType) const {
    for (const LimbData& limb : limbs) {
      if (limb.type == limbType) return limb.transform;
    }
    return root;
  }
};

}  // namespace world
