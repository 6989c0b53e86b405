// Quick removals that fill the hole with the last item instead of moving all others: the order is
// not kept. A span is shortened; what lies behind its new end is left over.
#pragma once

#include <functional>
#include <span>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

namespace foundation {

template <class T>
T RemoveWithSwapAtIndex(std::span<T>& items, int index) {
  if (index < 0 || static_cast<size_t>(index) >= items.size()) {
    throw std::out_of_range("No such item to remove");
  }
  T removed = items[static_cast<size_t>(index)];
  items[static_cast<size_t>(index)] = items.back();
  items = items.first(items.size() - 1);
  return removed;
}

// Gives the number kept.
template <class T, class Condition>
int TakeAllWithSwap(std::span<T>& items, Condition condition) {
  size_t end = items.size();
  for (size_t i = 0; i < end;) {
    if (std::invoke(condition, std::as_const(items[i]))) {
      ++i;
    } else {
      items[i] = items[--end];
    }
  }
  items = items.first(end);
  return static_cast<int>(end);
}

// Gives the number removed.
template <class T, class Condition>
int RemoveAllWithSwap(std::span<T>& items, Condition condition) {
  const int before = static_cast<int>(items.size());
  return before - TakeAllWithSwap(items, std::not_fn(std::ref(condition)));
}

template <class T>
T RemoveAtLast(std::vector<T>& list) {
  if (list.empty()) throw std::out_of_range("The list is empty");
  T last = std::move(list.back());
  list.pop_back();
  return last;
}

template <class T>
T RemoveWithSwapAtIndex(std::vector<T>& list, int index) {
  T& hole = list.at(static_cast<size_t>(index));
  std::swap(hole, list.back());
  return RemoveAtLast(list);
}

// The first index, or -1.
template <class T, class Equals = std::equal_to<>>
int IndexOf(std::span<T> items, const std::type_identity_t<T>& item, Equals equals = {}) {
  for (size_t i = 0; i < items.size(); ++i) {
    if (std::invoke(equals, items[i], item)) return static_cast<int>(i);
  }
  return -1;
}

}  // namespace foundation
