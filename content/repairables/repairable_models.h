// Meshes of things that are broken, and of the same repaired.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle BrokenMailbox();
MeshHandle DryFountain();
MeshHandle BrokenSwing();

MeshHandle Mailbox();
MeshHandle Fountain();
MeshHandle Swing();

}  // namespace content
