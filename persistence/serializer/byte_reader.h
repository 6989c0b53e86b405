// Takes values back from the bytes that a ByteWriter made. The bytes may be damaged or come from
// elsewhere: a read that leaves them throws std::out_of_range before anything is touched.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <type_traits>

namespace persistence {

// Looks at the bytes of somebody else, who must keep them. A copy reads on by itself.
class ByteReader {
 public:
  explicit ByteReader(std::span<const uint8_t> bytes)
      : _bytes(bytes), _size(static_cast<int64_t>(bytes.size())) {}

  uint16_t ReadUInt16() { return Take<uint16_t>(); }
  int32_t ReadInt32() { return static_cast<int32_t>(Take<uint32_t>()); }
  uint32_t ReadUInt32() { return Take<uint32_t>(); }
  int64_t ReadInt64() { return static_cast<int64_t>(Take<uint64_t>()); }
  float ReadSingle();
  // Only the byte 1 is true.
  bool ReadBoolean() { return Take<uint8_t>() == 1; }
  // What is no UTF-8 becomes U+FFFD.
  std::string ReadString();
  std::span<const uint8_t> ReadSpan(int32_t count);
  // The number of elements that follow. Each takes a byte at least, so a count that can't be true
  // ends here and not in a huge allocation.
  int32_t ReadCount();

  int64_t Position() const { return _position; }
  // Not checked: a bad position shows at the next read.
  void Position(int64_t position) { _position = position; }
  int64_t Size() const { return _size; }
  // Reads end here: within the bytes, or std::out_of_range is thrown.
  void Size(int64_t size);

 private:
  template <class Unsigned>
  Unsigned Take() {
    const int64_t size = sizeof(Unsigned);
    if (_position < 0 || _position > Size() - size) ThrowOutOfRange();
    uint64_t value = 0;
    for (int64_t i = 0; i < size; ++i) {
      value |= static_cast<uint64_t>(_bytes[static_cast<size_t>(_position + i)]) << (8 * i);
    }
    _position += size;
    return static_cast<Unsigned>(value);
  }
  [[noreturn]] void ThrowOutOfRange();

  std::span<const uint8_t> _bytes;
  int64_t _size, _position = 0;
};

}  // namespace persistence
