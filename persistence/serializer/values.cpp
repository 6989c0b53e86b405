/*
 * Writes the game's guids, vectors and rotations as bare parts in a fixed order, with no length or
 * tag before them. Each pair of functions must name the same parts in the same order, since
 * nothing in the bytes would reveal a mismatch.
 */
#include "persistence/serializer/values.h"

namespace persistence {

void WriteValue(ByteWriter& writer, const foundation::UGuid& value) {
  writer.Write(std::span<const uint8_t>(value.ToByteArray()));
}
void ReadValue(ByteReader& reader, foundation::UGuid& value) {
  foundation::UGuid::Bytes bytes;
  // No count was written, so the size of Bytes alone decides how much is taken from the reader.
  std::ranges::copy(reader.ReadSpan(bytes.size()), bytes.begin());
  value = foundation::UGuid(bytes);
}

void WriteValue(ByteWriter& writer, const engine::Vector2& value) {
  for (const float part : {value.x, value.y}) writer.Write(part);
}
void ReadValue(ByteReader& reader, engine::Vector2& value) {
  // The list holds pointers because a list of the floats themselves would only give copies to
  // assign to.
  for (float* part : {&value.x, &value.y}) *part = reader.ReadSingle();
}

void WriteValue(ByteWriter& writer, const engine::Vector3& value) {
  for (const float part : {value.x, value.y, value.z}) writer.Write(part);
}
void ReadValue(ByteReader& reader, engine::Vector3& value) {
  for (float* part : {&value.x, &value.y, &value.z}) *part = reader.ReadSingle();
}

void WriteValue(ByteWriter& writer, const engine::Quaternion& value) {
  // Four floats take 16 bytes, with w last; another order would turn saved rotations into
  // different ones.
  for (const float part : {value.x, value.y, value.z, value.w}) writer.Write(part);
}
void ReadValue(ByteReader& reader, engine::Quaternion& value) {
  for (float* part : {&value.x, &value.y, &value.z, &value.w}) *part = reader.ReadSingle();
}

}  // namespace persistence
