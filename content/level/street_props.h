// Meshes of the street, the borders of the plot and the house seen from there.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle Hedge();  // 2 long along x
MeshHandle BrokenFence();
MeshHandle Window();
MeshHandle WindowBoards();  // nailed over it
MeshHandle SaleSign();
MeshHandle Street();  // 60 long along x, its kerb to the north

}  // namespace content
