// For migrations that rewrite a payload value by value, without its record.
#pragma once

#include "persistence/serializer/values.h"

namespace persistence {

template <class T>
void Transfer(ByteReader& reader, ByteWriter& writer) {
  T value{};
  ReadValue(reader, value);
  WriteValue(writer, value);
}

template <class T>
void Skip(ByteReader& reader) {
  T value{};
  ReadValue(reader, value);
}

}  // namespace persistence
