/*
 * Replaces the shared materials of each listed renderer with one material for every slot, skipping
 * empty references.
 */
#include "media/behaviours/renderer_set_material_tool.h"

#include "engine/render.h"

namespace media {

void RendererSetMaterialTool::SetMaterial(const std::shared_ptr<engine::Material>& material) {
  for (const auto& renderer : renderers) {
    if (renderer) renderer->SharedMaterials({renderer->MaterialCount(), material});
  }
}

}  // namespace media
