// What containers and scopes have to tell, by level.
#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/enum_names.h"

namespace engine {
class Object;
}

namespace di {

enum class LogLevel : int32_t { Development = -1, Info = 0, Warning = 1, Error = 2 };
ENUM_NAMES(LogLevel, Development, Info, Warning, Error)

// An optional asset; without one the defaults hold.
struct HollinSettings {
  LogLevel logLevel = LogLevel::Info;

  template <class V>
  void Fields(V& v) {
    v("logLevel", logLevel);
  }
};

class HollinLogger {
 public:
  // Lines go to the engine's log from now on, at the level of the settings.
  static void Init();

  using Sink =
      std::function<void(std::string_view message, LogLevel, const engine::Object* context)>;

  // Lines below the current level are dropped, and all of them while there is no sink.
  static void Log(std::string_view message, LogLevel level,
                  const engine::Object* context = nullptr);
  static void UpdateLogLevel(LogLevel level);
  static void Logger(Sink sink);
};

}  // namespace di
