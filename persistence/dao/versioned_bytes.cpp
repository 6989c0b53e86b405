#include "persistence/dao/versioned_bytes.h"

#include "persistence/serializer/byte_reader.h"

namespace persistence {

void VersionedBytes::Write(ByteWriter& writer) const {
  // An absent part could not be read back.
  for (const int32_t part : {Version.Major, Version.Minor, Version.Build}) {
    writer.Write(std::max(part, 0));
  }
  writer.Write(ToLength(Data.size()));
  writer.Write(Data);
}

VersionedBytes VersionedBytes::Read(std::span<const uint8_t> bytes) {
  ByteReader reader(bytes);
  VersionedBytes read;
  for (int32_t* part : {&read.Version.Major, &read.Version.Minor, &read.Version.Build}) {
    *part = reader.ReadInt32();
    if (*part < 0) throw std::out_of_range("The file's version is negative");
  }
  const int32_t length = reader.ReadInt32();
  if (length < 0) throw std::out_of_range("The payload's length is negative");
  read.Data = bytes.subspan(static_cast<size_t>(reader.Position()));
  read.Data = read.Data.first(std::min(read.Data.size(), static_cast<size_t>(length)));
  return read;
}

}  // namespace persistence
