// Nobody walks through what stands there.
#pragma once

#include "content/mesh_handle.h"

namespace engine {
class NavMeshSource;
class SceneObject;
}  // namespace engine

namespace content {

// As wide as the mesh, whatever becomes of it.
engine::NavMeshSource& MakeSolid(engine::SceneObject& object, const MeshHandle& mesh);

// In play, when a solid thing has come or gone. Whoever stands there now walks out of it.
void UpdateGround(const engine::SceneObject& thing);
// In play, when the thing has gone.
void FreeGround(engine::NavMeshSource& obstacle);

}  // namespace content
