/*
 * Writes colours as upper-case hex, two digits a channel.
 */
#include "foundation/color_text.h"

#include <fmt/format.h>

namespace foundation {
namespace {

int Byte(float channel) {
  // The mask keeps it to two digits by wrapping, not clamping: 2.0 gives 510, which becomes 254.
  return engine::ToInt32(channel * 255) & 0xff;
}

}  // namespace

std::string ToHexRgba(engine::Color color) {
  return fmt::format("{}{:02X}", ToHexRgb(color), Byte(color.a));
}

std::string ToHexRgb(engine::Color color) {
  return fmt::format("#{:02X}{:02X}{:02X}", Byte(color.r), Byte(color.g), Byte(color.b));
}

}  // namespace foundation
