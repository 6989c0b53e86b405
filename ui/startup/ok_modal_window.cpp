/*
 * Puts the texts into a modal message and connects its two ways of closing, button and background,
 * with the project's window controller.
 */
#include "ui/startup/ok_modal_window.h"

#include "engine/ui/label.h"
#include "runtime/di/binding.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

void OkModalController::Initialize() {
  AddAudioEvents(View());
  ListenClosable<OkModalWindow>(View(), _projectWindowController);
  ListenClosableBackground<OkModalWindow>(View(), _projectWindowController);
}

// Sets both texts at each opening, so nothing of an earlier message stays.
void OkModalController::SetArgs(const OkModalWindowArgs& context) {
  View().titleText->Text(context.Title);
  View().messageText->Text(context.Message);
}

BOUND_AS(OkModalController)
BOUND_VIEW(OkModalView)
BOUND_AS(OkModalWindow)

}  // namespace ui
