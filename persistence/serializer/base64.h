// Records as text: the design tables hold the parameters of missions and the arguments of actions
// this way.
#pragma once

#include <string>
#include <string_view>

#include "persistence/serializer/record.h"

namespace persistence {

// The standard alphabet, padded, in one line.
std::string ToBase64(std::span<const uint8_t> bytes);
// White space is skipped; anything else that is no Base64 throws std::invalid_argument.
std::vector<uint8_t> FromBase64(std::string_view text);
// How many bytes a padded text stands for.
int32_t GetBytesCount(std::string_view base64);

template <Record T>
std::string ConvertToBase64String(const T& record) {
  ByteWriter writer;
  ToByte(record, writer);
  return ToBase64(writer.AsSpan());
}

// Members that the text does not hold keep their values.
template <Record T>
T& FromBase64StringOverwrite(T& record, std::string_view text) {
  const std::vector<uint8_t> bytes = FromBase64(text);
  ByteReader reader(bytes);
  FromByte(record, reader);
  return record;
}

}  // namespace persistence
