#pragma once

#include <vector>

#include "engine/scene_object.h"

namespace engine {
class MeshRenderer;
}
namespace media {
class KelmAnimator;
}

namespace presentation {

// Lifts off for whoever is inside. For events of templates.
class RoofView final : public engine::Component {
 public:
  std::vector<engine::Ref<engine::MeshRenderer>> meshRenderers;
  engine::Ref<media::KelmAnimator> animator;  // with the clips "show" and "hide"

  void Show();
  void Hide();

 private:
  void SetVisible(bool visible);
};

}  // namespace presentation
