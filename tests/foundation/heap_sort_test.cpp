/*
 * Checks both heap sorts, first for the exact order they leave among equal items and then for
 * plain ordering over several sizes. MinHeapSort puts the smallest first and MaxHeapSort the
 * largest.
 */
#include "foundation/heap_sort.h"

#include <gmock/gmock.h>
#include <random>

namespace foundation {
namespace {

using testing::ElementsAre;
using Item = std::pair<int, char>;

int ByNumber(const Item& x, const Item& y) {
  // The difference cannot overflow for the small numbers used here.
  return x.first - y.first;
}

TEST(HeapSort, OrdersEqualItemsByTheHeapsSteps) {
  std::vector<Item> items{{1, 'a'}, {2, 'b'}, {1, 'c'}, {1, 'd'}, {2, 'e'}};
  MaxHeapSort(std::span(items), ByNumber);
  EXPECT_THAT(items,
              ElementsAre(Item(2, 'e'), Item(2, 'b'), Item(1, 'c'), Item(1, 'd'), Item(1, 'a')));
  // With equal keys no sift moves anything: swapping the ends gives c, b, a, and swapping the
  // first two gives b, c, a.
  std::vector<Item> three{{1, 'a'}, {1, 'b'}, {1, 'c'}};
  MinHeapSort(three, ByNumber);
  EXPECT_THAT(three, ElementsAre(Item(1, 'b'), Item(1, 'c'), Item(1, 'a')));
}

TEST(HeapSort, SortsBothWays) {
  std::mt19937 random(3);
  const auto compare = [](int x, int y) { return x < y ? -1 : x > y; };
  // Covers the empty and single-item cases; 101 items drawn from 50 values must contain repeats.
  for (size_t count : {0, 1, 2, 3, 10, 101}) {
    std::vector<int> items(count);
    for (int& item : items) item = static_cast<int>(random() % 50);
    MinHeapSort(items, compare);
    EXPECT_TRUE(std::is_sorted(items.begin(), items.end()));
    MaxHeapSort(items, compare);
    EXPECT_TRUE(std::is_sorted(items.rbegin(), items.rend()));
  }
}

}  // namespace
}  // namespace foundation
