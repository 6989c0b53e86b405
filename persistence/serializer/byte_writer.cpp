/*
 * Floats go out as their 32-bit pattern and text behind its length in bytes, while raw bytes carry
 * no length, so whoever reads those must know how many to expect.
 */
#include "persistence/serializer/byte_writer.h"

#include <bit>

namespace persistence {

int32_t ToLength(size_t count) {
  if (count > INT32_MAX) throw std::length_error("Too much data for one record");
  return static_cast<int32_t>(count);
}

void ByteWriter::Write(float value) {
  Append(std::bit_cast<uint32_t>(value));
}

void ByteWriter::Write(std::string_view value) {
  Write(ToLength(value.size()));
  _bytes.insert(_bytes.end(), value.begin(), value.end());
}

void ByteWriter::Write(std::span<const uint8_t> bytes) {
  _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
}

void ByteWriter::Overwrite(size_t position, int32_t value) {
  for (size_t i = 0; i < sizeof(value); ++i) {
    // The lowest byte goes first, as in Append: 300 becomes 2C 01 00 00. The place must have been
    // written already, or at() throws std::out_of_range.
    _bytes.at(position + i) = static_cast<uint8_t>(static_cast<uint32_t>(value) >> (8 * i));
  }
}

}  // namespace persistence
