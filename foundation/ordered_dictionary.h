// A map whose entries also have positions without gaps, in the order of insertion. Enumerating it
// yields the values.
#pragma once

#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

#include "foundation/ordered_map.h"

namespace foundation {

// Inherits privately because the map's own removal can leave gaps in its places, while positions
// here index those places directly. Whatever removes entries must therefore call Compact before it
// returns.
template <class K, class V>
class OrderedDictionary : private OrderedMap<K, V> {
  using Map = OrderedMap<K, V>;
  using Lookup = detail::LookupKey<K>;

 public:
  // Moves and compares like the map's iterator; dereferencing gives the value without its key.
  class ValueIterator : public Map::const_iterator {
   public:
    using value_type = V;
    using reference = const V&;
    using pointer = const V*;

    ValueIterator(typename Map::const_iterator entry) : Map::const_iterator(entry) {}
    const V& operator*() const { return Map::const_iterator::operator*().value; }
    const V* operator->() const { return &**this; }
  };
  using value_type = V;
  using const_iterator = ValueIterator;

  using Map::Add;
  using Map::Clear;
  using Map::ContainsKey;
  using Map::Count;
  using Map::Set;
  using Map::TryGetValue;
  static constexpr bool IsReadOnly() { return false; }

  // The cast names the base, as a plain begin() would call this method again.
  ValueIterator begin() const { return std::as_const(static_cast<const Map&>(*this)).begin(); }
  ValueIterator end() const { return std::as_const(static_cast<const Map&>(*this)).end(); }

  // Throws when missing.
  const V& Get(Lookup key) const { return Map::At(key); }
  // By position.
  const V& At(int position) const { return EntryAt(position).value; }
  void SetAt(int position, V value) {
    // The entry is const only through EntryAt; this map is not, so its value may be replaced. The
    // key must stay, since lookups depend on it.
    const_cast<MapEntry<K, V>&>(EntryAt(position)).value = std::move(value);
  }

  std::vector<K> Keys() const {
    std::vector<K> keys;
    for (const auto& [key, value] : static_cast<const Map&>(*this)) keys.push_back(key);
    return keys;
  }
  std::vector<V> Values() const { return std::vector<V>(begin(), end()); }

  // The entries behind move one position forward.
  bool Remove(Lookup key) {
    if (!Map::Remove(key)) return false;
    // Without this the removed place would stay as a gap. Removing B from A, B, C brings C from
    // position 2 to 1.
    Map::Compact();
    return true;
  }

  bool ContainsValue(const V& item) const { return std::find(begin(), end(), item) != end(); }
  // Every entry with this value; true when there was one.
  bool RemoveValue(const V& item) {
    // Keys are copied first, since removing during the enumeration would change the map under the
    // loop. The item isn't read after that loop, so it may even be a reference to a value stored
    // here.
    std::vector<K> keys;
    for (const auto& [key, value] : static_cast<const Map&>(*this)) {
      if (value == item) keys.push_back(key);
    }
    for (const K& key : keys) Map::Remove(key);
    Map::Compact();
    return !keys.empty();
  }

  void CopyTo(std::span<V> array, int index) const {
    // Checked before copying, so a failure leaves the array untouched. Three values at index 2
    // need an array of at least 5.
    if (index < 0 || array.size() < static_cast<size_t>(index) + Map::size()) {
      throw std::out_of_range("The array has no room for all values");
    }
    std::copy(begin(), end(), array.begin() + index);
  }

 private:
  const MapEntry<K, V>& EntryAt(int position) const {
    // A negative position becomes a huge index, so at() throws for it just as for one past the
    // end.
    return Map::_places.at(static_cast<size_t>(position)).entry.value();
  }
};

}  // namespace foundation
