#include "presentation/camera/camera_glance.h"

#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"
#include "world/player/step_aside.h"

namespace presentation {

void CameraGlance::Look() {
  di::Container& container = di::GetSceneContainer(Owner().Scene());
  (void)container.Resolve<world::ICameraService>().CreatePreview(Transform(), seconds, "glance");
  if (halfWidth > 0) {
    world::StepAside(container.Resolve<ecs::GameContext>(), Transform().Position(), halfWidth);
  }
}

}  // namespace presentation
