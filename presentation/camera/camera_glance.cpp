/*
 * Asks the camera service for a preview of this spot, unless a living look already covers it, and
 * lets the player step aside in either case.
 */
#include "presentation/camera/camera_glance.h"

#include <algorithm>

#include "engine/scene.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"
#include "world/player/step_aside.h"

namespace presentation {

void CameraGlance::Look(float before) {
  di::Container& container = di::GetSceneContainer(Owner().Scene());
  if (!IsSeenWithAnother()) {
    // The lead time is added to the stay: with before 2 and seconds 1 the preview lasts 3 seconds.
    const auto look = container.Resolve<world::ICameraService>().CreatePreview(
        Transform(), before + seconds, "glance");
    look->Patience += before;
    _look = look;
  }
  if (halfWidth > 0) {
    world::StepAside(container.Resolve<ecs::GameContext>(), Transform().Position(), halfWidth);
  }
}

bool CameraGlance::IsSeenWithAnother() const {
  constexpr float Beside = 3;
  std::vector<CameraGlance*> glances;
  for (const engine::SceneObject* root : Owner().Scene().Roots()) {
    root->GetComponentsInChildren(glances);
  }
  return std::ranges::any_of(glances, [this](const CameraGlance* other) {
    // A look that has expired or been disposed no longer counts. This glance is in the list too,
    // at distance 0, so a second call during its own look makes no new one.
    const auto look = other->_look.lock();
    return look && !look->IsDisposed() &&
           Distance(other->Transform().Position(), Transform().Position()) < Beside;
  });
}

}  // namespace presentation
