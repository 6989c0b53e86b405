/*
 * Opens the modal message from here, where the window's full type is known.
 */
#include "ui/startup/project_window_controller.h"

#include "ui/startup/ok_modal_window.h"

namespace ui {

void IProjectWindowController::OpenOkModal(const OkModalWindowArgs& context) {
  Open<OkModalWindow>(context);
}

}  // namespace ui
