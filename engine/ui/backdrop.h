// Behind a window: takes the taps beside it, and keeps all drags from what lies further back.
#pragma once

#include "engine/ui/button.h"

namespace engine {

class Backdrop final : public Button {
 public:
  static bool IsAnyShown();

  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
