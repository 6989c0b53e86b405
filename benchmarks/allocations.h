#pragma once

#include <cstdint>

namespace bench {

// Calls of operator new since the program started.
uint64_t Allocations();
// Those of the calling thread only.
uint64_t OwnAllocations();

}  // namespace bench
