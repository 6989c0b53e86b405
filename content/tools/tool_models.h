// Meshes of tools. Each is gripped at its origin and stands up along y.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle BroomMesh();
MeshHandle SpongeMesh();
MeshHandle HammerMesh();
MeshHandle RollerMesh();
MeshHandle LeafBlowerMesh();
MeshHandle CrowbarMesh();
MeshHandle JackhammerMesh();  // gripped at its handles, its bit down

}  // namespace content
