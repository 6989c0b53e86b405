// How a saved file holds its record: in the binary form, or as JSON text.
#pragma once

#include <span>
#include <string>

#include "engine/json.h"
#include "persistence/serializer/bytes.h"
#include "persistence/serializer/record.h"

namespace persistence {

// Both give bytes that are valid until the next conversion.
template <Record T>
class KelvaneConverter {
 public:
  std::span<const uint8_t> ToBytes(const T& record) {
    _writer.SeekZero();
    ToByte(record, _writer);
    return _writer.AsSpan();
  }
  T FromBytes(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    T record;
    FromByte(record, reader);
    return record;
  }

 private:
  ByteWriter _writer;
};

template <class T>
class EngineJsonByteConverter {
 public:
  std::span<const uint8_t> ToBytes(const T& record) {
    _text = engine::ToJson(record).Write();
    return AsBytes(_text);
  }
  T FromBytes(std::span<const uint8_t> bytes) { return engine::FromJson<T>(AsText(bytes)); }

 private:
  std::string _text;
};

}  // namespace persistence
