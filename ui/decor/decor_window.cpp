/*
 * Hands the slot given on opening to the decor controller; AddControllers has to run before Open,
 * as it sets the pointer used there.
 */
#include "ui/decor/decor_window.h"

#include "runtime/di/binding.h"
#include "ui/currencies/currencies_controller.h"
#include "ui/decor/decor_ui_controller.h"

namespace ui {

void DecorWindow::Open(const DecorWindowContext& context) {
  _decorUiController->SetDecorSlot(context.DecorSlotId);
}

void DecorWindow::AddControllers() {
  _decorUiController = &AddController<DecorUiController>();
  AddController<CurrenciesController>();
}

BOUND_AS(DecorWindow)

}  // namespace ui
