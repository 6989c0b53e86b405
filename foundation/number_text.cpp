/*
 * Writes an amount according to its size. Values that aren't finite are answered first, since
 * logarithms and digits make no sense for them; those below 1000 become whole numbers, and larger
 * ones are divided by a power of 1000 and get its unit.
 */
#include "foundation/number_text.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fmt/format.h>

namespace foundation {
namespace {

constexpr const char* Units[] = {"",      "K",    "M",    "B",   "T",  "QUADR",
                                 "QUINT", "SEXT", "SEPT", "OCT", "NON"};

std::string WholeNumber(double value) {
  const double rounded = std::round(value);
  // Rounding -0.4 gives a negative zero, which would be printed as "-0".
  return fmt::format("{:.0f}", rounded == 0 ? 0.0 : rounded);
}

// Halves are rounded up as they read in decimal: 1.25 gives 1.3, which the binary value would not.
std::string OneDecimal(double value) {
  if (value >= 1e14) return WholeNumber(value);
  const int wholeDigits = static_cast<int>(std::log10(value)) + 1;
  // Fifteen significant digits hide the binary error: 1.15 is stored slightly lower but reads
  // 1.15000000000000 and gives 1.2.
  const std::string digits = fmt::format("{:.{}f}", value, std::max(2, 15 - wholeDigits));
  const size_t point = digits.find('.');
  int64_t tenths = std::stoll(digits.substr(0, point)) * 10 + (digits[point + 1] - '0');
  if (digits[point + 2] >= '5') ++tenths;
  return tenths % 10 ? fmt::format("{}.{}", tenths / 10, tenths % 10) : fmt::to_string(tenths / 10);
}

}  // namespace

std::string ToFormatNumber(double value) {
  if (!std::isfinite(value))
    return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
  if (value < 1000) return WholeNumber(value);
  // Beyond the last unit the number itself grows: 5e33 becomes 5000NON.
  const int power = std::min(static_cast<int>(std::floor(std::log10(value) / 3)),
                             static_cast<int>(std::size(Units)) - 1);
  return OneDecimal(value / std::pow(1000.0, power)) + Units[power];
}

}  // namespace foundation
