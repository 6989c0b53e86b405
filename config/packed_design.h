// Packed records as people write them in a table: {"GeneratorId": "appleTree", "Amount": 20}.
#pragma once

#include <string>
#include <vector>

#include "config/design_text.h"
#include "config/packed_record.h"

namespace config {
namespace detail {

// Nothing works for no thing at all, nor for an amount or a level of 0.
struct ParameterCheck {
  void operator()(std::string_view name, foundation::GlobalId id) const {
    if (id == foundation::GlobalId::Empty)
      throw engine::JsonException("is missing", std::string(name));
  }
  void operator()(std::string_view name, const std::vector<foundation::GlobalId>& ids) const {
    if (ids.empty()) throw engine::JsonException("is missing or empty", std::string(name));
  }
  void operator()(std::string_view name, int32_t number) const {
    if (number <= 0) throw engine::JsonException("must be above 0", std::string(name));
  }
};

}  // namespace detail

// Throws JsonException when the text lacks something or holds what the record doesn't have.
template <class T>
std::string PackDesign(const std::string& text) {
  T record;
  ReadWholeDesign(text.empty() ? engine::Json::Object() : engine::Json::Parse(text), record);
  detail::ParameterCheck check;
  record.Fields(check);
  return Pack(record);
}

template <class T>
std::string UnpackDesign(std::string_view packed) {
  return WriteDesign(Unpack<T>(packed)).Write();
}

}  // namespace config
