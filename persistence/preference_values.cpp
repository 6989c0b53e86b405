/*
 * Maps the three value types onto the integers and strings of the engine's preferences.
 */
#include "persistence/preference_values.h"

#include "engine/storage.h"

namespace persistence {

namespace preferences = engine::preferences;

template <class T>
T PersistenceVariable<T>::Get() const {
  if constexpr (std::is_same_v<T, bool>) {
    // Stored as 1 or 0; any other number reads as false.
    return preferences::GetInt(_key, _defaultValue ? 1 : 0) == 1;
  } else if constexpr (std::is_same_v<T, int32_t>) {
    return preferences::GetInt(_key, _defaultValue);
  } else {
    return preferences::GetString(_key, _defaultValue);
  }
}

// Needs a filled _value, which Value(T) sees to before the call.
template <class T>
void PersistenceVariable<T>::Set() const {
  if constexpr (std::is_same_v<T, std::string>) {
    preferences::SetString(_key, *_value);
  } else {
    preferences::SetInt(_key, *_value);
  }
  preferences::Save();
}

// The bodies above are visible in this file only, so a further T needs its line here to link.
template class PersistenceVariable<bool>;
template class PersistenceVariable<int32_t>;
template class PersistenceVariable<std::string>;

}  // namespace persistence
