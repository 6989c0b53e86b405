#pragma once

namespace content {

// What the player buys, as levels place it: "AppleTree", "BerryBushes", "JuiceStand", "Sawmill",
// "Workbench", "ToolShed", "CleaningCart", "Anvil", "WoodTrader", "StoneTrader", "MetalTrader"; and
// tools to be found: "CrowbarLoot", "JackhammerLoot".
void RegisterBuildings();

}  // namespace content
