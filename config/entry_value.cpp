/*
 * Reads sheet cells as numbers and turns named cells into one JSON object. ParseNumber does the
 * reading for both classes and accepts a text only as a whole, so "12" is a number while "12a",
 * "12 " and an out-of-range value are not.
 */
#include "config/entry_value.h"

#include <charconv>
#include <optional>

namespace config {
namespace {

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // from_chars stops at the first character it can't use, so the end is checked too; otherwise "3
  // beds" would read as 3.
  if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return {};
  return value;
}

}  // namespace

int32_t EntryValue::IntValue() const {
  return ParseNumber<int32_t>(v).value_or(0);
}
float EntryValue::FloatValue() const {
  return ParseNumber<float>(v).value_or(0);
}

engine::Json SchemaProperty::SmartValue() const {
  if (Value.find_first_of(".,") != std::string::npos) {
    std::string text = Value;
    std::ranges::replace(text, ',', '.');
    // The commas were replaced in a copy, so a text such as "a,b" or "1.2.3" that fails here is
    // returned below unchanged.
    if (const auto number = ParseNumber<double>(text)) return *number;
  } else if (const auto number = ParseNumber<int64_t>(Value)) {
    return *number;
  }
  return Value;
}

engine::Json ConvertToJsonObject(std::span<const SchemaProperty> properties) {
  engine::Json::Object members;
  for (const SchemaProperty& property : properties) {
    if (!property.IsValid()) continue;
    const auto present = std::ranges::find(members, property.Parameter,
                                           &std::pair<std::string, engine::Json>::first);
    if (present == members.end()) {
      members.emplace_back(property.Parameter, property.SmartValue());
    } else {
      // The second use of a name wraps the first value in a list: cells a=1, a=2, a=3 go from 1 to
      // [1,2] to [1,2,3].
      if (!present->second.IsArray()) present->second = engine::Json::Array{present->second};
      present->second.Items().push_back(property.SmartValue());
    }
  }
  return members;
}

}  // namespace config
