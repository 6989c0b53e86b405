/*
 * Pins down the text made from numbers, times, colours and tables, so that a change in rounding or
 * padding shows up. Extreme inputs with no obvious text are only asked for a non-empty result. One
 * test changes the process-wide locale and puts it back.
 */
#include <clocale>
#include <gtest/gtest.h>
#include <limits>

#include "foundation/color_text.h"
#include "foundation/number_text.h"
#include "foundation/table_printer.h"
#include "foundation/time_text.h"

namespace foundation {
namespace {

TEST(NumberText, ShortensAmounts) {
  // 1250 and 2250 are exact ties and both round up; round-half-even would give 2.2K for the
  // second. The suffix is chosen before rounding, so 999999 becomes 1000K and not 1M.
  const std::pair<double, const char*> cases[] = {
      {0, "0"},
      {-0.4, "0"},
      {0.5, "1"},
      {999, "999"},
      {1000, "1K"},
      {1234, "1.2K"},
      {1250, "1.3K"},
      {2250, "2.3K"},
      {1350, "1.4K"},
      {999999, "1000K"},
      {1500000, "1.5M"},
      {12345678, "12.3M"},
      {-5000, "-5000"},
      {static_cast<double>(INT64_MAX), "9.2QUINT"},
      {1e15, "1QUADR"},
      {1e30, "1NON"},
      {1e33, "1000NON"},
      {std::numeric_limits<double>::infinity(), "Infinity"},
      {std::numeric_limits<double>::quiet_NaN(), "NaN"},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(ToFormatNumber(value), text) << value;
  EXPECT_FALSE(ToFormatNumber(std::numeric_limits<double>::max()).empty());
}

TEST(NumberText, IgnoresTheMachinesLocale) {
  // Copied, because a later setlocale call may overwrite the buffer behind the returned pointer.
  const std::string before = std::setlocale(LC_ALL, nullptr);
  // A locale that isn't installed leaves the current one in place.
  for (const char* locale : {"de_DE.UTF-8", "fr_FR.UTF-8"}) std::setlocale(LC_ALL, locale);
  EXPECT_EQ(ToFormatNumber(1234), "1.2K");
  std::setlocale(LC_ALL, before.c_str());
}

TEST(TimeText, WritesClocks) {
  EXPECT_EQ(ToHmsString(3725), "01:02:05");
  // Rounded to 60 before it is split into fields; cutting would give 00:59.
  EXPECT_EQ(ToHmsString(59.2f), "01:00");
  EXPECT_EQ(ToHmsString(90061), "01:01:01:01");
  EXPECT_EQ(ToHmsString(0), "00:00");
  EXPECT_EQ(ToHmsString(-5), "00:05");
  EXPECT_EQ(ToHmsString(std::numeric_limits<float>::quiet_NaN()), "00:00");
  EXPECT_FALSE(ToHmsString(std::numeric_limits<float>::infinity()).empty());
  EXPECT_FALSE(ToHmsString(INT64_MIN).empty());

  using std::chrono::hours, std::chrono::seconds;
  EXPECT_EQ(ToTimeFormat(seconds(90), ETimeFormat::DHM_HMS), "00:01:30");
  EXPECT_EQ(ToTimeFormat(seconds(90), ETimeFormat::DH_HM_MS), "01:30");
  EXPECT_EQ(ToTimeFormat(hours(26), ETimeFormat::DHM_HMS), "01:02:00");
  EXPECT_EQ(ToTimeFormat(hours(26), ETimeFormat::DH_HM_MS), "01:02");
}

TEST(TimeText, WritesUnits) {
  EXPECT_EQ(SecondsToFormattedString(0), "0s");
  EXPECT_EQ(SecondsToFormattedString(60), "1m 0s");
  EXPECT_EQ(SecondsToFormattedString(3600), "1h 0m 0s");
  EXPECT_EQ(SecondsToFormattedString(90061), "1d 1h 1m 1s");

  // A larger unit takes over from two of it onwards: 90 stays in seconds, 3660 is 61 minutes and
  // 90000 is 25 hours.
  const std::pair<int, const char*> single[] = {{0, "0"},      {30, "30"},   {90, "90"},
                                                {120, "2"},    {3660, "61"}, {7200, "2"},
                                                {90000, "25"}, {172800, "2"}};
  for (const auto& [seconds, text] : single)
    EXPECT_EQ(ToSingleUnitString(seconds), text) << seconds;
}

TEST(ColorText, TruncatesChannels) {
  EXPECT_EQ(ToHexRgba({1, 1, 1, 1}), "#FFFFFFFF");
  // 0.5 * 255 is 127.5, cut to 127 or 7F; rounding would give 80.
  EXPECT_EQ(ToHexRgba({0.5f, 0, 0, 0.5f}), "#7F00007F");
  EXPECT_EQ(ToHexRgb({1, 0, 0, 1}), "#FF0000");
}

TEST(TablePrinter, AlignsColumns) {
  TablePrinter table({"Name", "Qty"});
  EXPECT_EQ(table.Print(), "| Name | Qty | \n|------+-----\n");
  table.Push({"apple", "3"});
  table.Push({"kiwi", "12"});
  EXPECT_EQ(table.Print(),
            "| Name  | Qty | \n|-------+-----\n| apple | 3   | \n| kiwi  | 12  | \n");
  // Two bytes in UTF-8, yet padded as one character.
  table.Push({"é"});
  table.Push({"a", "b", "c"});
  EXPECT_TRUE(table.Print().ends_with("| é     |     | \n| a     | b   | \n"));
}

}  // namespace
}  // namespace foundation
