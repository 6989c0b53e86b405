// Furniture that can be ordered. It turns its front to the south.
#pragma once

#include "content/mesh_handle.h"

namespace content {

MeshHandle GardenChair();
MeshHandle Armchair();
MeshHandle StripedCarpet();
MeshHandle RoundCarpet();
MeshHandle WoodenTable();
MeshHandle StoneTable();
MeshHandle SimpleBed();
MeshHandle CanopyBed();
MeshHandle OakCloset();
// What it comes in.
MeshHandle FurnitureBox();

}  // namespace content
