/*
 * Checks a hash map and a set that enumerate by slot, and an array handle whose copies share
 * elements. A removed entry leaves a free slot that a later addition reuses, so the order is that
 * of insertion until something is removed. One long random run compares the map with std::map,
 * while the other tests pin down single rules.
 */
#include "foundation/ordered_map.h"

#include <gmock/gmock.h>
#include <map>
#include <memory>
#include <random>

#include "foundation/array_ref.h"
#include "foundation/global_id.h"

namespace foundation {
namespace {

using testing::ElementsAre;

std::vector<int> Keys(const OrderedMap<int, int>& map) {
  std::vector<int> keys;
  for (const auto& [key, value] : map) keys.push_back(key);
  return keys;
}

TEST(OrderedMap, KeepsOrderAndFillsThePlaceFreedLastFirst) {
  OrderedMap<int, int> map{{1, 10}, {2, 20}, {3, 30}, {4, 40}};
  EXPECT_TRUE(map.Remove(2));
  EXPECT_TRUE(map.Remove(4));
  EXPECT_FALSE(map.Remove(4));
  // Slots of 2 and 4 are free, and 4 was freed last, so 5 goes to the fourth place. 6 then takes
  // the second, and 7, with no slot left, is appended.
  map.Add(5, 50);
  EXPECT_THAT(Keys(map), ElementsAre(1, 3, 5));
  map.Add(6, 60);
  map.Add(7, 70);
  EXPECT_THAT(Keys(map), ElementsAre(1, 6, 3, 5, 7));
  map.Set(6, 61);
  EXPECT_THAT(Keys(map), ElementsAre(1, 6, 3, 5, 7));
  EXPECT_EQ(map.At(6), 61);
  // Clear must forget freed slots as well, so that 9 and 8 line up from the start.
  map.Clear();
  map.Add(9, 90);
  map.Add(8, 80);
  EXPECT_THAT(Keys(map), ElementsAre(9, 8));
}

TEST(OrderedMap, IsStrictAboutKeys) {
  OrderedMap<std::string, int> map;
  map.Add("a", 1);
  EXPECT_THROW(map.Add("a", 2), std::invalid_argument);
  EXPECT_EQ(map.At("a"), 1);
  EXPECT_THROW(map.At("A"), std::out_of_range);
  int value = 5;
  EXPECT_FALSE(map.TryGetValue("b", value));
  // A failed lookup resets the output to the default instead of leaving 5.
  EXPECT_EQ(value, 0);
  // GetOrAdd inserts a default 0 and returns a reference to it, so the increment lands in the map.
  ++map.GetOrAdd("b");
  EXPECT_EQ(*map.Find("b"), 1);
}

TEST(OrderedMap, CanBeMovedAndChangedWhileEnumerated) {
  OrderedMap<int, std::unique_ptr<int>> map;
  for (int i = 0; i < 100; ++i) map.Add(i, std::make_unique<int>(i));
  for (auto& [key, value] : map) {
    // The key is a reference into the entry, so it is copied before Remove destroys that entry.
    const int current = key;
    if (current % 2) map.Remove(current);
  }
  EXPECT_EQ(map.Count(), 50);
  const auto moved = std::move(map);
  EXPECT_EQ(**moved.Find(98), 98);
  // A map that was moved from is empty and must still accept new entries.
  EXPECT_EQ(map.Count(), 0);
  map.Add(1, nullptr);
  EXPECT_EQ(map.Count(), 1);
}

TEST(OrderedMap, AgreesWithAnotherMapOverALongHistory) {
  std::mt19937 random(7);
  std::map<int, int> expected;
  OrderedMap<int, int> map;
  for (int step = 0; step < 20000; ++step) {
    // Multiples of 1024 share their low ten bits, which makes them collide wherever buckets are
    // chosen by those bits. With 300 keys, additions and removals both hit often.
    const int key = static_cast<int>(random() % 300) * 1024;
    if (random() % 2) {
      // Like emplace, TryAdd must leave the existing value alone when the key is present.
      ASSERT_EQ(map.TryAdd(key, step), expected.emplace(key, step).second);
    } else {
      ASSERT_EQ(map.Remove(key), expected.erase(key) == 1);
    }
    ASSERT_EQ(map.Count(), static_cast<int>(expected.size()));
  }
  for (const auto& [key, value] : map) EXPECT_EQ(expected.at(key), value);
  // Enumeration has to skip the freed slots, or it would yield more entries than Count.
  EXPECT_EQ(std::distance(map.begin(), map.end()), map.Count());
}

TEST(OrderedSet, HoldsEachMemberOnce) {
  OrderedSet<GlobalId> set{3, 1, 3, 2};
  EXPECT_THAT(set, ElementsAre(3, 1, 2));
  EXPECT_FALSE(set.Add(1));
  EXPECT_TRUE(set.Remove(3));
  EXPECT_TRUE(set.Add(9));
  // 9 takes the place that 3 left at the front.
  EXPECT_THAT(set, ElementsAre(9, 1, 2));
}

TEST(ArrayRef, SharesItsElementsAndMayBeAbsent) {
  // An absent array reads as one of length 0, yet it converts to false.
  ArrayRef<int> absent;
  EXPECT_FALSE(absent);
  EXPECT_EQ(absent.Length(), 0);
  EXPECT_THROW(absent[0], std::out_of_range);
  for (int element : absent) ADD_FAILURE() << element;

  ArrayRef<int> array{1, 2};
  const ArrayRef<int> same = array;
  const ArrayRef<int> clone = array.Clone();
  array[0] = 5;
  EXPECT_THAT(same, ElementsAre(5, 2));
  EXPECT_THAT(clone, ElementsAre(1, 2));
  // Equality holds for handles to the same elements.
  EXPECT_TRUE(array == same);
  EXPECT_FALSE(array == clone);
}

}  // namespace
}  // namespace foundation
