#include "presentation/floating_ui/floating_ui_root.h"

#include "runtime/di/binding.h"

namespace presentation {

void FloatingUiRootController::OnShow() {
  Root().Owner().SetSiblingIndex(2);
}

BOUND_AS(FloatingUiRootController)
BOUND_VIEW(FloatingUiRootView)

}  // namespace presentation
