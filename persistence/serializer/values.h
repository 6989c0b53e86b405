// The binary forms of the game's own small types, for members of saved records.
#pragma once

#include "engine/math.h"
#include "foundation/global_id.h"
#include "foundation/uguid.h"
#include "persistence/serializer/record.h"
#include "runtime/core/uid.h"

namespace persistence {

// Takes four bytes. The cast picks the uint32_t overload of Write, matching ReadUInt32 below.
inline void WriteValue(ByteWriter& writer, core::Uid value) {
  writer.Write(static_cast<uint32_t>(value));
}
inline void ReadValue(ByteReader& reader, core::Uid& value) {
  value = core::Uid(reader.ReadUInt32());
}

// The type of the inner field picks the overload of Write, so it has to stay eight bytes wide for
// ReadInt64 to read it back.
inline void WriteValue(ByteWriter& writer, foundation::GlobalId value) {
  writer.Write(value.value);
}
inline void ReadValue(ByteReader& reader, foundation::GlobalId& value) {
  value = reader.ReadInt64();
}

// The templates for optionals, vectors and records stand in a header included before these
// declarations and still find them: the writer and reader arguments belong to this namespace,
// which is searched again when a template is instantiated.
void WriteValue(ByteWriter& writer, const foundation::UGuid& value);
void ReadValue(ByteReader& reader, foundation::UGuid& value);
void WriteValue(ByteWriter& writer, const engine::Vector2& value);
void ReadValue(ByteReader& reader, engine::Vector2& value);
void WriteValue(ByteWriter& writer, const engine::Vector3& value);
void ReadValue(ByteReader& reader, engine::Vector3& value);
void WriteValue(ByteWriter& writer, const engine::Quaternion& value);
void ReadValue(ByteReader& reader, engine::Quaternion& value);

}  // namespace persistence
