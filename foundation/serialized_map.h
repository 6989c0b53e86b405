// The map and set of the design tables. In JSON a map is {"keys": [...], "values": [...]}, a set
// {"values": [...]}; the order there is the order of enumeration.
#pragma once

#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/json.h"
#include "foundation/ordered_map.h"

namespace foundation {

template <class K, class V>
class SerializedMap : public OrderedMap<K, V> {
 public:
  using OrderedMap<K, V>::OrderedMap;

  struct Stored {
    std::vector<K> keys;
    std::vector<V> values;

    template <class Visitor>
    void Fields(Visitor& v) {
      v("keys", keys), v("values", values);
    }
  };

  Stored OnBeforeSerialize() const {
    Stored stored;
    for (const auto& [key, value] : *this) {
      stored.keys.push_back(key);
      stored.values.push_back(value);
    }
    return stored;
  }

  // Replaces the content. A repeated key or a missing value throws and leaves the entries before
  // it; surplus values are ignored.
  void OnAfterDeserialize(Stored stored) {
    this->Clear();
    this->Reserve(stored.keys.size());
    for (size_t i = 0; i < stored.keys.size(); ++i) {
      if (i >= stored.values.size()) throw std::out_of_range("There are more keys than values");
      this->Add(std::move(stored.keys[i]), std::move(stored.values[i]));
    }
  }
};

template <class T>
class SerializedSet : public OrderedSet<T> {
 public:
  using OrderedSet<T>::OrderedSet;

  struct Stored {
    std::vector<T> values;

    template <class Visitor>
    void Fields(Visitor& v) {
      v("values", values);
    }
  };

  Stored OnBeforeSerialize() const { return {std::vector<T>(this->begin(), this->end())}; }

  // Members from before stay.
  void OnAfterDeserialize(Stored stored) {
    for (T& value : stored.values) this->Add(std::move(value));
  }
};

namespace detail {

template <class Container>
void ReadStored(const engine::Json& json, Container& container) {
  auto stored = engine::FromJson<typename Container::Stored>(json);
  try {
    container.OnAfterDeserialize(std::move(stored));
  } catch (const std::logic_error& error) {
    throw engine::JsonException(error.what());
  }
}

}  // namespace detail

template <class K, class V>
void ReadJson(const engine::Json& json, SerializedMap<K, V>& map) {
  detail::ReadStored(json, map);
}
template <class K, class V>
engine::Json WriteJson(const SerializedMap<K, V>& map) {
  return engine::ToJson(map.OnBeforeSerialize());
}
template <class T>
void ReadJson(const engine::Json& json, SerializedSet<T>& set) {
  detail::ReadStored(json, set);
}
template <class T>
engine::Json WriteJson(const SerializedSet<T>& set) {
  return engine::ToJson(set.OnBeforeSerialize());
}

}  // namespace foundation
