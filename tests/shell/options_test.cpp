#include "shell/options.h"

#include <gtest/gtest.h>
#include <vector>

namespace shell {
namespace {

Options Parse(std::vector<const char*> arguments) {
  return ParseOptions(arguments);
}

TEST(Options, AreReadInBothForms) {
  const Options options =
      Parse({"--headless", "--seconds", "2.5", "--screenshot=a.png", "--data-dir", "d"});
  EXPECT_TRUE(options.headless);
  EXPECT_EQ(options.seconds, 2.5);
  EXPECT_EQ(options.screenshot, "a.png");
  EXPECT_EQ(options.dataFolder, "d");
  EXPECT_FALSE(Parse({}).headless);
}

TEST(Options, SayInOneLineWhatIsWrong) {
  const std::pair<std::vector<const char*>, const char*> cases[] = {
      {{"--fast"}, "Unknown argument --fast; --help lists them"},
      {{"file"}, "Unknown argument file; --help lists them"},
      {{"--seconds"}, "--seconds needs a value"},
      {{"--seconds", "-1"}, "--seconds needs a number from 0, not \"-1\""},
      {{"--seconds", "nan"}, "--seconds needs a number from 0, not \"nan\""},
      {{"--seconds", "5s"}, "--seconds needs a number from 0, not \"5s\""},
      {{"--headless=yes"}, "--headless takes no value"},
      {{"--input="}, "--input needs a value"},
      {{"--headless"}, "--headless needs --seconds: nobody could close the game"},
  };
  for (const auto& [arguments, message] : cases) {
    try {
      Parse(arguments);
      ADD_FAILURE() << message;
    } catch (const OptionsError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

}  // namespace
}  // namespace shell
