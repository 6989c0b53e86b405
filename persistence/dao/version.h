// The version of an application or of a save: two to four parts, compared part by part.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace persistence {

struct Version {
  // An absent part is lower than 0, so 2.0 comes before 2.0.0.
  static constexpr int32_t Absent = -1;

  int32_t Major = 0, Minor = 0, Build = Absent, Revision = Absent;

  // Throws std::invalid_argument for anything but numbers and dots.
  static Version Parse(std::string_view text);
  std::string ToString() const;
  friend auto operator<=>(const Version&, const Version&) = default;
};

}  // namespace persistence
