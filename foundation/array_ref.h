// A shared array that may be absent. Copies are cheap and see the same elements; Clone() makes an
// array of its own.
#pragma once

#include <concepts>
#include <initializer_list>
#include <memory>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {
class Json;
template <class T>
void ReadValue(const Json& json, T& value);
template <class T>
Json WriteValue(const T& value);
}  // namespace engine

namespace foundation {

template <class T>
class ArrayRef {
 public:
  using value_type = T;

  ArrayRef() = default;
  ArrayRef(std::nullptr_t) {}
  ArrayRef(std::vector<T> elements)
      : _elements(std::make_shared<std::vector<T>>(std::move(elements))) {}
  ArrayRef(std::initializer_list<T> elements) : ArrayRef(std::vector<T>(elements)) {}

  explicit operator bool() const { return _elements != nullptr; }
  // Same array, not same elements.
  friend bool operator==(const ArrayRef&, const ArrayRef&) = default;

  // An absent array has no elements.
  int Length() const { return _elements ? static_cast<int>(_elements->size()) : 0; }
  size_t size() const { return _elements ? _elements->size() : 0; }
  bool empty() const { return size() == 0; }
  T* begin() const { return _elements ? _elements->data() : nullptr; }
  T* end() const { return begin() + size(); }
  T& operator[](size_t index) const {
    if (index >= size()) throw std::out_of_range("No such array element");
    return (*_elements)[index];
  }

  // Throws when absent.
  std::vector<T>& Vector() const {
    if (!_elements) throw std::logic_error("The array is absent");
    return *_elements;
  }
  ArrayRef Clone() const { return _elements ? ArrayRef(*_elements) : ArrayRef(); }

  operator std::span<T>() const { return {begin(), size()}; }
  operator std::span<const T>() const { return {begin(), size()}; }

 private:
  std::shared_ptr<std::vector<T>> _elements;
};

// An absent array is null. The type parameter spares components the JSON header.
template <class T, std::same_as<engine::Json> Json>
void ReadJson(const Json& json, ArrayRef<T>& array) {
  std::vector<T> elements;
  engine::ReadValue(json, elements);
  array = std::move(elements);
}
template <class T, std::same_as<engine::Json> Json = engine::Json>
Json WriteJson(const ArrayRef<T>& array) {
  return array ? engine::WriteValue(array.Vector()) : Json();
}

}  // namespace foundation
