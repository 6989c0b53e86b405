/*
 * Puts a table of keys and end offsets before the values of a record and finds the values again
 * through it. The writer leaves the offsets at zero until each value is written; the reader takes
 * the end of one value as the start of the next. Offsets count from the first entry, so a record
 * can also lie inside another. While a record is read, the reader's size is narrowed to it, until
 * EndReadObject widens it again.
 */
#include "persistence/serializer/record.h"

#include "engine/text.h"

namespace persistence {
namespace {

// An entry of the header: 16 bits of key, 32 bits of where the value ends.
constexpr int64_t EntrySize = 6;

[[noreturn]] void ThrowDamaged(int64_t position) {
  throw std::out_of_range(engine::Format("The record is damaged at byte {0}", position));
}

}  // namespace

ObjectMapWriter::ObjectMapWriter(ByteWriter& writer, uint16_t propertyCount) : _writer(writer) {
  writer.Write(propertyCount);
  _begin = writer.Position();
}

void ObjectMapWriter::WritePropertyKey(uint16_t key) {
  // Starting from -1, the check lets key 0 through as the first one and refuses duplicates.
  if (key <= _lastKey) throw std::logic_error("The keys of a record must ascend");
  _lastKey = key;
  _writer.Write(key);
  _writer.Write(int32_t{0});
}

void ObjectMapWriter::WritePropertyOffset() {
  const size_t entry = _begin + EntrySize * _written++;
  // With three members the entries fill 18 bytes, so an int64_t as the first value gets the end 26
  // and a bool after it 27.
  _writer.Overwrite(entry + sizeof(uint16_t), ToLength(_writer.Position() - _begin));
}

ObjectMapReader::ObjectMapReader(ByteReader& reader)
    : _reader(reader),
      _count(reader.ReadUInt16()),
      _begin(reader.Position()),
      _values(_begin + EntrySize * _count),
      _end(_values),
      _outerEnd(reader.Size()) {
  if (_count > 0) {
    // The last four bytes of the table hold the end of the last value, which is the end of the
    // whole record. An empty record has no such entry and ends where its table would begin.
    reader.Position(_values - static_cast<int64_t>(sizeof(int32_t)));
    _end = _begin + reader.ReadInt32();
  }
  // Records lie behind one another, so a reader only ever moves forward and comes to an end.
  if (_end < _values || _end > _outerEnd) ThrowDamaged(reader.Position());
  reader.Size(_end);
}

bool ObjectMapReader::TryReadProperty(uint16_t key) {
  int64_t value = _values;
  // Each search starts again at the first entry, so members may be asked for in any order and
  // after any other read.
  _reader.Position(_begin);
  for (int32_t i = 0; i < _count; ++i) {
    const uint16_t found = _reader.ReadUInt16();
    const int64_t end = _begin + _reader.ReadInt32();
    if (found == key) {
      // An end taken from the entry before may point back into the table, which must not be read
      // as a value.
      if (value < _values) ThrowDamaged(_reader.Position());
      _reader.Position(value);
      return true;
    }
    value = end;
  }
  return false;
}

void ObjectMapReader::EndReadObject() {
  // An enclosing record needs its own limit back before it can go on to its next member.
  _reader.Size(_outerEnd);
  _reader.Position(_end);
}

}  // namespace persistence
