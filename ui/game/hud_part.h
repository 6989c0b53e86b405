// What of the screen the HUD really covers: panels and markers of the world keep clear of it.
#pragma once

#include <vector>

#include "engine/math.h"
#include "engine/scene_object.h"

namespace ui {

// On an element of the HUD that fills its whole rectangle while it is seen.
class HudPart final : public engine::Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
};

// In pixels, as it was when the frame's first caller asked.
const std::vector<engine::Rect>& CoveredByHud();

}  // namespace ui
