/*
 * Converts seconds into a millisecond duration, and durations into text. Numbers enter through the
 * two conversions here, which hold them within what a duration can count. All the text functions
 * but ToSingleUnitString split the span with Parts, choose the units by the greatest one above
 * zero, and then join them through Clock or write them with unit letters.
 */
#include "foundation/time_text.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fmt/format.h>

#include "engine/math.h"

namespace foundation {
namespace {

struct Parts {
  int64_t days, hours, minutes, seconds;

  // Whole seconds only, the rest is cut off. Each unit is what the next greater one leaves: 93784
  // seconds give 1 day, 2 hours, 3 minutes and 4 seconds.
  explicit Parts(TimeSpan span) {
    const int64_t total = std::chrono::duration_cast<std::chrono::seconds>(span).count();
    days = total / 86400;
    hours = total / 3600 % 24;
    minutes = total / 60 % 60;
    seconds = total % 60;
  }
};

// Two digits at least, colons between, no sign.
std::string Clock(std::initializer_list<int64_t> parts) {
  std::string text;
  for (const int64_t part : parts) {
    fmt::format_to(std::back_inserter(text), "{}{:02}", text.empty() ? "" : ":", std::abs(part));
  }
  return text;
}

}  // namespace

TimeSpan ToTimeSpan(int64_t seconds) {
  // A duration counts milliseconds, so a greater number of seconds would overflow when multiplied
  // by 1000.
  constexpr int64_t Limit = INT64_MAX / 1000;
  return std::chrono::seconds(std::clamp(seconds, -Limit, Limit));
}

TimeSpan ToTimeSpanRoundedUp(double seconds) {
  if (std::isnan(seconds)) return TimeSpan::zero();
  // 1e18 is still below INT64_MAX but far above the limit that ToTimeSpan clamps to, so the
  // replacement changes no result and keeps huge values out of the integer conversion.
  return ToTimeSpan(seconds > 1e18 ? INT64_MAX : engine::ToInt64(std::ceil(seconds)));
}

std::string ToHmsString(TimeSpan span) {
  const Parts at(span);
  if (at.days > 0) return Clock({at.days, at.hours, at.minutes, at.seconds});
  if (at.hours > 0) return Clock({at.hours, at.minutes, at.seconds});
  return Clock({at.minutes, at.seconds});
}

std::string TimeSpanToFormattedString(TimeSpan span) {
  const Parts at(span);
  if (at.days > 0) {
    return fmt::format("{}d {}h {}m {}s", at.days, at.hours, at.minutes, at.seconds);
  }
  if (at.hours > 0) return fmt::format("{}h {}m {}s", at.hours, at.minutes, at.seconds);
  if (at.minutes > 0) return fmt::format("{}m {}s", at.minutes, at.seconds);
  return fmt::format("{}s", at.seconds);
}

std::string ToSingleUnitString(TimeSpan span) {
  using namespace std::chrono;
  int64_t count = duration_cast<seconds>(span).count();
  // Tested on the span, not on the cut-off count: 60.5 seconds stay "60" instead of turning into
  // one minute. 5400 seconds stop at minutes and give "90"; 7200 go on to hours and give "2".
  if (span % minutes(1) == TimeSpan::zero()) {
    count /= 60;
    if (count % 60 == 0) {
      count /= 60;
      if (count % 24 == 0) count /= 24;
    }
  }
  return fmt::to_string(count);
}

std::string ToTimeFormat(TimeSpan span, ETimeFormat format) {
  const Parts at(span);
  if (format == ETimeFormat::DHM_HMS) {
    return at.days > 0 ? Clock({at.days, at.hours, at.minutes})
                       : Clock({at.hours, at.minutes, at.seconds});
  }
  if (at.days > 0) return Clock({at.days, at.hours});
  if (at.hours > 0) return Clock({at.hours, at.minutes});
  return Clock({at.minutes, at.seconds});
}

}  // namespace foundation
