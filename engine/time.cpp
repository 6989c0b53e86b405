/*
 * Answers from the clock that the application holds, so readings stay the same until that is
 * advanced; only the wall clock is asked of the system at each call.
 */
#include "engine/time.h"

#include <algorithm>

#include "engine/application.h"

namespace engine {

float Time::Now() {
  return static_cast<float>(PreciseNow());
}
double Time::PreciseNow() {
  return Application::Current()._clock.now;
}
float Time::Delta() {
  return Application::Current()._clock.delta;
}
float Time::UnscaledDelta() {
  return Application::Current()._clock.unscaledDelta;
}
float Time::FixedDelta() {
  return static_cast<float>(Application::FixedStep);
}
double Time::SinceStartup() {
  return Application::Current()._clock.sinceStartup;
}
int64_t Time::FrameCount() {
  return Application::Current()._clock.frame;
}
float Time::Scale() {
  return Application::Current()._clock.scale;
}
void Time::Scale(float scale) {
  // A negative scale would run game time backwards; it becomes 0, a pause.
  Application::Current()._clock.scale = std::max(scale, 0.0f);
}
UtcTime Time::UtcNow() {
  return std::chrono::system_clock::now();
}

}  // namespace engine
