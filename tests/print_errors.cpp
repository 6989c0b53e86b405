// A failed test shows what the game logged as errors, also where the test only counts them.
#include <gtest/gtest.h>
#include <iostream>

#include "engine/log.h"

namespace {

class ErrorPrinter final : public testing::EmptyTestEventListener {
 public:
  // Starts empty for a new test, so errors of an earlier one aren't blamed on it.
  void OnTestStart(const testing::TestInfo&) override { _errors.clear(); }
  void OnTestPartResult(const testing::TestPartResult& result) override {
    if (!result.failed() || _errors.empty()) return;
    std::cout << "Errors logged until then:\n" << _errors << std::flush;
    // A second failure in the same test then prints only what was logged since the first.
    _errors.clear();
  }

 private:
  void Keep(const engine::LogMessage& line) {
    // Plain messages and warnings are dropped; whatever other types the log knows are kept.
    if (line.type == engine::LogType::Log || line.type == engine::LogType::Warning) return;
    _errors += "  " + line.message + "\n";
  }

  // Must stay above the subscription, whose handler writes to it: members are destroyed in reverse
  // order.
  std::string _errors;
  engine::Subscription _log =
      engine::OnLogMessage().Subscribe([this](const engine::LogMessage& line) { Keep(line); });
};

// Its initializer registers the listener during static initialization, with no call from main. The
// listener list takes ownership of the printer.
[[maybe_unused]] const bool IsListening = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new ErrorPrinter);
  return true;
}();

}  // namespace
