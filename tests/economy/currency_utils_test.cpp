/*
 * Checks the plain arithmetic on lists of currency amounts: paying a price over time, finding what
 * can be spent, splitting into parts, joining and subtracting. No service or context is involved.
 * Several functions work in place on a span passed by reference and shorten it to the result, so
 * afterwards the span counts and not the vector behind it.
 */
#include "economy/currency_utils.h"

#include <gmock/gmock.h>

#include "economy/currency_math.h"

namespace economy {
namespace {

using testing::ElementsAre;
using Amounts = std::vector<CurrencyAmount>;

constexpr CurrencyAmount A(int64_t value) {
  return {1, value};
}
constexpr CurrencyAmount B(int64_t value) {
  return {2, value};
}
constexpr CurrencyAmount C(int64_t value) {
  return {3, value};
}

struct Visit {
  float timeoutS, rateS;
  Amounts price, purse;
  // When something moved, and how much.
  std::map<float, Amounts> expected;
};

TEST(CurrencyUtils, PricesArePaidInInstalments) {
  const Visit visits[] = {
      {2, 0.5f, {A(10)}, {A(100)}, {{0.5f, {A(6)}}, {1, {A(2)}}, {1.5f, {A(2)}}}},
      {2, 0.5f, {A(10)}, {A(7)}, {{0.5f, {A(6)}}, {1, {A(1)}}}},
      // Instalments count across currencies.
      {2, 0.5f, {A(4), B(6)}, {A(9), B(9)}, {{0.5f, {A(4), B(2)}}, {1, {B(2)}}, {1.5f, {B(2)}}}},
      // One unit at a time when there are fewer units than instalments.
      {2, 0.5f, {A(3)}, {A(9)}, {{0.5f, {A(2)}}, {1, {A(1)}}}},
      // All at once without a time, or with one too short for an instalment.
      {0, 0.5f, {A(10), B(1)}, {A(9)}, {{0, {A(9)}}}},
      {0.2f, 0.5f, {A(10)}, {A(100)}, {{0, {A(10)}}}},
      // An interval of 0 waits for the end.
      {2, 0, {A(10)}, {A(100)}, {{2, {A(10)}}}},
      {2, 0.5f, {}, {A(100)}, {}},
  };
  // What was moved is fed back into paid and purse, or the same instalment would fall due again at
  // the next step. In the first row 6 of 10 are paid by 0.5, 8 by 1 and all by 1.5, one interval
  // before the timeout.
  for (const Visit& visit : visits) {
    Amounts paid = visit.price, purse = visit.purse;
    for (CurrencyAmount& amount : paid) amount.value = 0;
    std::map<float, Amounts> moved;
    // Steps of 0.125 are exact in binary, so the keys 0.5, 1 and 1.5 are met exactly.
    for (float elapsed = 0; elapsed < 3; elapsed += 0.125f) {
      Amounts due;
      CurrencyUtils::CalculateDropSize(visit.timeoutS, visit.rateS, elapsed, visit.price, paid,
                                       purse, due);
      for (const CurrencyAmount& amount : due) {
        std::ranges::find(paid, amount.id, &CurrencyAmount::id)->value += amount.value;
        std::ranges::find(purse, amount.id, &CurrencyAmount::id)->value -= amount.value;
      }
      if (!due.empty()) moved[elapsed] = due;
    }
    EXPECT_EQ(moved, visit.expected) << "visit " << &visit - visits;
  }
}

TEST(CurrencyUtils, SingleCurrencyInstalments) {
  // This form is not told what was paid and gives a single instalment: 10 over 2 / 0.5 = 4
  // intervals is 2.5, cut to 2. From the timeout on, the whole 10 is due, up to what is available.
  const auto due = [](float elapsed, int64_t required, int64_t available) {
    return CurrencyUtils::CalculateDropSize(2, 0.5f, elapsed, A(required), A(available));
  };
  EXPECT_EQ(due(0.4f, 10, 100), 0);
  EXPECT_EQ(due(0.5f, 10, 100), 2);
  EXPECT_EQ(due(0.5f, 10, 1), 1);
  EXPECT_EQ(due(0.5f, 3, 0), 1);
  EXPECT_EQ(due(2, 10, 100), 10);
  EXPECT_EQ(due(2.1f, 10, 7), 7);
}

TEST(CurrencyUtils, SpendsWhatIsMissingAndHeld) {
  const Amounts required{A(5), B(5), C(5)}, handedOver{B(5)}, available{A(9), A(2), B(9)};
  Amounts buffer(3);
  std::span<CurrencyAmount> spend(buffer);
  CurrencyUtils::CalculateSpend(required, handedOver, available, spend);
  // B was handed over already and C is not held. A is held twice, and the later 2 sets the limit;
  // the 9 or the sum of 11 would give 5.
  EXPECT_THAT(spend, ElementsAre(A(2)));
}

TEST(CurrencyUtils, SplitsIntoNearEqualParts) {
  const auto split = [](int64_t value, size_t count) {
    std::vector<int64_t> buffer(count);
    std::span<int64_t> parts(buffer);
    CurrencyUtils::SplitToParts(value, parts);
    return std::vector<int64_t>(parts.begin(), parts.end());
  };
  // 10 = 4 * 2 + 2, so the first two parts get one more.
  EXPECT_THAT(split(10, 4), ElementsAre(3, 3, 2, 2));
  EXPECT_THAT(split(3, 10), ElementsAre(1, 1, 1));
  EXPECT_THAT(split(0, 3), ElementsAre());
  EXPECT_THAT(split(5, 0), ElementsAre());
}

TEST(CurrencyUtils, Lists) {
  Amounts list{A(1), B(0), C(2), B(3)};
  std::span<CurrencyAmount> rest(list);
  CurrencyUtils::RemoveZero(rest);
  // The last element fills the gap, so the order is not kept.
  EXPECT_THAT(rest, ElementsAre(A(1), B(3), C(2)));
  CurrencyMath::Subtract(rest, Amounts{A(4), C(1)});
  // A falls below zero and is dropped; C moves into its place and shrinks to 2 - 1.
  EXPECT_THAT(rest, ElementsAre(C(1), B(3)));

  // In double precision it would be 6.
  EXPECT_THAT(CurrencyUtils::GetPercents(Amounts{A(10), B(7)}, 0.7f), ElementsAre(A(7), B(4)));
  // B comes to 0 and is left out. So is C, which the second list does not name, whereas the
  // in-place form above kept such a B.
  EXPECT_THAT(CurrencyUtils::Subtract(Amounts{A(10), B(5), C(1)}, Amounts{A(4), B(5)}),
              ElementsAre(A(6)));
  auto both = CurrencyUtils::Union(Amounts{A(1), A(2)}, Amounts{A(5), B(1)});
  EXPECT_THAT(*both, ElementsAre(A(6), A(2), B(1)));
  EXPECT_TRUE(CurrencyUtils::IsEmpty(Amounts{A(0), B(-1)}));
  EXPECT_EQ(CurrencyMath::Sum(std::vector<int64_t>{1, 2, 3}, 2), 3);
}

}  // namespace
}  // namespace economy
