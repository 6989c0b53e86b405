// Classes that are bound in a special way, or lie below the container and can't do it themselves.
#include "config/location_scenes_data.h"
#include "foundation/camera_holder.h"
#include "foundation/random_provider.h"
#include "persistence/states/general_state.h"
#include "persistence/states/general_state_access.h"
#include "persistence/states/location_state_access.h"
#include "persistence/states/state_daos.h"
#include "runtime/core/command_buffers.h"
#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace foundation {

BOUND_AS(RandomProvider, IRandomProvider)
BOUND_AS(CameraBrainHolder, ICameraBrainHolder)
BOUND_AS(GameCameraHolder, IGameCameraHolder)

}  // namespace foundation

namespace core {

BOUND_AS(ProjectCommandBuffer, IProjectCommandBuffer)
BOUND_AS(GameCommandBuffer, IGameCommandBuffer)

}  // namespace core

namespace persistence {

BOUND_AS(GeneralStateDao)
BOUND_AS(GeneralStateAccess)
BOUND_AS(LocationStateAccess)

void Bind(di::ContainerBuilder& builder, GeneralState*) {
  builder.AddSingleton<GeneralState>([](di::Container& container) {
    return std::make_unique<GeneralState>(
        container.Resolve<GeneralStateDao>(),
        container.Resolve<config::ILocationScenesBase>().FirstLocation());
  });
}

}  // namespace persistence

namespace world {

BOUND_AS(LocationViewHolder, ILocationViewHolder)

}  // namespace world
