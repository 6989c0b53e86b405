#pragma once

namespace content {

// "CameraZone", "HouseZone", "LeaveHouseZone", "UnlockZone" and "Roof"
void RegisterZones();

}  // namespace content
