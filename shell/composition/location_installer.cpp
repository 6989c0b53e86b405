#include "shell/composition/location_installer.h"

#include "foundation/camera_holder.h"

namespace shell {

void LocationInstaller::InstallBindings(di::ContainerBuilder& builder) {
  di::Container& game = *builder.Parent();
  game.Resolve<foundation::IGameCameraHolder>().Value(_camera);
  game.Resolve<foundation::ICameraBrainHolder>().Value(
      _camera->Owner().GetComponent<engine::CameraBrain>());
}

}  // namespace shell
