// Ids of things in houses say where they stand: "H12R3Bed" is in room "H12R3" of house "H12".
#pragma once

#include <string_view>

namespace world {

// Throw std::invalid_argument when the text names none.
std::string_view GetHouseId(std::string_view objectId);
std::string_view GetRoomId(std::string_view objectId);
// The result is empty when there is none.
bool TryGetHouseId(std::string_view objectId, std::string_view& result);
bool TryGetRoomId(std::string_view objectId, std::string_view& result);

}  // namespace world
