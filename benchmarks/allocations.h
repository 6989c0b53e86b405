#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace bench {

// Calls of operator new since the program started.
uint64_t Allocations();
// Those of the calling thread only.
uint64_t OwnAllocations();
// The calls that led to the calling thread's first one during the run; empty when there was none.
std::string FirstAllocationIn(const std::function<void()>& run);

}  // namespace bench
