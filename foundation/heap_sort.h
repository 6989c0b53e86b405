// Sorts in place whose order of equal items is part of the game's results: don't replace them by
// std::sort. Compare(x, y) gives a negative number, zero or a positive one.
#pragma once

#include <functional>
#include <span>
#include <type_traits>
#include <utility>

namespace foundation {
namespace detail {

// Sinks item i below the children that `rises` puts above it.
template <class Items, class Rises>
void SiftDown(Items& items, int n, int i, Rises rises) {
  for (;;) {
    int best = i;
    const int left = 2 * i + 1, right = 2 * i + 2;
    if (left < n && rises(items[left], items[i])) best = left;
    if (right < n && rises(items[right], items[best])) best = right;
    if (best == i) return;
    std::swap(items[i], items[best]);
    i = best;
  }
}

template <class Items, class Rises>
void HeapSort(Items& items, Rises rises) {
  const int count = static_cast<int>(std::size(items));
  for (int i = count / 2 - 1; i >= 0; --i) SiftDown(items, count, i, rises);
  for (int last = count - 1; last > 0; --last) {
    std::swap(items[0], items[last]);
    SiftDown(items, last, 0, rises);
  }
}

template <class Compare>
auto Less(Compare& compare) {
  return [&compare](const auto& x, const auto& y) { return std::invoke(compare, x, y) < 0; };
}

template <class Compare>
auto Greater(Compare& compare) {
  return [&compare](const auto& x, const auto& y) { return std::invoke(compare, x, y) > 0; };
}

}  // namespace detail

// Items: a span, a vector or another indexable list.

// Largest first.
template <class Items, class Compare>
void MaxHeapSort(Items&& items, Compare compare) {
  detail::HeapSort(items, detail::Less(compare));
}

// Smallest first.
template <class Items, class Compare>
void MinHeapSort(Items&& items, Compare compare) {
  detail::HeapSort(items, detail::Greater(compare));
}

// One step of the sorts: sinks item i within the first n.
template <class Items, class Compare>
void MaxHeapify(Items&& items, int n, int i, Compare compare) {
  detail::SiftDown(items, n, i, detail::Less(compare));
}

template <class Items, class Compare>
void MinHeapify(Items&& items, int n, int i, Compare compare) {
  detail::SiftDown(items, n, i, detail::Greater(compare));
}

}  // namespace foundation
