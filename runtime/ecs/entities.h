#pragma once

#include <cstddef>
#include <iterator>
#include <memory>
#include <utility>
#include <vector>

namespace ecs {

class Entity;

using EntityArray = std::shared_ptr<std::vector<Entity*>>;

// The array, emptied to be filled anew. Whoever still reads the old content keeps it.
inline std::vector<Entity*>& Renew(EntityArray& array) {
  if (array.use_count() != 1) array = std::make_shared<std::vector<Entity*>>();
  array->clear();
  return *array;
}

// The entities that a group, collector, index or context held when asked. What happens to them
// during a loop does not disturb the loop; it may meet entities destroyed by its own earlier steps.
template <class TEntity>
class Entities {
 public:
  class Iterator {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = TEntity;
    using difference_type = std::ptrdiff_t;
    using pointer = TEntity*;
    using reference = TEntity&;

    Iterator() = default;
    explicit Iterator(Entity* const* at) : _at(at) {}
    TEntity& operator*() const { return static_cast<TEntity&>(**_at); }
    TEntity* operator->() const { return &**this; }
    Iterator& operator++() { return ++_at, *this; }
    Iterator operator++(int) { return Iterator(_at++); }
    bool operator==(const Iterator&) const = default;

   private:
    Entity* const* _at = nullptr;
  };

  Entities() = default;
  explicit Entities(EntityArray array) : _array(std::move(array)) {}

  Iterator begin() const { return Iterator(_array ? _array->data() : nullptr); }
  Iterator end() const { return Iterator(_array ? _array->data() + _array->size() : nullptr); }
  size_t size() const { return _array ? _array->size() : 0; }
  bool empty() const { return size() == 0; }
  TEntity& operator[](size_t i) const { return static_cast<TEntity&>(*_array->at(i)); }

 private:
  EntityArray _array;
};

}  // namespace ecs
