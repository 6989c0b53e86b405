#include "content/level/work_site.h"

#include "engine/navigation.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "presentation/constructions/construction_ep.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/location/navigation_service.h"

namespace content {

void WorkSite::Configure(const engine::Json& options) {
  ReadValue(options, *this);
  if (_room) _room->onFinished.Bind([site = engine::Ref(this)] { site->Clear(); });
}

void WorkSite::Clear() {
  engine::ScaleTo(things->Transform(), {}, 0.3f).TiedTo(things).OnComplete([things = things] {
    things->SetActive(false);
    if (!things->GetComponent<engine::NavMeshSource>()) return;
    // One can walk there now.
    di::GetSceneContainer(things->Scene())
        .Resolve<world::INavigationService>()
        .UpdatePlayerNavMesh();
  });
}

}  // namespace content
