/*
 * Turns type names, numbers and patterns into text. Type names are demangled and get dots for
 * "::"; patterns are filled in a single pass, so braces inside an argument are not expanded in
 * turn.
 */
#include "engine/text.h"

#include <cstdlib>
#include <cxxabi.h>
#include <fmt/format.h>

namespace engine {

std::string FullTypeName(const std::type_info& type) {
  int status = 0;
  char* demangled = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  // Demangling can fail; then the raw name serves, and free accepts the null.
  std::string name = status == 0 ? demangled : type.name();
  std::free(demangled);
  for (size_t at = name.find("::"); at != std::string::npos; at = name.find("::", at)) {
    name.replace(at, 2, ".");
  }
  return name;
}

std::string TypeName(const std::type_info& type) {
  const std::string full = FullTypeName(type);
  const size_t arguments = full.find('<');
  // Searching back from the first '<' skips dots in the arguments: a.Box<b.Item> gives
  // Box<b.Item>.
  const size_t dot = full.rfind('.', arguments);
  return dot == std::string::npos ? full : full.substr(dot + 1);
}

std::string ToText(int64_t value) {
  return fmt::to_string(value);
}
std::string ToText(uint64_t value) {
  return fmt::to_string(value);
}
std::string ToText(double value) {
  return fmt::format("{}", value);
}
std::string ToText(float value) {
  return fmt::format("{}", value);
}

std::string FormatTexts(std::string_view pattern, std::span<const std::string> arguments) {
  std::string text;
  text.reserve(pattern.size() + 16);
  for (size_t i = 0; i < pattern.size();) {
    size_t end = i + 1;
    size_t index = 0;
    if (pattern[i] == '{') {
      // Reads at most three digits, so {1234} stays as it stands.
      while (end < pattern.size() && pattern[end] >= '0' && pattern[end] <= '9' && end < i + 4) {
        index = index * 10 + static_cast<size_t>(pattern[end++] - '0');
      }
    }
    // For {} or an index without argument only the brace is copied, and the scan goes on right
    // behind it.
    if (end > i + 1 && end < pattern.size() && pattern[end] == '}' && index < arguments.size()) {
      text += arguments[index];
      i = end + 1;
    } else {
      text += pattern[i++];
    }
  }
  return text;
}

}  // namespace engine
