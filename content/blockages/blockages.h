#pragma once

namespace content {

// What bars ways in levels until it is paid for: "GateBlockage", "FrontDoorBlockage",
// "FallenTreeBlockage" and "LandslideBlockage".
void RegisterBlockages();

}  // namespace content
