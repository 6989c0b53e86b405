/*
 * Reads a uid back from its text form.
 */
#include "runtime/core/uid.h"

#include <charconv>

namespace core {

Uid Uid::Parse(std::string_view text) {
  constexpr std::string_view prefix = "Uid #";
  uint32_t value = 0;
  const char* end = text.data() + text.size();
  if (text.starts_with(prefix) && text.size() > prefix.size()) {
    // "Uid #42" gives 42. "Uid #42x" fails the end check, and "Uid #4294967296" overflows and is
    // refused as well.
    const auto parsed = std::from_chars(text.data() + prefix.size(), end, value);
    if (parsed.ec == std::errc{} && parsed.ptr == end) return Uid(value);
  }
  throw std::invalid_argument(engine::Format("'{0}' is not a uid", text));
}

}  // namespace core
