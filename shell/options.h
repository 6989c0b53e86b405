// What the program is told on its command line.
#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/math.h"
#include "engine/safe_area.h"

namespace shell {

// As of another device.
struct ScreenOption {
  engine::Vector2 size;
  engine::Margins insets;
};

struct Options {
  bool headless = false;
  bool verbose = false;
  bool help = false;
  std::optional<double> seconds;
  std::optional<ScreenOption> screen;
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
