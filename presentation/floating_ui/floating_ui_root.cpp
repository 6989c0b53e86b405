/*
 * Keeps the layer of floating panels at its place among its siblings and fades all of them
 * together.
 */
#include "presentation/floating_ui/floating_ui_root.h"

#include "engine/ui/canvas.h"
#include "runtime/di/binding.h"

namespace presentation {

void FloatingUiRootController::OnShow() {
  Root().Owner().SetSiblingIndex(2);
}

void FloatingUiRootController::ShowPanels(bool isShown) {
  constexpr float Seconds = 0.3f;
  engine::CanvasGroup& panels = *View().panels;
  panels.BlocksTouches(isShown);
  // Touches switch at once, but an earlier fade must stop first, or two would drive the same
  // group.
  _fade.Kill();
  _fade = engine::FadeTo(panels, isShown ? 1.0f : 0.0f, Seconds);
  _fade.TiedTo(engine::Ref(panels));
}

BOUND_AS(FloatingUiRootController)
BOUND_VIEW(FloatingUiRootView)

}  // namespace presentation
