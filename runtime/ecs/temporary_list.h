#pragma once

#include <utility>
#include <vector>

namespace ecs {

// A list for the length of one scope. Its memory goes from one use to the next, so that a steady
// frame allocates nothing. Main thread only.
template <class T>
class TemporaryList {
 public:
  TemporaryList() {
    if (Spares().empty()) return;
    _items = std::move(Spares().back());
    Spares().pop_back();
  }
  ~TemporaryList() {
    if (_items.capacity() == 0) return;
    _items.clear();
    Spares().push_back(std::move(_items));
  }
  // So that questions with many answers can return them.
  TemporaryList(TemporaryList&&) noexcept = default;
  TemporaryList(const TemporaryList&) = delete;
  TemporaryList& operator=(const TemporaryList&) = delete;

  std::vector<T>* operator->() { return &_items; }
  // Not of a temporary: a loop would read freed memory. Loop over the list itself.
  std::vector<T>& operator*() & { return _items; }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

 private:
  static std::vector<std::vector<T>>& Spares() {
    // Never destroyed: the last user may be a static object.
    static auto& spares = *new std::vector<std::vector<T>>;
    return spares;
  }

  std::vector<T> _items;
};

}  // namespace ecs
