// What stands in a saved file: the version of the application that wrote it, the payload's length,
// the payload and a checksum over all of that. Three numbers, the length and the checksum have 32
// bits each, little-endian.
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

  // As the first thing in the writer.
  void Write(ByteWriter& writer) const;
  // Throws std::out_of_range for a damaged file. Old ones end with the payload, and old readers
  // look no further; what later versions may add goes between payload and checksum.
  static VersionedBytes Read(std::span<const uint8_t> bytes);
};

}  // namespace persistence
