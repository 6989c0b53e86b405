/*
 * Checks the arithmetic of an amount bound to a currency, what counts as empty, and its text and
 * JSON forms. Amounts of one currency combine by value, an empty side gives way to the other, and
 * two different currencies throw.
 */
#include "config/currency_amount.h"

#include <gmock/gmock.h>

#include "engine/json.h"

namespace {

using config::CurrencyAmount;

constexpr CurrencyAmount Gold(int64_t value) {
  return {5, value};
}

TEST(CurrencyAmount, EmptySidesGiveTheOtherSide) {
  // Id 0 means no currency, so the 7 does not count.
  const CurrencyAmount noCurrency{0, 7};
  EXPECT_EQ(Gold(0) + Gold(5), Gold(5));
  EXPECT_EQ(noCurrency + Gold(5), Gold(5));
  EXPECT_EQ(Gold(3) + noCurrency, Gold(3));
  // The other side comes back as it is, not negated, even for a subtraction.
  EXPECT_EQ(Gold(0) - Gold(5), Gold(5));
  EXPECT_EQ(Gold(3) * noCurrency, Gold(3));
}

TEST(CurrencyAmount, Arithmetic) {
  EXPECT_EQ(Gold(8) - Gold(5), Gold(3));
  EXPECT_EQ(Gold(2) - Gold(5), Gold(-3));
  EXPECT_EQ(Gold(3) * Gold(4), Gold(12));
  // Fractions are cut towards zero: 2.5 gives 2 and -2.5 gives -2.
  EXPECT_EQ(Gold(10) * 0.25f, Gold(2));
  EXPECT_EQ(Gold(10) * -0.25f, Gold(-2));
  EXPECT_EQ(2 * Gold(10) * int64_t{3}, Gold(60));
  const CurrencyAmount wood{6, 4};
  try {
    (void)(Gold(3) - wood);
    FAIL();
  } catch (const std::invalid_argument& exception) {
    EXPECT_STREQ(exception.what(),
                 "[CurrencyAmount] Cannot addition different currencies '5' with '6'");
  }
}

TEST(CurrencyAmount, Lists) {
  EXPECT_TRUE(config::IsEmptyCurrencies({}));
  EXPECT_TRUE(config::IsEmptyCurrencies(std::vector{Gold(0), CurrencyAmount{0, 4}}));
  EXPECT_FALSE(config::IsEmptyCurrencies(std::vector{Gold(0), Gold(1)}));
  // Adds bare values across currencies: 2 + 4.
  EXPECT_EQ(config::Sum(std::vector{Gold(2), CurrencyAmount{6, 4}}), 6);
}

TEST(CurrencyAmount, Texts) {
  EXPECT_EQ(Gold(10).ToString(), "id: 5, value: 10");
  const std::string json = R"({"id":{"value":5},"value":10})";
  EXPECT_EQ(engine::ToJson(Gold(10)).Write(), json);
  EXPECT_EQ(engine::FromJson<CurrencyAmount>(json), Gold(10));
}

}  // namespace
