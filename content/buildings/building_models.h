// Meshes of what the player buys. They stand at the back of a plot of 2.4, open to the south.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle AppleTree();
MeshHandle BerryBushes();
MeshHandle Sawmill();
MeshHandle Workbench();
MeshHandle ToolShed();
MeshHandle CleaningCart();
MeshHandle Anvil();

}  // namespace content
