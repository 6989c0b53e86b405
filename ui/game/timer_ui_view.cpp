/*
 * Shows the remaining time and reports its beginning, progress and end.
 */
#include "ui/game/timer_ui_view.h"

#include "engine/ui/label.h"
#include "foundation/time_text.h"

namespace ui {

void TimerUiView::Refresh(float remainderS, float progress) {
  // A refresh after the end counts as a new beginning.
  if (std::exchange(_isCompleted, false)) onBegin.Invoke();
  textTimer->Text(foundation::ToHmsString(remainderS));
  onProgress.Invoke(progress);
}

void TimerUiView::Completed() {
  if (!std::exchange(_isCompleted, true)) onCompleted.Invoke();
}

}  // namespace ui
