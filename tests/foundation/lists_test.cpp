/*
 * Checks the growable list, the helpers that edit spans and vectors in place, and the dictionary
 * that can also be addressed by position. The list keeps a capacity apart from its length, and
 * slots between the two stay readable and hold defaults. The swap helpers give up order to avoid
 * shifting items, whereas KList and the dictionary close gaps and keep order.
 */
#include <gmock/gmock.h>

#include "foundation/klist.h"
#include "foundation/list_edit.h"
#include "foundation/ordered_dictionary.h"

namespace foundation {
namespace {

using testing::ElementsAre;

KList<int> ListOf(std::initializer_list<int> items) {
  // One slot more than the items need, so that tests can read just past the length without leaving
  // the capacity.
  KList<int> list(static_cast<int>(items.size()) + 1);
  for (const int item : items) list.Add(item);
  return list;
}

TEST(KList, GrowsByHalf) {
  KList<int> list(0);
  std::vector<int> capacities;
  for (int i = 0; i < 15; ++i) {
    list.Add(i);
    if (capacities.empty() || capacities.back() != list.Capacity()) {
      capacities.push_back(list.Capacity());
    }
  }
  // Half is rounded down, with a step of at least one: 1 + 0 would not grow, so 2 follows, and
  // later 9 + 4 = 13 and 13 + 6 = 19.
  EXPECT_THAT(capacities, ElementsAre(1, 2, 3, 4, 6, 9, 13, 19));

  struct Case {
    int capacity, required, grown;
  };
  // A requirement equal to the capacity already grows the array, except at 1, where half is
  // nothing. For 4 and 7 one step gives 6, which is too small, and the next gives 9.
  for (const auto [capacity, required, grown] : {Case{4, 3, 4}, Case{4, 4, 6}, Case{4, 7, 9},
                                                 Case{8, 8, 12}, Case{1, 1, 1}, Case{1, 2, 2}}) {
    std::vector<int> array(static_cast<size_t>(capacity), 7);
    CheckAndResize(array, required);
    EXPECT_EQ(static_cast<int>(array.size()), grown) << capacity << " for " << required;
  }
}

TEST(KList, HoldsDefaultsBeyondItsLength) {
  KList<int> list = ListOf({1, 2, 3, 4, 5});
  // Shrinking has to wipe the dropped items, or 3, 4 and 5 would come back when the length is
  // raised again.
  list.Length(2);
  list.Length(5);
  EXPECT_THAT(list, ElementsAre(1, 2, 0, 0, 0));
  const int capacity = list.Capacity();
  list.Length(capacity);
  EXPECT_EQ(list.Capacity(), capacity);
  list.Length(capacity + 1);
  EXPECT_GT(list.Capacity(), capacity);
  EXPECT_THROW(list.Length(-1), std::invalid_argument);
  // Get is bounded by the capacity and not by the length.
  EXPECT_THROW(list.Get(list.Capacity()), std::out_of_range);
  EXPECT_THROW(list.Get(-1), std::out_of_range);
}

TEST(KList, RemovesItems) {
  KList<int> list = ListOf({1, 2, 3});
  list.RemoveAt(0);
  EXPECT_THAT(list, ElementsAre(2, 3));
  EXPECT_EQ(list.Get(2), 0);
  EXPECT_EQ(RemoveAtLast(list), 3);
  // One item is left, so index 1 is refused although the slot exists: RemoveAt is bounded by the
  // length.
  EXPECT_THROW(list.RemoveAt(1), std::out_of_range);
  list.Clear();
  EXPECT_THROW(RemoveAtLast(list), std::out_of_range);
}

TEST(KList, EnumeratesWhatItHeldAtTheStart) {
  KList<int> list = ListOf({1, 2, 3});
  std::vector<int> seen;
  for (const int item : list) {
    seen.push_back(item);
    // Thirty additions outgrow the array during the loop, so the enumeration must survive its
    // replacement and stick to the starting length.
    for (int i = 0; i < 10; ++i) list.Add(item);
  }
  EXPECT_THAT(seen, ElementsAre(1, 2, 3));
}

TEST(KList, NeedsACapacityToBeFilled) {
  // A default list differs from one of capacity 0, which GrowsByHalf fills without trouble: it
  // reads as empty, but Add and Clear throw.
  KList<int> list;
  EXPECT_EQ(list.Length(), 0);
  EXPECT_TRUE(list.AsSpan().empty());
  for (const int item : list) ADD_FAILURE() << item;
  EXPECT_THROW(list.Add(1), std::logic_error);
  EXPECT_THROW(list.Clear(), std::logic_error);
}

TEST(ListEdit, FillsHolesWithTheLastItem) {
  std::vector<char> letters{'a', 'b', 'c', 'd'};
  std::span span(letters);
  EXPECT_EQ(RemoveWithSwapAtIndex(span, 0), 'a');
  EXPECT_THAT(span, ElementsAre('d', 'b', 'c'));
  EXPECT_THROW(RemoveWithSwapAtIndex(span, 3), std::out_of_range);

  const auto even = [](int number) { return number % 2 == 0; };
  std::vector<int> numbers{2, 4, 1, 6, 3};
  std::span removed(numbers);
  // An item swapped into a hole must be tested too: 3 replaces 2, then 6 replaces 4 and is itself
  // replaced by 1, leaving 3, 1.
  EXPECT_EQ(RemoveAllWithSwap(removed, even), 3);
  EXPECT_THAT(removed, ElementsAre(3, 1));
  numbers = {1, 2, 3, 4};
  std::span taken(numbers);
  // The opposite choice: items that match stay. 4 replaces 1, and then 3 is dropped from the end.
  EXPECT_EQ(TakeAllWithSwap(taken, even), 2);
  EXPECT_THAT(taken, ElementsAre(4, 2));

  std::vector<int> list{1, 2, 3};
  EXPECT_EQ(RemoveWithSwapAtIndex(list, 0), 1);
  EXPECT_EQ(RemoveWithSwapAtIndex(list, 1), 2);
  EXPECT_THAT(list, ElementsAre(3));
  EXPECT_THROW(RemoveWithSwapAtIndex(list, 1), std::out_of_range);
  EXPECT_EQ(IndexOf(std::span(list), 3), 0);
  EXPECT_EQ(IndexOf(std::span(list), 4), -1);
}

TEST(OrderedDictionary, HasPositionsWithoutGaps) {
  OrderedDictionary<std::string, int> map;
  map.Add("a", 1);
  map.Add("b", 2);
  map.Add("c", 3);
  EXPECT_TRUE(map.Remove("b"));
  EXPECT_FALSE(map.Remove("b"));
  EXPECT_EQ(map.At(1), 3);
  map.Set("a", 7);
  map.Set("d", 4);
  map.SetAt(1, 8);
  EXPECT_THAT(map, ElementsAre(7, 8, 4));
  EXPECT_THAT(map.Keys(), ElementsAre("a", "c", "d"));
  EXPECT_EQ(map.Get("c"), 8);
  EXPECT_THROW(map.At(3), std::out_of_range);

  map.Set("a", 4);
  // Both a and d hold 4 now, and one call removes them both, so the second finds nothing.
  EXPECT_TRUE(map.RemoveValue(4));
  EXPECT_FALSE(map.RemoveValue(4));
  EXPECT_THAT(map.Values(), ElementsAre(8));
}

}  // namespace
}  // namespace foundation
