// The game's clocks, read once a frame.
#pragma once

#include <chrono>
#include <cstdint>

namespace engine {

using UtcTime = std::chrono::system_clock::time_point;

struct Time {
  // Game time in seconds: stands still while the scale is 0.
  static float Now();
  static double PreciseNow();
  static float Delta();
  static float UnscaledDelta();
  static float FixedDelta();
  // Real seconds since the start; runs on while the game is paused.
  static double SinceStartup();
  static int64_t FrameCount();

  static float Scale();
  static void Scale(float scale);

  static UtcTime UtcNow();
};

}  // namespace engine
