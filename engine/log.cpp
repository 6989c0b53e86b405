/*
 * Turns each log call into one LogMessage and passes it to Write, which applies the filter, adds a
 * stack trace to errors, gives the line to the current capture or else prints and counts it, and
 * finally raises the signal. Filter, error count and capture sit in one shared LogState.
 * Exceptions are first flattened to text by Describe. StackTrace leaves out a fixed number of
 * frames, so another layer between the log functions and Write would show up in the traces.
 */
#include "engine/log.h"

#include <cstdio>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

#include "engine/ref.h"

namespace engine {

struct LogState {
  LogFilter filter = LogFilter::All;
  int errors = 0;
  // True while listeners run, so that a line they log themselves does not raise the signal again
  // and recurse without end.
  bool telling = false;
  LogCapture* capture = nullptr;

  static LogState& Get() {
    // Never destroyed, so destructors that log while the program ends still find it.
    static LogState& state = *new LogState;
    return state;
  }
  static void Keep(LogCapture& capture, const LogMessage& message) {
    capture._messages.push_back(message);
  }
};

std::string StackTrace() {
  void* frames[32];
  const int count = backtrace(frames, static_cast<int>(std::size(frames)));
  std::string trace;
  // Frames 0 to 2 are this function, its caller and that one's caller; for an error, say,
  // StackTrace, Write and LogError.
  for (int i = 3; i < count; ++i) {
    Dl_info place{};
    if (!dladdr(frames[i], &place) || !place.dli_fname) continue;
    char* name =
        place.dli_sname ? abi::__cxa_demangle(place.dli_sname, nullptr, nullptr, nullptr) : nullptr;
    if (name) {
      trace += name;
    } else {
      const auto offset = static_cast<char*>(frames[i]) - static_cast<char*>(place.dli_fbase);
      // The offset from the module's load address stays the same from run to run, even where that
      // address changes. Names that do not demangle, such as those of C functions, end up here
      // too.
      trace += fmt::format("{}(+{:#x})", place.dli_fname, offset);
    }
    trace += '\n';
    std::free(name);
  }
  return trace;
}

namespace {

bool IsError(LogType type) {
  return type != LogType::Log && type != LogType::Warning;
}

// Colours are marked for consoles that can show them: "<color=orange>...</color>".
std::string WithoutColorMarks(std::string text) {
  for (const std::string_view mark : {"<color=", "</color>"}) {
    // The search goes on at the cut, where the rest of the text has moved up. A mark that lacks
    // its '>' is left as it stands.
    for (size_t start = text.find(mark); start != text.npos; start = text.find(mark, start)) {
      const size_t end = text.find('>', start);
      if (end == text.npos) break;
      text.erase(start, end + 1 - start);
    }
  }
  return text;
}

void Write(LogType type, std::string_view message, const Object* context) {
  LogState& state = LogState::Get();
  if (state.filter == LogFilter::ErrorsOnly && !IsError(type)) return;
  LogMessage line{std::string(message), IsError(type) ? StackTrace() : "", type};
  if (context) line.message += " (" + context->ScenePath() + ")";
  // A capture keeps the line from being printed and counted, but listeners below are still told.
  if (state.capture) {
    LogState::Keep(*state.capture, line);
  } else {
    if (IsError(type)) ++state.errors;
    FILE* out = IsError(type) || type == LogType::Warning ? stderr : stdout;
    const std::string label = type == LogType::Log ? "" : ToText(type) + ": ";
    std::fprintf(out, "%s%s\n", label.c_str(), WithoutColorMarks(line.message).c_str());
    if (out == stdout) std::fflush(out);
  }
  if (state.telling) return;
  state.telling = true;
  OnLogMessage().Raise(line);
  state.telling = false;
}

// Calls itself for the nested exception, so a chain of three gives three lines, the outermost
// first.
std::string Describe(const std::exception& exception) {
  std::string text = TypeName(typeid(exception)) + ": " + exception.what();
  // One that was thrown outside of a handler holds none; throwing that would end the program.
  const auto* outer = dynamic_cast<const std::nested_exception*>(&exception);
  if (!outer || !outer->nested_ptr()) return text;
  try {
    outer->rethrow_nested();
  } catch (const std::exception& inner) {
    text += "\n  caused by " + Describe(inner);
  } catch (...) {
    text += "\n  caused by an unknown exception";
  }
  return text;
}

}  // namespace

void Log(std::string_view message, const Object* context) {
  Write(LogType::Log, message, context);
}
void LogWarning(std::string_view message, const Object* context) {
  Write(LogType::Warning, message, context);
}
void LogError(std::string_view message, const Object* context) {
  Write(LogType::Error, message, context);
}
void LogException(const std::exception& exception, const Object* context) {
  Write(LogType::Exception, Describe(exception), context);
}
void LogException(std::exception_ptr exception, const Object* context) {
  try {
    // Rethrowing is the way to get from the pointer to the exception itself. The pointer must hold
    // one.
    std::rethrow_exception(exception);
  } catch (const std::exception& caught) {
    LogException(caught, context);
  } catch (...) {
    Write(LogType::Exception, "Unknown exception", context);
  }
}

void SetLogFilter(LogFilter filter) {
  LogState::Get().filter = filter;
}

Signal<const LogMessage&>& OnLogMessage() {
  static auto& signal = *new Signal<const LogMessage&>;
  return signal;
}

int LoggedErrors() {
  return LogState::Get().errors;
}

// Captures nest: the new one takes over and remembers the one before, which the destructor puts
// back. They must therefore end in the reverse order of their making.
LogCapture::LogCapture() : _outer(std::exchange(LogState::Get().capture, this)) {}
LogCapture::~LogCapture() {
  LogState::Get().capture = _outer;
}

int LogCapture::Errors(std::string_view text) const {
  int count = 0;
  for (const LogMessage& message : _messages) {
    count += IsError(message.type) && message.message.find(text) != std::string::npos;
  }
  return count;
}

// Looks at messages of all types, while Errors passes over plain lines and warnings.
bool LogCapture::Has(std::string_view text) const {
  return std::ranges::any_of(_messages, [&](const LogMessage& message) {
    return message.message.find(text) != std::string::npos;
  });
}

}  // namespace engine
