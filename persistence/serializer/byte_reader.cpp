#include "persistence/serializer/byte_reader.h"

#include <bit>

#include "engine/text.h"

namespace persistence {
namespace {

// The length of the valid sequence at the start of the text, or of the part of one that can't go
// on, as a negative number.
int SequenceLength(std::span<const uint8_t> text) {
  const uint8_t lead = text[0];
  if (lead < 0x80) return 1;
  const int length = lead >= 0xC2 && lead < 0xE0   ? 2
                     : lead >= 0xE0 && lead < 0xF0 ? 3
                     : lead >= 0xF0 && lead < 0xF5 ? 4
                                                   : 0;
  if (length == 0) return -1;
  for (int i = 1; i < length; ++i) {
    if (i >= static_cast<int>(text.size())) return -i;
    // The second byte rules out overlong forms, surrogates and numbers past the last character.
    const uint8_t low = i > 1 ? 0x80 : lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
    const uint8_t high = i > 1 ? 0xBF : lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
    if (text[i] < low || text[i] > high) return -i;
  }
  return length;
}

}  // namespace

float ByteReader::ReadSingle() {
  return std::bit_cast<float>(ReadUInt32());
}

std::string ByteReader::ReadString() {
  const std::span<const uint8_t> bytes = ReadSpan(ReadInt32());
  std::string text;
  size_t taken = 0;
  for (size_t i = 0; i < bytes.size();) {
    const int length = SequenceLength(bytes.subspan(i));
    if (length < 0) {
      text.append(bytes.begin() + taken, bytes.begin() + i) += "\uFFFD";
      taken = i - length;
    }
    i += std::abs(length);
  }
  return text.append(bytes.begin() + taken, bytes.end());
}

std::span<const uint8_t> ByteReader::ReadSpan(int32_t count) {
  if (count < 0 || _position < 0 || _position > Size() - count) {
    throw std::out_of_range(
        engine::Format("Can't take {0} bytes at {1} of {2}", count, _position, Size()));
  }
  const auto taken = _bytes.subspan(static_cast<size_t>(_position), static_cast<size_t>(count));
  _position += count;
  return taken;
}

void ByteReader::Size(int64_t size) {
  if (size < 0 || size > static_cast<int64_t>(_bytes.size())) {
    throw std::out_of_range(engine::Format("There are only {0} bytes", _bytes.size()));
  }
  _size = size;
}

int32_t ByteReader::ReadCount() {
  const int32_t count = ReadInt32();
  if (count < 0 || count > Size() - _position) {
    throw std::out_of_range(
        engine::Format("Can't hold {0} elements in the {1} bytes left", count, Size() - _position));
  }
  return count;
}

void ByteReader::ThrowOutOfRange() {
  // The first byte that is not there.
  if (_position >= 0 && _position < Size()) _position = Size();
  throw std::out_of_range(engine::Format(
      "ByteReader:ReadByte out of range:ByteBuffer size:{0} position:{1}", Size(), _position));
}

}  // namespace persistence
