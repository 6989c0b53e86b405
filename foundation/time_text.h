// Durations as players read them.
//
// The operations take a duration or a number of seconds; fractions of seconds given as float or
// double are rounded up, so that a countdown shows zero only when it is over.
#pragma once

#include <chrono>
#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>

#include "engine/enum_names.h"

namespace foundation {

using TimeSpan = std::chrono::milliseconds;

// Beyond the range of a duration the result is its limit; not a number gives zero.
TimeSpan ToTimeSpan(int64_t seconds);
TimeSpan ToTimeSpanRoundedUp(double seconds);

template <class T>
concept Seconds = std::is_arithmetic_v<T>;

template <Seconds T>
TimeSpan ToTimeSpan(T seconds) {
  if constexpr (std::floating_point<T>) {
    return ToTimeSpanRoundedUp(seconds);
  } else {
    return ToTimeSpan(static_cast<int64_t>(seconds));
  }
}

// "05:09"; with hours "01:05:09"; with days "02:01:05:09".
std::string ToHmsString(TimeSpan span);
std::string ToHmsString(Seconds auto seconds) {
  return ToHmsString(ToTimeSpan(seconds));
}

// "5m 9s", from the greatest unit that is above zero.
std::string TimeSpanToFormattedString(TimeSpan span);
inline std::string SecondsToFormattedString(int64_t seconds) {
  return TimeSpanToFormattedString(ToTimeSpan(seconds));
}

// The whole duration counted in the greatest unit that leaves no rest, as a bare number: 90 seconds
// give "90", 120 give "2".
std::string ToSingleUnitString(TimeSpan span);
std::string ToSingleUnitString(Seconds auto seconds) {
  return ToSingleUnitString(ToTimeSpan(seconds));
}

// The units shown from one day on, and below; DH_HM_MS has a third step below one hour.
enum class ETimeFormat : int32_t { DHM_HMS = 0, DH_HM_MS = 1 };
ENUM_NAMES(ETimeFormat, DHM_HMS, DH_HM_MS)
std::string ToTimeFormat(TimeSpan span, ETimeFormat format);

}  // namespace foundation
