// Appends values in the binary form of saved records: little-endian, nothing aligned, no type tags.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace persistence {

class ByteWriter {
 public:
  ByteWriter() { _bytes.reserve(64); }

  void Write(uint8_t value) { _bytes.push_back(value); }
  void Write(bool value) { _bytes.push_back(value ? 1 : 0); }
  void Write(uint16_t value) { Append(value); }
  void Write(int32_t value) { Append(static_cast<uint32_t>(value)); }
  void Write(uint32_t value) { Append(value); }
  void Write(int64_t value) { Append(static_cast<uint64_t>(value)); }
  // Bit by bit, so that every pattern comes back as it was.
  void Write(float value);
  void Write(std::string_view value);
  void Write(std::span<const uint8_t> bytes);
  // The form has no other widths, and a pointer must not pass for a bool.
  template <class T>
  void Write(T) = delete;

  size_t Position() const { return _bytes.size(); }
  // Fills in a number whose place was written before.
  void Overwrite(size_t position, int32_t value);
  // The next record starts from nothing, in the same memory.
  void SeekZero() { _bytes.clear(); }

  // Valid until the next write.
  std::span<const uint8_t> AsSpan() const { return _bytes; }
  std::vector<uint8_t> ToArray() const { return _bytes; }

 private:
  template <class Unsigned>
  void Append(Unsigned value) {
    uint8_t bytes[sizeof(Unsigned)];
    for (uint8_t& byte : bytes) {
      byte = static_cast<uint8_t>(value);
      value = static_cast<Unsigned>(static_cast<uint64_t>(value) >> 8);
    }
    _bytes.insert(_bytes.end(), bytes, bytes + sizeof(Unsigned));
  }

  std::vector<uint8_t> _bytes;
};

// Counts and offsets have 32 bits. Throws std::length_error for more.
int32_t ToLength(size_t count);

}  // namespace persistence
