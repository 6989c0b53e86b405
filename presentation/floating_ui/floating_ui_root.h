// Where all floating panels lie: over the joystick pad and the markers, under the rest of the
// HUD.
#pragma once

#include "engine/transform.h"
#include "engine/tween.h"
#include "ui/framework/ui_controller.h"

namespace engine {
class CanvasGroup;
}

namespace presentation {

class FloatingUiRootView final : public ui::UiView {
 public:
  engine::Ref<engine::Transform> root;
  engine::Ref<engine::CanvasGroup> panels;
};

class FloatingUiRootController final : public ui::UiController<FloatingUiRootView> {
 public:
  engine::Transform& Root() const { return *View().root; }
  // All of them at once, as for a celebration.
  void ShowPanels(bool isShown);

 protected:
  void OnShow() override;

 private:
  engine::Tween _fade;
};

}  // namespace presentation
