/*
 * Shows the bar at once but switches it off only after the "hide" clip has had its time, or
 * immediately without an active animator.
 */
#include "ui/widgets/progress_view.h"

#include "engine/timers.h"
#include "engine/ui/image.h"
#include "media/animator/kelm_animator.h"

namespace ui {

void InteractProgressView::SetActive(bool isActive) {
  // Drops a pending switch-off, which would otherwise hide a bar shown again meanwhile.
  _waitDisposable.Dispose();
  if (isActive) {
    AProgressView::SetActive(true);
    if (animator) animator->PlayEvent("show");
  } else if (animator && animator->IsActive()) {
    animator->Play("hide");
    _waitDisposable = engine::After(animator->GetClipDuration("hide"), [view = engine::Ref(this)] {
      if (view) view->AProgressView::SetActive(false);
    });
  } else {
    AProgressView::SetActive(false);
  }
}

void InteractProgressView::OnProgress(float value) {
  imageProgress->FillAmount(value);
}

}  // namespace ui
