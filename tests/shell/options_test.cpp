/*
 * Checks how command line arguments become Options and which complaint a wrong one raises. Good
 * input is compared field by field, bad input by the exact text of the OptionsError, so rewording
 * a message means changing it here as well.
 */
#include "shell/options.h"

#include <gtest/gtest.h>
#include <vector>

namespace shell {
namespace {

Options Parse(std::vector<const char*> arguments) {
  return ParseOptions(arguments);
}

TEST(Options, AreReadInBothForms) {
  // Mixes both forms in one call: a value may follow as the next argument or after an equals sign.
  const Options options =
      Parse({"--headless", "--seconds", "2.5", "--screenshot=a.png", "--data-dir", "d"});
  EXPECT_TRUE(options.headless);
  EXPECT_EQ(options.seconds, 2.5);
  EXPECT_EQ(options.screenshot, "a.png");
  EXPECT_EQ(options.dataFolder, "d");
  EXPECT_FALSE(Parse({}).headless);
  const ScreenOption screen = *Parse({"--screen", "1280x720:10,20,0,30"}).screen;
  EXPECT_EQ(screen.size, (engine::Vector2{1280, 720}));
  EXPECT_EQ(screen.insets, (engine::Margins{10, 20, 0, 30}));
  EXPECT_EQ(Parse({"--screen=540x1170"}).screen->size.y, 1170);
}

TEST(Options, SayInOneLineWhatIsWrong) {
  // Half-read numbers such as 5s are refused like negative ones, and so is nan. A screen of 20
  // whose insets of 10 and 10 add up to 20 gets the same answer as a malformed size.
  const std::pair<std::vector<const char*>, const char*> cases[] = {
      {{"--fast"}, "Unknown argument --fast; --help lists them"},
      {{"file"}, "Unknown argument file; --help lists them"},
      {{"--seconds"}, "--seconds needs a value"},
      {{"--seconds", "-1"}, "--seconds needs a number from 0, not \"-1\""},
      {{"--seconds", "nan"}, "--seconds needs a number from 0, not \"nan\""},
      {{"--seconds", "5s"}, "--seconds needs a number from 0, not \"5s\""},
      {{"--headless=yes"}, "--headless takes no value"},
      {{"--screen", "720"}, "--screen needs a size such as 720x1280, not \"720\""},
      {{"--screen", "20x20:10,0,10,0"},
       "--screen needs a size such as 720x1280, not \"20x20:10,0,10,0\""},
      {{"--input="}, "--input needs a value"},
      {{"--headless"}, "--headless needs --seconds: nobody could close the game"},
  };
  for (const auto& [arguments, message] : cases) {
    try {
      Parse(arguments);
      // Reached when nothing was thrown. It notes the failure and goes on with the next case.
      ADD_FAILURE() << message;
    } catch (const OptionsError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

}  // namespace
}  // namespace shell
