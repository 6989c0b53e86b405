#pragma once

#include <cstdint>

namespace bench {

// Calls of operator new since the program started.
uint64_t Allocations();

}  // namespace bench
