// Floors and walls of rooms that wait to be renovated. The entry's id names the construction in the
// design tables.
//
//   {"template": "Floor", "id": "hallFloor", "options": {"size": [6, 5], "tiles": true}}
//   {"template": "RoomWalls", "id": "hallWalls", "options": {"paint": "#8fb3a3", "walls": [...]}}
#pragma once

namespace content {

void RegisterConstructions();

void RegisterFloors();
void RegisterRoomWalls();
void RegisterWindows();

}  // namespace content
