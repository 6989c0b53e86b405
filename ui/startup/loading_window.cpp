#include "ui/startup/loading_window.h"

#include "engine/time.h"
#include "runtime/di/binding.h"

namespace ui {

void LoadingView::OnEnabled() {
  _wanted = _shown = 0;
  onProgress.Invoke(0);
}

void LoadingView::OnUpdate() {
  // Long frames are usual while scenes load; the bar shall not jump in them.
  const float delta = std::min(engine::Time::UnscaledDelta(), 0.05f);
  _shown += (_wanted - _shown) * std::min(1.0f, delta * 5);
  onProgress.Invoke(_shown);
}

void LoadingController::Update() {
  if (const auto& loading = _progress.Value()) View().SetProgress(loading->Progress());
}

BOUND_AS(LoadingProgressHolder, ILoadingProgressHolder)
BOUND_AS(LoadingController)
BOUND_VIEW(LoadingView)
BOUND_AS(LoadingWindow)

}  // namespace ui
