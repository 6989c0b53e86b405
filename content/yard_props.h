// Meshes of what stands around in yards. Each stands on the ground at its origin, and is made once.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle RoundTree();  // 3.4 high
MeshHandle PineTree();   // 3.8 high
MeshHandle Bush();
MeshHandle Flowers();
MeshHandle Boulder();
MeshHandle FencePanel();  // 2 long along x
MeshHandle Crate();       // 0.8 wide
MeshHandle MovingBox();
MeshHandle Barrel();
MeshHandle PlankStack();
MeshHandle PaintCans();
MeshHandle Sawhorse();
MeshHandle Bench();
MeshHandle Lamp();

}  // namespace content
