// Meshes of what bars the way.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle GatePosts();  // 2.2 wide along x
MeshHandle GateWing();   // hangs at its origin and reaches along x
MeshHandle DoorPosts();
MeshHandle DoorWing();
MeshHandle FallenTree();  // 4 long along x
MeshHandle Landslide();   // 4 long along z

}  // namespace content
