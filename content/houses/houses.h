#pragma once

namespace content {

// "House", "Room" and "RoomFurniture", and what stands in them: "ActionPlace", "BreakagePlace" and
// the garbage of "HouseLeafPile", "HouseCrate", ...
void RegisterHouses();

}  // namespace content
