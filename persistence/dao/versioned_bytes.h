// What stands in a saved file: the version of the application that wrote it, the payload's length
// and the payload. Three numbers and the length have 32 bits each, little-endian.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "persistence/dao/version.h"
#include "persistence/serializer/byte_writer.h"

namespace persistence {

struct VersionedBytes {
  persistence::Version Version;
  // Lies in the bytes it was read from.
  std::span<const uint8_t> Data;

  void Write(ByteWriter& writer) const;
  // Throws std::out_of_range when this can't be the start of a saved file. What follows the payload
  // is not looked at; one that is cut short is given as it is.
  static VersionedBytes Read(std::span<const uint8_t> bytes);
};

}  // namespace persistence
