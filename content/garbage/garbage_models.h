// Meshes of what lies about and has to go.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle LeafPile();
MeshHandle RubblePile();
MeshHandle ScrapPile();
MeshHandle ConcreteBlock();
MeshHandle OldSofa();
MeshHandle OldCloset();

}  // namespace content
