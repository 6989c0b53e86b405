/*
 * Checks the level's scene, then puts its camera, camera brain and location view into holders of
 * the parent container, through which the game's services reach them.
 */
#include "shell/composition/location_installer.h"

#include "engine/camera.h"
#include "foundation/camera_holder.h"
#include "shell/composition/level_check.h"
#include "world/location/location_view.h"

namespace shell {

void LocationInstaller::InstallBindings(di::ContainerBuilder& builder) {
  const engine::Scene& level = Owner().Scene();
  // Only logs and returns, so the holders below are set for a level with mistakes too.
  CheckLevel(level);
  di::Container& game = *builder.Parent();
  game.Resolve<foundation::IGameCameraHolder>().Value(level.FindComponent<engine::Camera>());
  game.Resolve<foundation::ICameraBrainHolder>().Value(level.FindComponent<engine::CameraBrain>());
  game.Resolve<world::ILocationViewHolder>().Value(level.FindComponent<world::LocationView>());
}

}  // namespace shell
