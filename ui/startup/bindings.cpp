// The small classes of this folder that need no file of their own.
#include "runtime/di/binding.h"
#include "ui/startup/black_screen_window.h"
#include "ui/startup/splash_window.h"

namespace ui {

BOUND_AS(BlackScreenUiController)
BOUND_VIEW(BlackScreenUiView)
BOUND_AS(BlackScreenWindow)
BOUND_AS(SplashController)
BOUND_VIEW(SplashView)
BOUND_AS(SplashWindow)

}  // namespace ui
