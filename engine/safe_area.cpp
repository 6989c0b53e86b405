/*
 * Keeps one set of screen margins in a module of the current application; setting replaces it
 * whole, reading returns a reference.
 */
#include "engine/safe_area.h"

#include "engine/application.h"

namespace engine {

namespace {

struct SafeArea {
  Margins insets;
};

}  // namespace

const Margins& ScreenInsets() {
  return Application::Current().Module<SafeArea>().insets;
}
void ScreenInsets(const Margins& insets) {
  Application::Current().Module<SafeArea>().insets = insets;
}

}  // namespace engine
