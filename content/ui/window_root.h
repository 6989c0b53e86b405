#pragma once

#include <string>

#include "engine/ui/canvas.h"
#include "media/animator/kelm_animator.h"

namespace content {

// Fills the screen, hidden until its window is opened.
inline engine::SceneObject& NewWindowRoot(std::string name) {
  engine::SceneObject& root = engine::NewElement(std::move(name));
  engine::RectOf(root).Stretch();
  root.AddComponent<engine::CanvasGroup>();
  root.AddComponent<media::KelmAnimator>("Animations/Panel");
  root.SetActive(false);
  return root;
}

}  // namespace content
