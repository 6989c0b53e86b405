/*
 * Passes what is asked of a window on to its controllers, in the order they were added; before
 * injection the list is empty and these calls do nothing.
 */
#include "ui/framework/window.h"

namespace ui {

void WindowBase::InjectMembers(di::Container& container) {
  // Set first, because AddController resolves through it.
  _container = &container;
  AddControllers();
}

void WindowBase::Attach(engine::SceneObject& parent) {
  for (IUiController* controller : _controllers) controller->Attach(parent);
}
void WindowBase::Show() {
  for (IUiController* controller : _controllers) controller->Show();
}
void WindowBase::Hide() {
  for (IUiController* controller : _controllers) controller->Hide();
}
void WindowBase::SetOrder() {
  for (IUiController* controller : _controllers) controller->SetOrder();
}

}  // namespace ui
