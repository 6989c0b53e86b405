// Cells of the design sheets, and how sheets become JSON.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/json.h"

namespace config {

// A cell that is read as text or as number.
class EntryValue {
 public:
  EntryValue() = default;
  explicit EntryValue(std::string text) : v(std::move(text)) {}

  const std::string& StringValue() const { return v; }
  // 0 when it is none.
  int32_t IntValue() const;
  float FloatValue() const;

  template <class V>
  void Fields(V& visitor) {
    visitor("v", v);
  }

 private:
  std::string v;
};

// A cell under its column's name.
struct SchemaProperty {
  std::string Parameter;
  std::string Value;

  bool IsValid() const { return !Parameter.empty() && !Value.empty(); }
  // A number when it reads as one; a comma serves as decimal point.
  engine::Json SmartValue() const;
};

// One member per name, in order of first use; a name used again becomes a list. Cells without name
// or value are left out.
engine::Json ConvertToJsonObject(std::span<const SchemaProperty> properties);

}  // namespace config
