// A growable list that is a small value: copies share the elements, each has its own length. What
// was taken from it (a copy, an iterator) keeps the elements of that moment when it grows.
#pragma once

#include <cmath>
#include <iterator>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

#include "foundation/array_ref.h"

namespace foundation {

// The next capacity of an array that is to hold `required` elements: grows by half as often as
// needed, and always once when there is no spare element.
constexpr int GrownCapacity(int capacity, int required) {
  if (capacity > required) return capacity;
  do {
    const int next = static_cast<int>(static_cast<float>(capacity) * 1.5f);
    capacity = next == capacity && capacity < required ? capacity + 1 : next;
  } while (capacity < required);
  return capacity;
}

template <class T>
void CheckAndResize(std::vector<T>& array, int requiredLength) {
  array.resize(static_cast<size_t>(GrownCapacity(static_cast<int>(array.size()), requiredLength)));
}

template <class T>
class KList {
 public:
  class Iterator {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    using pointer = T*;
    using reference = T&;

    Iterator() = default;
    Iterator(ArrayRef<T> array, int index) : _array(std::move(array)), _index(index) {}
    T& operator*() const { return _array[static_cast<size_t>(_index)]; }
    T* operator->() const { return &**this; }
    Iterator& operator++() { return ++_index, *this; }
    Iterator operator++(int) { return {_array, _index++}; }
    bool operator==(const Iterator& other) const { return _index == other._index; }

   private:
    ArrayRef<T> _array;
    int _index = 0;
  };
  using value_type = T;
  using iterator = Iterator;
  using const_iterator = Iterator;

  // Without elements to share; a list must be given a capacity before it is filled.
  KList() = default;
  explicit KList(int capacity) : _array(Storage(capacity)) {}

  int Length() const { return _length; }
  // Elements beyond a shorter length become default values, so lengthening shows default values.
  void Length(int length) {
    std::vector<T>& elements = _array.Vector();
    if (length < 0) throw std::invalid_argument("A list can't have a negative length");
    const int before = std::exchange(_length, length);
    if (length > Capacity()) return Grow(length);
    for (int i = length; i < before; ++i) elements[static_cast<size_t>(i)] = T{};
  }
  int Capacity() const { return _array.Length(); }

  // Any element up to the capacity; those beyond the length hold default values.
  T& Get(int index) const { return _array[static_cast<size_t>(index)]; }
  T& operator[](int index) const { return Get(index); }

  void Add(T item) {
    _array.Vector();
    if (Capacity() <= _length + 1) Grow(_length + 1);
    Get(_length++) = std::move(item);
  }

  void RemoveAt(int index) {
    std::vector<T>& elements = _array.Vector();
    if (index < 0 || index >= _length) throw std::out_of_range("No such list element");
    std::move(elements.begin() + index + 1, elements.begin() + _length, elements.begin() + index);
    Get(--_length) = T{};
  }

  void Clear() { Length(0); }
  std::vector<T> ToArray() const {
    _array.Vector();
    return std::vector<T>(AsSpan().begin(), AsSpan().end());
  }

  // For use at once: it ends with the list's next growth.
  std::span<T> AsSpan() const { return {_array.begin(), static_cast<size_t>(_length)}; }
  operator std::span<T>() const { return AsSpan(); }
  operator std::span<const T>() const { return AsSpan(); }

  Iterator begin() const { return {_array, 0}; }
  Iterator end() const { return {{}, _length}; }

 private:
  static std::vector<T> Storage(int capacity) {
    if (capacity < 0) throw std::invalid_argument("A list can't have a negative capacity");
    return std::vector<T>(static_cast<size_t>(capacity));
  }

  void Grow(int required) {
    const int capacity = GrownCapacity(Capacity(), required);
    if (capacity == Capacity()) return;
    std::vector<T> grown(static_cast<size_t>(capacity));
    std::copy(_array.begin(), _array.end(), grown.begin());
    _array = std::move(grown);
  }

  ArrayRef<T> _array;
  int _length = 0;
};

template <class T>
T RemoveAtLast(KList<T>& list) {
  if (list.Length() == 0) throw std::out_of_range("The list is empty");
  T last = std::move(list.Get(list.Length() - 1));
  list.RemoveAt(list.Length() - 1);
  return last;
}

}  // namespace foundation
