#pragma once

namespace persistence {
struct LocationStateVo;
}

namespace world {

// Whoever plays since before revision 1 could spend or lose what the way to his first lasting
// income costs. If he isn't there yet, he gets it, once.
void ProvideForOldPlayer(persistence::LocationStateVo& record);

}  // namespace world
