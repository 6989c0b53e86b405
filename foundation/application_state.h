// Whether the application is quitting, so that clean-up can skip what no longer matters.
#pragma once

namespace foundation {

struct ApplicationState {
  // Called once at the start; from then on quitting is noticed.
  static void Init();
  static bool IsQuitting();
  static void IsQuitting(bool value);
};

}  // namespace foundation
