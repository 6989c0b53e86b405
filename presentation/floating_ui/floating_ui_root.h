// Where all floating panels lie: over the joystick pad and the markers, under the rest of the
// HUD.
#pragma once

#include "engine/transform.h"
#include "ui/framework/ui_controller.h"

namespace presentation {

class FloatingUiRootView final : public ui::UiView {
 public:
  engine::Ref<engine::Transform> root;
};

class FloatingUiRootController final : public ui::UiController<FloatingUiRootView> {
 public:
  engine::Transform& Root() const { return *View().root; }

 protected:
  void OnShow() override;
};

}  // namespace presentation
