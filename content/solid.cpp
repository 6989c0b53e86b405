/*
 * Makes objects into obstacles for navigation, and rebuilds the nav mesh of their scene when that
 * is asked for; making an obstacle does not rebuild by itself.
 */
#include "content/solid.h"

#include "engine/navigation.h"
#include "foundation/nav_mesh_utility.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "world/location/navigation_service.h"

namespace content {

engine::NavMeshSource& MakeSolid(engine::SceneObject& object, const MeshHandle& mesh) {
  auto& obstacle = object.AddComponent<engine::NavMeshSource>();
  obstacle.isObstacle = true;
  obstacle.mesh = mesh;
  // Ways and pins may lead straight there.
  obstacle.surfaces = foundation::NavMeshAreas::WalkableMask();
  return obstacle;
}

void UpdateGround(const engine::SceneObject& thing) {
  di::GetSceneContainer(thing.Scene()).Resolve<world::INavigationService>().BuildAllNavMesh();
}

void FreeGround(engine::NavMeshSource& obstacle) {
  // Comes first, or the rebuild would still find the obstacle in the way.
  obstacle.Enabled(false);
  UpdateGround(obstacle.Owner());
}

}  // namespace content
