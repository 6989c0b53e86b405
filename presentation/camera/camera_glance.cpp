#include "presentation/camera/camera_glance.h"

#include "engine/transform.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/camera/camera_service.h"

namespace presentation {

void CameraGlance::Look() {
  (void)di::GetSceneContainer(Owner().Scene())
      .Resolve<world::ICameraService>()
      .CreatePreview(Transform(), seconds, "glance");
}

}  // namespace presentation
