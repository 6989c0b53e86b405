// The window that presents a tool the player has found.
#pragma once

#include "engine/events.h"

namespace config {
struct WeaponLootVo;
}

namespace progression {

class IWeaponInfoController {
 public:
  virtual ~IWeaponInfoController() = default;
  virtual void SetWeaponInfo(const config::WeaponLootVo& loot) = 0;
  virtual void Open() = 0;
  virtual engine::Signal<>& OnCloseWindow() = 0;
};

}  // namespace progression
