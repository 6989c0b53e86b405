/*
 * Adds a video icon to a finished button and binds two handlers that switch it and its caption as
 * advertisements come and go.
 */
#include "content/ui/rewarded_button.h"

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/theme.h"
#include "ui/widgets/button_state.h"
#include "ui/widgets/ui_smart_button.h"

namespace content {

ui::UiRewardedSmartButton& MakeRewarded(engine::Button& button) {
  auto& caption = *button.Owner().GetComponentInChildren<engine::Label>(engine::Search::All);
  ui::theme::Put(ui::theme::AddIcon(button.Owner(), "Content/Icons/Video", 48), {1, 1}, {12, 14});
  auto& rewarded = button.Owner().AddComponent<ui::UiRewardedSmartButton>();
  rewarded.button = button;
  rewarded.onUnavailable.Bind([&button, &caption] {
    ui::SetAvailable(button, false);
    caption.Text("Loading...");
  });
  // The usual caption is copied here, so it must be set before this call.
  rewarded.onAvailable.Bind([&button, &caption, usual = caption.Text()] {
    ui::SetAvailable(button, true);
    caption.Text(usual);
  });
  return rewarded;
}

}  // namespace content
