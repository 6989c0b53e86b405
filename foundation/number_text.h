// Amounts as players read them: 999, 1.2K, 12.3M.
#pragma once

#include <string>

namespace foundation {

// One decimal digit at most. Negative amounts are written in full.
std::string ToFormatNumber(double value);

}  // namespace foundation
