#include "persistence/dao/versioned_bytes.h"

#include "persistence/serializer/byte_reader.h"

namespace persistence {
namespace {

// No single byte can change without changing it.
uint32_t Checksum(std::span<const uint8_t> bytes) {
  uint32_t hash = 2166136261u;
  for (const uint8_t byte : bytes) hash = (hash ^ byte) * 16777619u;
  return hash;
}

}  // namespace

void VersionedBytes::Write(ByteWriter& writer) const {
  // An absent part could not be read back.
  for (const int32_t part : {Version.Major, Version.Minor, Version.Build}) {
    writer.Write(std::max(part, 0));
  }
  writer.Write(ToLength(Data.size()));
  writer.Write(Data);
  writer.Write(Checksum(writer.AsSpan()));
}

VersionedBytes VersionedBytes::Read(std::span<const uint8_t> bytes) {
  ByteReader reader(bytes);
  VersionedBytes read;
  for (int32_t* part : {&read.Version.Major, &read.Version.Minor, &read.Version.Build}) {
    *part = reader.ReadInt32();
    if (*part < 0) throw std::out_of_range("The file's version is negative");
  }
  // A file of zeros is not one of a very old version.
  if (read.Version.Major < 1) throw std::out_of_range("No version below 1.0 ever saved");
  const int32_t length = reader.ReadInt32();
  read.Data = reader.ReadSpan(length);
  if (reader.Position() == reader.Size()) return read;
  reader.Position(reader.Size() - static_cast<int64_t>(sizeof(uint32_t)));
  const auto summed = bytes.first(static_cast<size_t>(reader.Position()));
  if (reader.ReadUInt32() != Checksum(summed)) throw std::out_of_range("The checksum is wrong");
  return read;
}

}  // namespace persistence
