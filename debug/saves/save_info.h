// What the name of a shared save tells: "1_4_2 Yard L7 M12 stuck at the gate" was made by version
// 1.4.2, by a player of level 7 in mission 12.
#pragma once

#include <string>
#include <string_view>

#include "persistence/dao/version.h"

namespace debug {

struct SaveInfo {
  explicit SaveInfo(std::string_view id);

  // 0 for what the name doesn't tell, or not in a number that can be.
  persistence::Version Version{0, 0, 0};
  int32_t Level = 0, Mission = 0;
  // As it is shown: with spaces for hyphens.
  std::string Text;

  // The newest version first, then the lowest level and mission.
  static bool ComesBefore(const SaveInfo& a, const SaveInfo& b);
};

std::string SpacesForHyphens(std::string_view id);

}  // namespace debug
