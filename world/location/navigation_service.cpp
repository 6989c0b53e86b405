/*
 * Asks the two navigation surfaces of the loaded level for an update, together or one by one,
 * through a view that must be in the holder by then.
 */
#include "world/location/navigation_service.h"

#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace world {

void NavigationService::BuildAllNavMesh() {
  UpdateTrajectoryNavMesh();
  UpdatePlayerNavMesh();
}

void NavigationService::UpdateTrajectoryNavMesh() {
  _locationViewHolder.Value()->trajectoryNavigation->RequestUpdate();
}

void NavigationService::UpdatePlayerNavMesh() {
  _locationViewHolder.Value()->playerNavMeshSurface->RequestUpdate();
}

BOUND_AS(NavigationService, INavigationService)

}  // namespace world
