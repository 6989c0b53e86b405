#pragma once

namespace persistence {
struct LocationStateVo;
}

namespace world {

// Makes a record of an earlier revision what it would be had it been played today.
void BringUpToDate(persistence::LocationStateVo& record);

}  // namespace world
