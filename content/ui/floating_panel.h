#pragma once

#include "engine/ui/canvas.h"
#include "media/animator/kelm_animator.h"

namespace content {

// Hangs over something, fading in and out.
template <class TView>
TView& NewPanel(engine::Vector2 size) {
  engine::SceneObject& panel = engine::NewElement(engine::TypeName<TView>());
  engine::RectOf(panel).Size(size);
  panel.AddComponent<engine::CanvasGroup>();
  panel.AddComponent<media::KelmAnimator>("Animations/Panel");
  return panel.AddComponent<TView>();
}

}  // namespace content
