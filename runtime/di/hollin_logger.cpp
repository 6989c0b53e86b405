/*
 * Passes lines at or above the current level to a replaceable sink, which Init points at the
 * engine's log.
 */
#include "runtime/di/hollin_logger.h"

#include <stdexcept>

#include "engine/assets.h"
#include "engine/log.h"

namespace di {
namespace {

struct State {
  HollinLogger::Sink sink;
  LogLevel level = LogLevel::Info;
};
State& Current() {
  // Made on first use, so logging works before Init and just drops its lines.
  static State state;
  return state;
}

void WriteToEngineLog(std::string_view message, LogLevel level, const engine::Object* context) {
  switch (level) {
    case LogLevel::Development:
    case LogLevel::Info:
      return engine::Log(message, context);
    case LogLevel::Warning:
      return engine::LogWarning(message, context);
    case LogLevel::Error:
      return engine::LogError(message, context);
  }
  throw std::out_of_range("logLevel");
}

}  // namespace

void HollinLogger::Log(std::string_view message, LogLevel level, const engine::Object* context) {
  const State& state = Current();
  if (level >= state.level && state.sink) state.sink(message, level, context);
}

void HollinLogger::UpdateLogLevel(LogLevel level) {
  if (level == Current().level) return;
  Current().level = level;
  // Subject to the new level itself: after a change to Warning (1) this Info line (0) is dropped.
  Log(engine::Format("Hollin LogLevel set to {0}", ToText(level)), LogLevel::Info);
}

void HollinLogger::Logger(Sink sink) {
  Current().sink = std::move(sink);
}

void HollinLogger::Init() {
  // The sink comes first, or the line about a changed level would be lost.
  Logger(WriteToEngineLog);
  if (const auto settings = engine::LoadSingle<HollinSettings>())
    UpdateLogLevel(settings->logLevel);
}

}  // namespace di
