/*
 * Numbers the tutorials in one byte; the values are written out, so adding or moving a line
 * doesn't shift the others.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace config {

enum class ETutorialId : uint8_t {
  None = 0,
  TutorialFirst = 1,
  TutorialMission = 2,
  TutorialWeaponUpgradeClaim = 3,
  TutorialCraft = 4,
  TutorialDecor = 5,
  TutorialMissionResource = 6,
};
ENUM_NAMES(ETutorialId, None, TutorialFirst, TutorialMission, TutorialWeaponUpgradeClaim,
           TutorialCraft, TutorialDecor, TutorialMissionResource)

}  // namespace config
