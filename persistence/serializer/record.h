// Saved records. A record lists its members once, each under its key, and the same table writes
// and reads them:
//
//   struct CraftStateVo {
//     int64_t PrimaryGlobalId = 0;
//     bool Complete = false;
//     std::optional<float> Progress;
//     template <class V> void Keys(V& v) {
//       v(1, PrimaryGlobalId); v(2, Complete); v(3, Progress);
//     }
//   };
//
// The bytes are an object map: the number of members, for each member its key and where its value
// ends, then the values. So a build that knows more or fewer members still reads the file. Keys
// ascend, and a key keeps its member and type for good: the key of a dropped member is never used
// again.
//
// Members may be bool, int32_t, uint32_t, int64_t, float, std::string, an enumeration over uint8_t
// or uint16_t, a record, an optional or a vector. Another type becomes possible with this pair in
// namespace persistence (values.h has those of the game):
//
//   void WriteValue(ByteWriter& writer, const T& value);
//   void ReadValue(ByteReader& reader, T& value);
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "persistence/serializer/byte_reader.h"
#include "persistence/serializer/byte_writer.h"

namespace persistence {

// The header and the values of one record that is being written.
class ObjectMapWriter {
 public:
  ObjectMapWriter(ByteWriter& writer, uint16_t propertyCount);
  // First all keys, in ascending order,
  void WritePropertyKey(uint16_t key);
  // then the values in the same order, each followed by this.
  void WritePropertyOffset();

 private:
  ByteWriter& _writer;
  size_t _begin;
  size_t _written = 0;
  int32_t _lastKey = -1;
};

// Finds the members of one record. Whatever can be read within the record's bounds is; a read that
// leaves them throws std::out_of_range.
class ObjectMapReader {
 public:
  explicit ObjectMapReader(ByteReader& reader);
  // When true, the reader stands at the member's value.
  bool TryReadProperty(uint16_t key);
  // Moves the reader behind the record, whichever members were read.
  void EndReadObject();

 private:
  ByteReader& _reader;
  int32_t _count;
  int64_t _begin, _values, _end;
  int64_t _outerEnd;
};

namespace detail {

struct MemberCounter {
  uint16_t count = 0;
  template <class T>
  void operator()(uint16_t, T&) {
    ++count;
  }
};

template <class T, template <class...> class Template>
inline constexpr bool IsA = false;
template <class... Args, template <class...> class Template>
inline constexpr bool IsA<Template<Args...>, Template> = true;

template <class T>
concept Plain = std::same_as<T, bool> || std::same_as<T, int32_t> || std::same_as<T, uint32_t> ||
    std::same_as<T, int64_t> || std::same_as<T, float> || std::same_as<T, std::string>;

template <class T>
concept ShortEnum = std::is_enum_v<T> &&(std::same_as<std::underlying_type_t<T>, uint8_t> ||
                                         std::same_as<std::underlying_type_t<T>, uint16_t>);

}  // namespace detail

template <class T>
concept Record = requires(T& record, detail::MemberCounter& counter) {
  record.Keys(counter);
};

template <detail::Plain T>
void WriteValue(ByteWriter& writer, const T& value) {
  if constexpr (std::same_as<T, std::string>) {
    writer.Write(std::string_view(value));
  } else {
    writer.Write(value);
  }
}
template <detail::Plain T>
void ReadValue(ByteReader& reader, T& value) {
  if constexpr (std::same_as<T, bool>) value = reader.ReadBoolean();
  if constexpr (std::same_as<T, int32_t>) value = reader.ReadInt32();
  if constexpr (std::same_as<T, uint32_t>) value = reader.ReadUInt32();
  if constexpr (std::same_as<T, int64_t>) value = reader.ReadInt64();
  if constexpr (std::same_as<T, float>) value = reader.ReadSingle();
  if constexpr (std::same_as<T, std::string>) value = reader.ReadString();
}

// Always two bytes, so that an enumeration can grow.
template <detail::ShortEnum T>
void WriteValue(ByteWriter& writer, const T& value) {
  writer.Write(static_cast<uint16_t>(value));
}
template <detail::ShortEnum T>
void ReadValue(ByteReader& reader, T& value) {
  value = static_cast<T>(reader.ReadUInt16());
}

template <class T>
void WriteValue(ByteWriter& writer, const std::optional<T>& value) {
  writer.Write(value.has_value());
  if (value) WriteValue(writer, *value);
}
template <class T>
void ReadValue(ByteReader& reader, std::optional<T>& value) {
  value.reset();
  if (reader.ReadBoolean()) ReadValue(reader, value.emplace());
}

template <class T>
void WriteValue(ByteWriter& writer, const std::vector<T>& list) {
  writer.Write(ToLength(list.size()));
  for (const T& element : list) WriteValue(writer, element);
}
template <class T>
void ReadValue(ByteReader& reader, std::vector<T>& list) {
  const int32_t count = reader.ReadCount();
  list.clear();
  list.reserve(static_cast<size_t>(count));
  for (int32_t i = 0; i < count; ++i) ReadValue(reader, list.emplace_back());
}

template <Record T>
void ToByte(const T& record, ByteWriter& writer) {
  // The table is shared with reading; writing only looks.
  T& members = const_cast<T&>(record);
  detail::MemberCounter counter;
  members.Keys(counter);
  ObjectMapWriter map(writer, counter.count);
  auto writeKey = [&](uint16_t key, auto&) { map.WritePropertyKey(key); };
  members.Keys(writeKey);
  auto writeMember = [&](uint16_t, auto& member) {
    WriteValue(writer, member);
    map.WritePropertyOffset();
  };
  members.Keys(writeMember);
}

// Members whose keys are missing stay as they are.
template <Record T>
void FromByte(T& record, ByteReader& reader) {
  ObjectMapReader map(reader);
  auto readMember = [&](uint16_t key, auto& member) {
    if (map.TryReadProperty(key)) ReadValue(reader, member);
  };
  record.Keys(readMember);
  map.EndReadObject();
}

template <Record T>
void WriteValue(ByteWriter& writer, const T& record) {
  ToByte(record, writer);
}
template <Record T>
void ReadValue(ByteReader& reader, T& record) {
  record = T{};
  FromByte(record, reader);
}

}  // namespace persistence
