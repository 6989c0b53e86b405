// Meshes of what tools are found on.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle CrowbarStump();
MeshHandle JackhammerBox();

}  // namespace content
