/*
 * Counts enabled backdrops for the current application, so that other code can ask whether one is
 * shown.
 */
#include "engine/ui/backdrop.h"

#include "engine/application.h"

namespace engine {
namespace {

struct Backdrops {
  int shown = 0;
  static Backdrops& Current() { return Application::Current().Module<Backdrops>(); }
};

}  // namespace

bool Backdrop::IsAnyShown() {
  return Backdrops::Current().shown > 0;
}

void Backdrop::OnEnabled() {
  ++Backdrops::Current().shown;
}

void Backdrop::OnDisabled() {
  --Backdrops::Current().shown;
  // This override hides the button's own reset.
  Button::OnDisabled();
}

}  // namespace engine
