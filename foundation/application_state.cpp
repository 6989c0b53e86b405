/*
 * Keeps one flag for the whole process: Init() clears it, the application's quitting signal sets
 * it, and the setter may overrule both.
 */
#include "foundation/application_state.h"

#include "engine/application.h"

namespace foundation {
namespace {

bool isQuitting = false;

}  // namespace

void ApplicationState::Init() {
  isQuitting = false;
  (void)engine::Application::Current().OnQuitting().Subscribe([] { isQuitting = true; });
}

bool ApplicationState::IsQuitting() {
  return isQuitting;
}

void ApplicationState::IsQuitting(bool value) {
  isQuitting = value;
}

}  // namespace foundation
