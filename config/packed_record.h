// Records that stand in a table as one text: Base64 of the binary record form, whose keys count the
// record's fields from 1. The text comes from outside: a bad one throws std::logic_error.
#pragma once

#include <string>
#include <string_view>

#include "persistence/serializer/base64.h"
#include "persistence/serializer/record.h"
#include "persistence/serializer/values.h"

namespace config {

template <class T>
struct PackedRecord {
  T value;

  template <class V>
  void Keys(V& v) {
    uint16_t key = 0;
    auto number = [&](std::string_view, auto& field) { v(++key, field); };
    value.Fields(number);
  }
};

template <class T>
std::string Pack(const T& record) {
  persistence::ByteWriter writer;
  persistence::ToByte(PackedRecord<T>{record}, writer);
  return persistence::ToBase64(writer.AsSpan());
}

template <class T>
T Unpack(std::string_view text) {
  const std::vector<uint8_t> bytes = persistence::FromBase64(text);
  persistence::ByteReader reader(bytes);
  PackedRecord<T> record;
  persistence::FromByte(record, reader);
  return std::move(record.value);
}

}  // namespace config
