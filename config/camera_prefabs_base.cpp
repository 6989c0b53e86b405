#include "config/camera_prefabs_base.h"

#include "engine/log.h"

namespace config {

engine::Template<engine::VirtualCamera> CameraPrefabsBase::Get(std::string_view id) const {
  if (const auto* camera = cameraById.Find(id)) return *camera;
  engine::LogError(engine::Format("[CameraPrefabsBase] No camera with id '{0}'", id));
  // Without any camera there would be no game.
  return cameraStub ? cameraStub : engine::Template<engine::VirtualCamera>("PlayerCamera");
}

}  // namespace config
