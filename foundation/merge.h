// Rebuilds a row of slots from a new set of objects.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/ref.h"

namespace foundation {

// Objects of `slots` that are also in `objects` keep their slot. The new ones take the slots that
// the others leave, the last left first, then those that were empty, and go behind when none is.
template <class T>
std::vector<engine::Ref<T>> Merge(const std::vector<engine::Ref<T>>& slots,
                                  const std::vector<engine::Ref<T>>& objects) {
  const auto contains = [](const auto& list, const engine::Ref<T>& object) {
    return std::find(list.begin(), list.end(), object) != list.end();
  };

  std::vector<engine::Ref<T>> merged;
  std::vector<size_t> free;
  for (size_t i = 0; i < slots.size(); ++i) {
    if (!slots[i]) free.push_back(i);
    // Of an object that stands in several slots only the first counts.
    if (std::find(slots.begin(), slots.begin() + static_cast<std::ptrdiff_t>(i), slots[i]) ==
        slots.begin() + static_cast<std::ptrdiff_t>(i)) {
      merged.resize(i);
      merged.push_back(slots[i]);
    }
  }
  for (size_t i = 0; i < merged.size(); ++i) {
    if (merged[i] && !contains(objects, merged[i])) {
      merged[i] = nullptr;
      free.push_back(i);
    }
  }
  for (const engine::Ref<T>& object : objects) {
    if (contains(merged, object)) continue;
    size_t slot = merged.size();
    if (!free.empty()) {
      slot = free.back();
      free.pop_back();
    }
    if (slot >= merged.size()) merged.resize(slot + 1);
    merged[slot] = object;
  }
  return merged;
}

}  // namespace foundation
