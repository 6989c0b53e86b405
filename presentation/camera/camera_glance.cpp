#include "presentation/camera/camera_glance.h"

#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"
#include "world/player/step_aside.h"

namespace presentation {

void CameraGlance::Look(float before) {
  di::Container& container = di::GetSceneContainer(Owner().Scene());
  const auto look = container.Resolve<world::ICameraService>().CreatePreview(
      Transform(), before + seconds, "glance");
  look->Patience += before;
  if (halfWidth > 0) {
    world::StepAside(container.Resolve<ecs::GameContext>(), Transform().Position(), halfWidth);
  }
}

}  // namespace presentation
