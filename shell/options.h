// What the program is told on its command line.
#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

namespace shell {

struct Options {
  bool headless = false;
  bool verbose = false;
  bool help = false;
  std::optional<double> seconds;
  std::filesystem::path screenshot;
  std::filesystem::path dataFolder;
  std::filesystem::path inputFile;
};

// Says in one line what is wrong.
class OptionsError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

Options ParseOptions(std::span<const char* const> arguments);
std::string_view HelpText();

}  // namespace shell
