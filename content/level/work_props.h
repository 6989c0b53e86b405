// Meshes of what there is to do in a yard: rubbish, places to build on, broken things.
#pragma once

#include "content/yard_props.h"

namespace content {

MeshHandle LeafPile();
MeshHandle RubblePile();
MeshHandle ScrapPile();
MeshHandle ConcreteBlock();

MeshHandle BuildPlot();       // 2.4 wide
MeshHandle SmallBuildPlot();  // 1.6 wide
MeshHandle WoodStall();
MeshHandle StoneStall();
MeshHandle MetalStall();
MeshHandle JuiceStall();

MeshHandle BrokenMailbox();
MeshHandle DryFountain();
MeshHandle BrokenSwing();
// The same, repaired.
MeshHandle Mailbox();
MeshHandle Fountain();
MeshHandle Swing();
MeshHandle CrowbarStump();
MeshHandle JackhammerBox();

MeshHandle GatePosts();  // 2.2 wide along x
MeshHandle GateWing();   // hangs at its origin and reaches along x
MeshHandle DoorPosts();
MeshHandle DoorWing();
MeshHandle FallenTree();  // 4 long along x
MeshHandle Landslide();   // 4 long along z
MeshHandle Hedge();       // 2 long along x
MeshHandle BrokenFence();
MeshHandle Window();
MeshHandle WindowBoards();  // nailed over it
MeshHandle SaleSign();
MeshHandle Street();  // 60 long along x, its kerb to the north

}  // namespace content
