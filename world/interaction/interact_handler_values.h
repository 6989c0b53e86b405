#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace world {

enum class EInteractHandler : uint16_t {
  None = 0,
  RetrieveHouseMaterials = 1,
  LeaveHouseZone = 2,
  ShowHouseIssue = 3,
  CameraZone = 4,
};
ENUM_NAMES(EInteractHandler, None, RetrieveHouseMaterials, LeaveHouseZone, ShowHouseIssue,
           CameraZone)

// What an interaction with this thing does by itself.
class InteractHandlerValues {
 public:
  EInteractHandler handlerType = EInteractHandler::None;
};

}  // namespace world
