/*
 * The renderers go on before the "show" clip starts and off in the callback of "hide".
 */
#include "presentation/constructions/roof_view.h"

#include "engine/render.h"
#include "media/animator/kelm_animator.h"

namespace presentation {

void RoofView::Show() {
  SetVisible(true);
  animator->Play("show");
}

void RoofView::Hide() {
  // The view may be gone when the callback runs.
  animator->Play("hide", [view = engine::Ref(*this)] {
    if (view) view->SetVisible(false);
  });
}

void RoofView::SetVisible(bool visible) {
  for (const auto& renderer : meshRenderers) renderer->Enabled(visible);
}

}  // namespace presentation
