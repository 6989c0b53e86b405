// Collecting, projecting and grouping with steps that take time. Everything runs strictly one item
// after another. Wherever a value is expected, also the sequence itself, a task of it will do.
#pragma once

#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/task.h"
#include "foundation/ordered_map.h"
#include "foundation/sequences.h"

namespace foundation {
namespace detail {

// Removes one layer of engine::Task: both int and Task<int> give int.
template <class T>
struct AwaitedType {
  using Type = T;
};
template <class T>
struct AwaitedType<engine::Task<T>> {
  using Type = T;
};

// Lets callers await a task and a plain value alike. A task matches both overloads, and this more
// specialised one is chosen, so it isn't wrapped a second time.
template <class T>
engine::Task<T> AsTask(engine::Task<T> task) {
  return task;
}
template <class T>
engine::Task<T> AsTask(T value) {
  co_return std::move(value);
}

}  // namespace detail

template <class T>
using Awaited = typename detail::AwaitedType<std::remove_cvref_t<T>>::Type;

// Coroutines keep what they are given, so sequences are passed by value.
template <class Sources, class Selector>
auto SelectAsync(Sources sources, Selector selector) -> engine::Task<std::vector<
    Awaited<std::invoke_result_t<Selector&, const typename Awaited<Sources>::value_type&>>>> {
  auto pendingSources = detail::AsTask(std::move(sources));
  // The whole sequence is awaited before the first selector call. It then stays in the coroutine's
  // frame, so references given to the selector remain valid while a step is suspended.
  const auto items = co_await pendingSources;
  std::vector<
      Awaited<std::invoke_result_t<Selector&, const typename Awaited<Sources>::value_type&>>>
      results;
  for (const auto& item : items) {
    auto pending = detail::AsTask(std::invoke(selector, item));
    results.push_back(co_await pending);
  }
  co_return results;
}

template <class T>
engine::Task<std::vector<T>> WhenAll(std::vector<engine::Task<T>> tasks) {
  // The identity hands over each task as its own item, so results come in the order of the tasks,
  // not of their completion. An empty vector gives an empty result.
  return SelectAsync(std::move(tasks), std::identity());
}

// Groups in the order in which their keys first appeared.
template <class Sources, class SelectKey, class SelectValue = std::identity>
auto GroupByAsync(Sources sources, SelectKey selectKey, SelectValue selectValue = {}) {
  using Source = typename Awaited<Sources>::value_type;
  using Key = Awaited<std::invoke_result_t<SelectKey&, const Source&>>;
  using Value = Awaited<std::invoke_result_t<SelectValue&, const Source&>>;
  // The lambda captures nothing, because captures would end with the temporary lambda while the
  // coroutine may still be suspended. Parameters live in the coroutine's frame instead.
  return [](Sources sources, SelectKey selectKey,
            SelectValue selectValue) -> engine::Task<std::vector<Grouping<Key, Value>>> {
    auto pendingSources = detail::AsTask(std::move(sources));
    const auto items = co_await pendingSources;
    OrderedMap<Key, std::vector<Value>> groups;
    for (const auto& item : items) {
      auto pendingKey = detail::AsTask(std::invoke(selectKey, item));
      const Key key = co_await pendingKey;
      auto pendingValue = detail::AsTask(std::invoke(selectValue, item));
      Value value = co_await pendingValue;
      // The first item of a key creates its empty group, later ones append to it: keys 2, 1, 2
      // give group 2 with two values, then group 1 with one.
      groups.GetOrAdd(key).push_back(std::move(value));
    }
    std::vector<Grouping<Key, Value>> groupings;
    // The values can be moved out since the map ends with this coroutine.
    for (auto& [key, values] : groups) groupings.push_back({key, std::move(values)});
    co_return groupings;
  }(std::move(sources), std::move(selectKey), std::move(selectValue));
}

template <class K, class V>
engine::Task<std::vector<Grouping<K, V>>> AssertGroupSingleValueAsync(
    engine::Task<std::vector<Grouping<K, V>>> groupings) {
  const auto items = co_await groupings;
  // The check returns a reference to the local items, so the task's result has to be a copy of
  // them.
  co_return AssertGroupSingleValue(items);
}

}  // namespace foundation
