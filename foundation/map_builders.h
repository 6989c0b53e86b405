// Serialized maps from sequences. A repeated key throws.
#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "foundation/serialized_map.h"
#include "foundation/task_sequences.h"

namespace foundation {

template <class Sources, class SelectKey, class SelectValue>
auto ToSerializedMap(const Sources& sources, SelectKey selectKey, SelectValue selectValue) {
  using Source = typename Sources::value_type;
  // Decayed, so selectors that return references still give a map with its own copies of keys and
  // values.
  SerializedMap<std::decay_t<std::invoke_result_t<SelectKey&, const Source&>>,
                std::decay_t<std::invoke_result_t<SelectValue&, const Source&>>>
      map;
  for (const auto& source : sources) {
    auto key = std::invoke(selectKey, source);
    map.Add(std::move(key), std::invoke(selectValue, source));
  }
  return map;
}

// Takes the first member of each group.
template <class K, class V>
SerializedMap<K, V> ToSerializedMap(const std::vector<Grouping<K, V>>& groupings) {
  // For a group without members at(0) throws, so no map comes back.
  return ToSerializedMap(
      groupings, [](const auto& group) { return group.Key; },
      [](const auto& group) { return group.values.at(0); });
}

// The sequence, the keys and the values may each be tasks. The value of an element is asked for
// when its key has arrived.
template <class Sources, class SelectKey, class SelectValue = std::identity>
auto ToSerializedMapAsync(Sources sources, SelectKey selectKey, SelectValue selectValue = {}) {
  using Source = typename Awaited<Sources>::value_type;
  using Map = SerializedMap<Awaited<std::invoke_result_t<SelectKey&, const Source&>>,
                            Awaited<std::invoke_result_t<SelectValue&, const Source&>>>;
  // The lambda captures nothing and gets all it needs as parameters, which the coroutine keeps in
  // its frame. Captures would die with this temporary lambda at the return, while the task may
  // still be waiting.
  return [](Sources sources, SelectKey selectKey, SelectValue selectValue) -> engine::Task<Map> {
    auto pendingSources = detail::AsTask(std::move(sources));
    const auto items = co_await pendingSources;
    Map map;
    // One element at a time: the next key is asked for after this entry is in the map. Entries are
    // thus added in the sequence's order, and a repeated key is noticed once its value has arrived
    // too.
    for (const auto& item : items) {
      auto pendingKey = detail::AsTask(std::invoke(selectKey, item));
      auto key = co_await pendingKey;
      auto pendingValue = detail::AsTask(std::invoke(selectValue, item));
      auto value = co_await pendingValue;
      map.Add(std::move(key), std::move(value));
    }
    co_return map;
  }(std::move(sources), std::move(selectKey), std::move(selectValue));
}

// The groupings come by value, so their task lives in this coroutine's frame while it is awaited.
template <class K, class V>
engine::Task<SerializedMap<K, V>> ToSerializedMapAsync(
    engine::Task<std::vector<Grouping<K, V>>> groupings) {
  const auto items = co_await groupings;
  co_return ToSerializedMap(items);
}

}  // namespace foundation
