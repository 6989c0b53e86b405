// The map and the set of the game. Both are enumerated in the order of insertion; a removed entry
// leaves a free place, and the place freed last is filled first. The same history gives the same
// order on every machine, which saved files and gameplay rely on.
//
// References to values end with the next insertion. Entries may be added and removed while
// enumerating.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/text.h"

namespace foundation {
namespace detail {

// Texts are looked up without making a std::string.
template <class K>
using LookupKey = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;

template <class K>
std::string DescribeKey(const K& key) {
  if constexpr (requires { engine::ToText(key); }) {
    return engine::ToText(key);
  } else {
    return engine::TypeName<K>();
  }
}

[[noreturn]] void ThrowDuplicateKey(const std::string& key);
[[noreturn]] void ThrowMissingKey(const std::string& key);

// What map and set share: the entries in their places and the hash index over them.
template <class K, class Entry>
class OrderedTable {
 public:
  template <class Owner, class Value>
  class Iterator {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;
    using pointer = Value*;
    using reference = Value&;

    Iterator() = default;
    Iterator(Owner* owner, size_t place) : _owner(owner), _place(place) { SkipFree(); }
    template <class OtherOwner, class OtherValue>
    requires std::is_convertible_v<OtherValue*, Value*> Iterator(
        const Iterator<OtherOwner, OtherValue>& other)
        : _owner(other._owner), _place(other._place) {}

    Value& operator*() const { return _owner->_places.at(_place).entry.value(); }
    Value* operator->() const { return &**this; }
    Iterator& operator++() { return ++_place, SkipFree(), *this; }
    Iterator operator++(int) {
      const Iterator before = *this;
      ++*this;
      return before;
    }
    bool operator==(const Iterator& other) const { return _place == other._place; }

   private:
    template <class, class>
    friend class Iterator;

    void SkipFree() {
      const auto& places = _owner->_places;
      while (_place < places.size() && !places[_place].entry) ++_place;
      if (_place >= places.size()) _place = None;
    }

    Owner* _owner = nullptr;
    size_t _place = None;
  };
  using const_iterator = Iterator<const OrderedTable, const Entry>;

  OrderedTable() = default;
  OrderedTable(const OrderedTable&) = default;
  OrderedTable(OrderedTable&& other) noexcept { Swap(other); }
  OrderedTable& operator=(OrderedTable other) noexcept { return Swap(other), *this; }

  const_iterator begin() const { return {this, 0}; }
  const_iterator end() const { return {this, None}; }
  int Count() const { return static_cast<int>(_count); }
  size_t size() const { return _count; }
  bool empty() const { return _count == 0; }

  bool Contains(LookupKey<K> key) const { return FindPlace(key) != None; }

  bool Remove(LookupKey<K> key) {
    uint32_t* link = FindLink(key, HashOf(key));
    if (!link || *link == None) return false;
    const uint32_t place = *link;
    // The entry dies last: what its destructor runs may use this table.
    [[maybe_unused]] const Entry removed = std::move(*_places[place].entry);
    _places[place].entry.reset();
    *link = _places[place].next;
    _places[place].next = _firstFree;
    _firstFree = place;
    --_count;
    return true;
  }

  // Keeps its memory for the next entries.
  void Clear() {
    std::vector<Place> removed = std::exchange(_places, {});
    std::fill(_buckets.begin(), _buckets.end(), None);
    _firstFree = None;
    _count = 0;
    // What the destructors run may use this table.
    removed.clear();
    if (_places.empty()) _places = std::move(removed);
  }

  void Reserve(size_t count) {
    _places.reserve(count);
    if (count > _buckets.size()) Rehash(count);
  }

 protected:
  static constexpr uint32_t None = UINT32_MAX;

  struct Place {
    std::optional<Entry> entry;
    uint32_t hash = 0;
    uint32_t next = None;  // in the bucket, or the next free place
  };

  static const K& KeyOf(const Entry& entry) {
    if constexpr (std::is_same_v<K, Entry>) {
      return entry;
    } else {
      return entry.key;
    }
  }

  static uint32_t HashOf(LookupKey<K> key) {
    const uint64_t hash = std::hash<std::remove_cvref_t<LookupKey<K>>>{}(key);
    return static_cast<uint32_t>(hash * 0x9e3779b97f4a7c15u >> 32);
  }

  uint32_t FindPlace(LookupKey<K> key) const {
    if (_count == 0) return None;
    const uint32_t hash = HashOf(key);
    uint32_t place = _buckets[hash & (_buckets.size() - 1)];
    while (place != None && !(_places[place].hash == hash && KeyOf(*_places[place].entry) == key)) {
      place = _places[place].next;
    }
    return place;
  }

  // The key must not be present.
  Entry& Insert(Entry entry) {
    const uint32_t hash = HashOf(KeyOf(entry));
    if (_count >= _buckets.size()) Rehash(_count + 1);
    uint32_t place = _firstFree;
    if (place != None) {
      _places[place].entry.emplace(std::move(entry));
      _firstFree = _places[place].next;
    } else {
      place = static_cast<uint32_t>(_places.size());
      _places.push_back({std::move(entry)});
    }
    uint32_t& bucket = _buckets[hash & (_buckets.size() - 1)];
    _places[place].hash = hash;
    _places[place].next = std::exchange(bucket, place);
    ++_count;
    return *_places[place].entry;
  }

  // Closes the gaps that removals left.
  void Compact() {
    std::erase_if(_places, [](const Place& place) { return !place.entry; });
    _firstFree = None;
    Rehash(_count);
  }

  std::vector<Place> _places;

 private:
  void Swap(OrderedTable& other) noexcept {
    _places.swap(other._places);
    _buckets.swap(other._buckets);
    std::swap(_firstFree, other._firstFree);
    std::swap(_count, other._count);
  }

  uint32_t* FindLink(LookupKey<K> key, uint32_t hash) {
    if (_count == 0) return nullptr;
    uint32_t* link = &_buckets[hash & (_buckets.size() - 1)];
    while (*link != None && !(_places[*link].hash == hash && KeyOf(*_places[*link].entry) == key)) {
      link = &_places[*link].next;
    }
    return link;
  }

  void Rehash(size_t count) {
    size_t buckets = 4;
    while (buckets < count) buckets *= 2;
    _buckets.assign(buckets, None);
    for (uint32_t place = 0; place < _places.size(); ++place) {
      if (!_places[place].entry) continue;
      _places[place].next = std::exchange(_buckets[_places[place].hash & (buckets - 1)], place);
    }
  }

  std::vector<uint32_t> _buckets;
  uint32_t _firstFree = None;
  size_t _count = 0;
};

}  // namespace detail

// Only the value of an entry may be written.
template <class K, class V>
struct MapEntry {
  K key;
  V value;

  friend bool operator==(const MapEntry&, const MapEntry&) = default;
};

template <class K, class V>
class OrderedMap : public detail::OrderedTable<K, MapEntry<K, V>> {
  using Table = detail::OrderedTable<K, MapEntry<K, V>>;
  using Lookup = detail::LookupKey<K>;

 public:
  using key_type = K;
  using mapped_type = V;
  using value_type = MapEntry<K, V>;
  using iterator = typename Table::template Iterator<Table, value_type>;
  using const_iterator = typename Table::const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) {
    for (const value_type& entry : entries) Add(entry.key, entry.value);
  }

  using Table::begin;
  using Table::end;
  iterator begin() { return {this, 0}; }
  iterator end() { return {this, Table::None}; }

  bool ContainsKey(Lookup key) const { return Table::Contains(key); }

  // Throws std::invalid_argument for a key that is present.
  V& Add(K key, V value) {
    if (Table::Contains(key)) detail::ThrowDuplicateKey(detail::DescribeKey(key));
    return Table::Insert({std::move(key), std::move(value)}).value;
  }

  bool TryAdd(K key, V value) {
    if (Table::Contains(key)) return false;
    Table::Insert({std::move(key), std::move(value)});
    return true;
  }

  // Adds the entry or replaces its value in place.
  V& Set(K key, V value) {
    if (V* present = Find(key)) return *present = std::move(value);
    return Table::Insert({std::move(key), std::move(value)}).value;
  }

  // A missing entry is added with a default value.
  V& GetOrAdd(K key) {
    if (V* present = Find(key)) return *present;
    return Table::Insert({std::move(key), V{}}).value;
  }

  // Null when missing.
  V* Find(Lookup key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
  const V* Find(Lookup key) const {
    const uint32_t place = Table::FindPlace(key);
    return place == Table::None ? nullptr : &Table::_places[place].entry->value;
  }

  // Throws std::out_of_range when missing.
  V& At(Lookup key) { return const_cast<V&>(std::as_const(*this).At(key)); }
  const V& At(Lookup key) const {
    if (const V* value = Find(key)) return *value;
    detail::ThrowMissingKey(detail::DescribeKey(key));
  }

  // A missing key gives a default value.
  bool TryGetValue(Lookup key, V& value) const {
    const V* present = Find(key);
    value = present ? *present : V{};
    return present != nullptr;
  }
};

template <class T>
class OrderedSet : public detail::OrderedTable<T, T> {
  using Table = detail::OrderedTable<T, T>;

 public:
  using key_type = T;
  using value_type = T;
  using iterator = typename Table::const_iterator;
  using const_iterator = typename Table::const_iterator;

  OrderedSet() = default;
  OrderedSet(std::initializer_list<T> members) {
    for (const T& member : members) Add(member);
  }

  // False for a member that is present.
  bool Add(T member) {
    if (Table::Contains(member)) return false;
    Table::Insert(std::move(member));
    return true;
  }
};

}  // namespace foundation
