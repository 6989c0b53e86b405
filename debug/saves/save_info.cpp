/*
 * Reads version, level and mission out of the free text of a save's name, and defines the order in
 * which saves are listed. The helpers work on string views and shorten them as they read, so a
 * search goes on where the last number ended.
 */
#include "debug/saves/save_info.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <tuple>

namespace debug {
namespace {

bool BeginsWithDigit(std::string_view text) {
  return !text.empty() && text.front() >= '0' && text.front() <= '9';
}

// Takes all digits at the beginning. None if there are none, or too many for a number.
std::optional<int32_t> TakeNumber(std::string_view& text) {
  if (!BeginsWithDigit(text)) return std::nullopt;
  int32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Digits too many for an int32_t are taken away as well, so that no search resumes in the middle
  // of such a number.
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return error == std::errc() ? std::optional(number) : std::nullopt;
}

std::optional<int32_t> TakeNextPart(std::string_view& text) {
  if (!text.starts_with('_') && !text.starts_with('.')) return std::nullopt;
  text.remove_prefix(1);
  return TakeNumber(text);
}

// The first three numbers in a row.
persistence::Version FindVersion(std::string_view text) {
  while (!text.empty()) {
    if (!BeginsWithDigit(text)) {
      text.remove_prefix(1);
      continue;
    }
    const auto major = TakeNumber(text);
    // Works on a copy, so a failed try costs only its first number: in "7 1.4.2" the 7 has no next
    // part, and the search goes on to find 1.4.2.
    std::string_view rest = text;
    const auto minor = TakeNextPart(rest);
    const auto build = TakeNextPart(rest);
    if (major && minor && build) return {*major, *minor, *build};
  }
  return {0, 0, 0};
}

// The number behind the last such letter that has one.
int32_t FindNumber(std::string_view text, char letter) {
  int32_t number = 0;
  for (size_t at = text.find(letter); at != text.npos; at = text.find(letter, at + 1)) {
    std::string_view rest = text.substr(at + 1);
    if (BeginsWithDigit(rest)) number = TakeNumber(rest).value_or(0);
  }
  return number;
}

}  // namespace

SaveInfo::SaveInfo(std::string_view id)
    : Version(FindVersion(id)),
      Level(FindNumber(id, 'L')),
      Mission(FindNumber(id, 'M')),
      Text(SpacesForHyphens(id)) {}

bool SaveInfo::ComesBefore(const SaveInfo& a, const SaveInfo& b) {
  // The versions are swapped between the sides, which turns their order round: 1.4.2 comes before
  // 1.4.1, but L3 before L7.
  return std::tie(b.Version, a.Level, a.Mission) < std::tie(a.Version, b.Level, b.Mission);
}

std::string SpacesForHyphens(std::string_view id) {
  std::string text(id);
  std::ranges::replace(text, '-', ' ');
  return text;
}

}  // namespace debug
