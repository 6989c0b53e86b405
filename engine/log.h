// The one log. Lines begin with the reporting class in square brackets.
#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "engine/enum_names.h"
#include "engine/events.h"

namespace engine {

class Object;

enum class LogType : uint8_t { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };
ENUM_NAMES(LogType, Error, Assert, Warning, Log, Exception)

struct LogMessage {
  std::string message;
  std::string stackTrace;  // of errors only
  LogType type = LogType::Log;
};

// The context object is named by its place in the scene.
void Log(std::string_view message, const Object* context = nullptr);
void LogWarning(std::string_view message, const Object* context = nullptr);
void LogError(std::string_view message, const Object* context = nullptr);
// With the exceptions nested in it.
void LogException(const std::exception& exception, const Object* context = nullptr);
void LogException(std::exception_ptr exception, const Object* context = nullptr);

// Release builds let only errors, assertions and exceptions through. The filter acts before
// listeners are told.
enum class LogFilter : uint8_t { All, ErrorsOnly };
void SetLogFilter(LogFilter filter);

// The calls that led here, the nearest first, without the two that lie around this one. Functions
// without a name stand as a place in the program, which addr2line can read.
std::string StackTrace();

// Listeners may log; that line is printed but not told again.
Signal<const LogMessage&>& OnLogMessage();

// Errors, assertions and exceptions since the process started: what its exit status tells.
int LoggedErrors();

// For tests: collects what is logged while it lives, so that expected errors neither print nor
// count.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  const std::vector<LogMessage>& Messages() const { return _messages; }
  // How many messages of error kinds hold this text.
  int Errors(std::string_view text = "") const;
  bool Has(std::string_view text) const;
  void Clear() { _messages.clear(); }

 private:
  friend struct LogState;
  std::vector<LogMessage> _messages;
  LogCapture* _outer;
};

}  // namespace engine
