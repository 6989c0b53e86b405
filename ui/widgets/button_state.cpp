/*
 * Locks or unlocks a button and shows it: full opacity when available, 0.45 when not, through a
 * CanvasGroup added if missing.
 */
#include "ui/widgets/button_state.h"

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"

namespace ui {

void SetAvailable(engine::Button& button, bool isAvailable) {
  button.Interactable(isAvailable);
  auto* group = button.Owner().GetComponent<engine::CanvasGroup>();
  (group ? *group : button.Owner().AddComponent<engine::CanvasGroup>())
      .Alpha(isAvailable ? 1 : 0.45f);
}

}  // namespace ui
