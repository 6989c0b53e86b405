/*
 * Turns dotted text into up to four numbers and back, leaving out absent parts.
 */
#include "persistence/dao/version.h"

#include <charconv>

#include "engine/text.h"

namespace persistence {

Version Version::Parse(std::string_view text) {
  // Keeps the whole text for the message, as the loop below cuts parts off the front.
  const auto refuse = [whole = text] {
    throw std::invalid_argument(engine::Format("\"{0}\" is no version", whole));
  };
  Version version;
  int32_t* const parts[] = {&version.Major, &version.Minor, &version.Build, &version.Revision};
  size_t count = 0;
  while (true) {
    // A fifth part has no place to go, and std::from_chars would accept a minus sign, which could
    // pass for Absent.
    if (count == std::size(parts) || text.starts_with('-')) refuse();
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, *parts[count++]);
    if (error != std::errc{}) refuse();
    if (rest == end) break;
    if (*rest != '.') refuse();
    // Drops the number and its dot: "1.2.3" goes on as "2.3". After a trailing dot nothing is
    // left, and the next std::from_chars fails.
    text.remove_prefix(static_cast<size_t>(rest - text.data()) + 1);
  }
  if (count < 2) refuse();
  return version;
}

std::string Version::ToString() const {
  std::string text = engine::ToText(Major);
  for (const int32_t part : {Minor, Build, Revision}) {
    if (part != Absent) text += "." + engine::ToText(part);
  }
  return text;
}

}  // namespace persistence
