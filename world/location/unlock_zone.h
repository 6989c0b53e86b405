// A part of the location that an action opens: {"action": "openGarden"}. The volumes below it keep
// everyone out until then.
#pragma once

#include <vector>

#include "engine/events.h"
#include "engine/level.h"
#include "engine/navigation.h"
#include "foundation/global_id.h"

namespace world {

class UnlockZone final : public engine::Component, public engine::LevelConfigurable {
 public:
  foundation::GlobalId actionId;
  engine::TemplateEvent<> onLocked, onUnlocked;

  void SetLocked() { onLocked.Invoke(); }
  void SetUnlocked();

  void Configure(const engine::Json& options) override;
};

}  // namespace world
