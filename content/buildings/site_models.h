// Meshes of plots to build on, and of stalls.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle BuildPlot();       // 2.4 wide
MeshHandle SmallBuildPlot();  // 1.6 wide

MeshHandle WoodStall();
MeshHandle StoneStall();
MeshHandle MetalStall();
MeshHandle JuiceStall();

}  // namespace content
