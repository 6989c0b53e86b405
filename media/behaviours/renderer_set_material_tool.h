// Gives a set of renderers one material.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene_object.h"

namespace engine {
class Renderer;
struct Material;
}  // namespace engine

namespace media {

class RendererSetMaterialTool : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Renderer>> renderers;

  // In all slots.
  void SetMaterial(const std::shared_ptr<engine::Material>& material);
};

}  // namespace media
