/*
 * Opens a zone by switching off the navigation volumes below it, and only then tells the listeners
 * of onUnlocked.
 */
#include "world/location/unlock_zone.h"

#include "config/design_text.h"

namespace world {

void UnlockZone::SetUnlocked() {
  for (auto* volume :
       Owner().GetComponentsInChildren<engine::NavMeshModifierVolume>(engine::Search::All)) {
    volume->Enabled(false);
  }
  onUnlocked.Invoke();
}

void UnlockZone::Configure(const engine::Json& options) {
  actionId = config::IdAt(options, "action");
}

}  // namespace world
