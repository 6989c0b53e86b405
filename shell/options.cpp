/*
 * Turns the command line into Options, or throws an OptionsError that quotes the argument or value
 * at fault. ParseOptions walks the arguments once and passes the values of --seconds and --screen
 * to their own parsers, which accept a text only when it is used up to its last character. An
 * option given twice keeps the later value. HelpText is a list kept by hand, so a new branch in
 * ParseOptions needs a line there too.
 */
#include "shell/options.h"

#include <charconv>
#include <cmath>

#include "engine/text.h"

namespace shell {

namespace {

double ParseSeconds(std::string_view text) {
  double seconds = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
  // Without the check of the end, "5x" would pass as 5. from_chars also reads "inf" and "nan",
  // which isfinite turns away.
  if (error != std::errc{} || end != text.data() + text.size() || !std::isfinite(seconds) ||
      seconds < 0) {
    throw OptionsError(engine::Format("--seconds needs a number from 0, not \"{0}\"", text));
  }
  return seconds;
}

// "720x1280" or "720x1280:0,60,0,80"
ScreenOption ParseScreen(std::string_view text) {
  constexpr float Largest = 16384;
  ScreenOption screen;
  // Each part is a field to fill and the character that must stand before it; 0 means none. The
  // order is that of the text: "720x1280:0,60,0,80" gives left 0, bottom 60, right 0, top 80.
  const struct {
    float& value;
    char before;
  } parts[] = {{screen.size.x, 0},          {screen.size.y, 'x'},       {screen.insets.left, ':'},
               {screen.insets.bottom, ','}, {screen.insets.right, ','}, {screen.insets.top, ','}};
  const char* at = text.data();
  const char* const end = at + text.size();
  bool isRight = true;
  for (const auto& [value, before] : parts) {
    // The margins may be left out as a whole: the text may end before ':', but not between two of
    // them.
    if (before == ':' && at == end) break;
    // The end is tested before the character is read, as a view need not have a terminator.
    if (before) isRight = isRight && at != end && *at++ == before;
    if (!isRight) break;
    const auto [next, error] = std::from_chars(at, end, value);
    // NaN fails both comparisons, so it is refused here as well.
    isRight = error == std::errc{} && value >= 0 && value <= Largest;
    at = next;
  }
  const auto& [left, bottom, right, top] = screen.insets;
  // At least one pixel must stay between the margins. In the example the height left is 1280 - 60
  // - 80 = 1140.
  if (!isRight || at != end || screen.size.x - left - right < 1 ||
      screen.size.y - bottom - top < 1) {
    throw OptionsError(engine::Format("--screen needs a size such as 720x1280, not \"{0}\"", text));
  }
  return screen;
}

}  // namespace

// The first argument is parsed like the others, so the caller has to leave out the program's name.
Options ParseOptions(std::span<const char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string_view name = arguments[i];
    std::optional<std::string_view> given;
    // Splits at the first '=' only, so "--input=a=b" gives the value "a=b".
    if (const size_t equals = name.find('='); name.starts_with("--") && equals != name.npos) {
      given = name.substr(equals + 1);
      name = name.substr(0, equals);
    }
    // Takes the part after '=' or else the next argument, whatever it looks like, and moves i past
    // it. Taking it empties given, which the check at the end of the loop relies on.
    const auto value = [&]() -> std::string_view {
      if (!given && i + 1 < arguments.size()) given = arguments[++i];
      if (!given || given->empty()) throw OptionsError(engine::Format("{0} needs a value", name));
      return *std::exchange(given, std::nullopt);
    };
    if (name == "--headless") {
      options.headless = true;
    } else if (name == "--verbose") {
      options.verbose = true;
    } else if (name == "--help" || name == "-h") {
      options.help = true;
    } else if (name == "--seconds") {
      options.seconds = ParseSeconds(value());
    } else if (name == "--screen") {
      options.screen = ParseScreen(value());
    } else if (name == "--screenshot") {
      options.screenshot = value();
    } else if (name == "--data-dir") {
      options.dataFolder = value();
    } else if (name == "--input") {
      options.inputFile = value();
    } else {
      throw OptionsError(engine::Format("Unknown argument {0}; --help lists them", arguments[i]));
    }
    // A value still here was not asked for by its option, as in "--headless=1".
    if (given) throw OptionsError(engine::Format("{0} takes no value", name));
  }
  // What counts is that --seconds was given: "--seconds 0" is enough.
  if (options.headless && !options.seconds && !options.help) {
    throw OptionsError("--headless needs --seconds: nobody could close the game");
  }
  return options;
}

std::string_view HelpText() {
  return R"(renovation [options]

  --headless         no window, GPU or sound; runs as fast as it can
  --seconds N        quits after N seconds of game time
  --screen WxH       in pixels, as of another device; 720x1280:0,60,0,80 also has margins that a
                     camera or a bar covers: left, bottom, right, top
  --screenshot FILE  saves the last frame as PNG, with --headless too
  --data-dir DIR     keeps saves and preferences in DIR
  --input FILE       plays touches, drags and keys from a text file, one a line:
                       1.5  tap 640 360             pixels from the lower left ...
                       2    drag 20% 25% 30% 40% 1  ... or parts of the screen
                       4    hold 50% 10% 0.8
                       5    key W 2
                       7    text Hello
  --verbose          prints every log line, in release builds too, and analytics events
  --help             prints this

Ends with status 0 when no error was logged, 1 otherwise, 2 for a wrong argument.
)";
}

}  // namespace shell
