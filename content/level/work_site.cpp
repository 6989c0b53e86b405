/*
 * Takes away what was put there for a room's work: Configure ties Clear to the room's finish, and
 * Clear shrinks the things before switching them off.
 */
#include "content/level/work_site.h"

#include "content/solid.h"
#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "presentation/constructions/construction_ep.h"

namespace content {

void WorkSite::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  if (_room) _room->onFinished.Bind([site = engine::Ref(this)] { site->Clear(); });
}

void WorkSite::Clear() {
  // Gone since an earlier visit.
  if (!_room->IsConfigured()) return things->SetActive(false);
  // The ground is freed last, once the 0.3 second shrink is over.
  engine::ScaleTo(things->Transform(), {}, 0.3f).TiedTo(things).OnComplete([things = things] {
    things->SetActive(false);
    if (auto* obstacle = things->GetComponent<engine::NavMeshSource>()) FreeGround(*obstacle);
  });
}

}  // namespace content
