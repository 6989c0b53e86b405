/*
 * Draws many times from weighted lists and compares the counts with each entry's share, then
 * checks what comes back when nothing has a weight. The seed is fixed, so a run can be repeated.
 */
#include "foundation/weighted_choice.h"

#include <gtest/gtest.h>
#include <vector>

namespace foundation {
namespace {

struct Attack {
  int32_t weight = 0;
  int32_t Weight() const { return weight; }
};

TEST(WeightedChoice, PicksEachEntryByItsWeight) {
  engine::Random::Seed(17);
  for (const std::vector<int>& weights :
       {std::vector{1, 1}, {1, 1, 1}, {3, 0, 2}, {0, 5}, {5, 1, 10, 4}}) {
    const int draws = 20000;
    std::vector<int> picked(weights.size());
    for (int i = 0; i < draws; ++i) {
      ++picked[GetRandomIndexByWeight(weights, std::identity())];
    }
    double total = 0;
    for (const int weight : weights) total += weight;
    for (size_t i = 0; i < weights.size(); ++i) {
      // For {3, 0, 2} the first share is 0.6: 12000 expected picks, give or take 346. A weight of
      // 0 leaves no tolerance, so that entry must never be picked.
      const double share = weights[i] / total;
      // Five standard deviations.
      EXPECT_NEAR(picked[i], draws * share, 5 * std::sqrt(draws * share * (1 - share)))
          << "entry " << i << " of " << weights.size();
    }
  }
}

TEST(WeightedChoice, FallsBackWithoutWeights) {
  EXPECT_EQ(GetRandomIndexByWeight(std::vector<Attack>{}), 0);
  EXPECT_EQ(GetRandomIndexByWeight(std::vector<Attack>{{0}, {0}}), 0);
  // Neither 7 nor 8 comes back, but a plain zero.
  EXPECT_EQ(GetRandomByWeight(std::vector<int>{7, 8}, [](int) { return 0; }), 0);
  EXPECT_EQ(GetRandomByWeight(std::vector<Attack>{{0}, {3}}).weight, 3);
}

}  // namespace
}  // namespace foundation
