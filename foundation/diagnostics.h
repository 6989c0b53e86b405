// Hooks for a crash reporter and a profiler. None is attached: the first only logs, the second
// costs nothing.
#pragma once

#include <string_view>

#include "engine/events.h"
#include "engine/log.h"

namespace foundation {

struct AnrWatcher {
  static void SetEnable() { engine::Log("[AnrWatcher] SetEnable"); }
  static void EmitANR() { engine::Log("[AnrWatcher] EmitANR"); }
};

struct ProfilerUtils {
  static engine::Subscription CreateSample(std::string_view /*name*/) { return {}; }
};

}  // namespace foundation
