// Named values in the preferences, read once and then served from memory. A write is on the disk
// when it returns.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace persistence {

// T is bool, int32_t or std::string.
template <class T>
class PersistenceVariable {
 public:
  PersistenceVariable(std::string key, T defaultValue)
      : _key(std::move(key)), _defaultValue(std::move(defaultValue)) {}

  const T& Value() {
    if (!_value) _value = Get();
    return *_value;
  }
  void Value(T value) {
    _value = std::move(value);
    Set();
  }

 private:
  T Get() const;
  void Set() const;

  std::string _key;
  T _defaultValue;
  std::optional<T> _value;
};

using BoolPrefs = PersistenceVariable<bool>;
using IntPrefs = PersistenceVariable<int32_t>;
using StringPrefs = PersistenceVariable<std::string>;

}  // namespace persistence
