/*
 * Works out how a price is paid, in whole units of each currency. In the list form of
 * CalculateDropSize, CalculateSpend finds what the payer can still give, CountOfParts and
 * PartDueAt turn time into parts, and what falls due is spread over the currencies in turn. The
 * other functions split, scale and combine amounts. Nothing is kept between calls, so what was
 * already paid has to come in as an argument.
 */
#include "economy/currency_utils.h"

#include <cmath>

#include "engine/math.h"
#include "foundation/list_edit.h"

namespace economy {
namespace {

// First match, or null. The pointer leads into the caller's list and is good only while that list
// lives.
const CurrencyAmount* Find(CurrencyUtils::Amounts amounts, foundation::GlobalId id) {
  const auto found = std::ranges::find(amounts, id, &CurrencyAmount::id);
  return found == amounts.end() ? nullptr : &*found;
}

// How many parts the time allows; none when all is to be paid at once.
int32_t CountOfParts(float dropTimeoutS, float dropRateS) {
  const float parts = dropTimeoutS / dropRateS;
  // At a rate of 1 s, 2.2 s make 3 parts, while 0.4 s round to 0 and so mean payment at once.
  return std::nearbyint(parts) == 0 ? 0 : engine::ToInt32(std::ceil(parts));
}

// The part that falls due at this time, counted from 1; 0 when none does.
int32_t PartDueAt(float elapsedSeconds, float dropRateS) {
  const int32_t tick = engine::ToInt32(std::floor(elapsedSeconds / dropRateS));
  // At 2.5 s and a rate of 1 s the two floors are 2 and 1, which gives 2. Before the first full
  // interval both are 0.
  const int32_t previous =
      engine::ToInt32(std::floor(std::max(elapsedSeconds - dropRateS, 0.0f) / dropRateS));
  return previous < tick ? tick : 0;
}

}  // namespace

void CurrencyUtils::RemoveZero(std::span<CurrencyAmount>& amounts) {
  foundation::RemoveAllWithSwap(amounts, [](const CurrencyAmount& a) { return a.value == 0; });
}

void CurrencyUtils::CalculateSpend(Amounts required, Amounts handedOver, Amounts available,
                                   std::span<CurrencyAmount>& availableSpend) {
  for (size_t i = 0; i < required.size(); ++i) {
    const auto [id, price] = required[i];
    const CurrencyAmount* handed = Find(handedOver, id);
    const int64_t missing = price - (handed ? handed->value : 0);
    int64_t held = 0;
    for (const CurrencyAmount& amount : available) {
      if (amount.id == id) held = amount.value;
    }
    // A price of 10 with 4 handed over leaves 6 missing; a payer who holds 3 gives 3.
    availableSpend[i] = {id, price == 0 || missing <= 0 ? 0 : std::min(missing, held)};
  }
  // Shortens the caller's span, so its positions need no longer match those of required.
  RemoveZero(availableSpend);
}

void CurrencyUtils::CalculateDropSize(float dropTimeoutS, float dropRateS, float elapsedSeconds,
                                      Amounts required, Amounts handedOver, Amounts available,
                                      std::vector<CurrencyAmount>& result) {
  ecs::TemporaryList<CurrencyAmount> buffer;
  buffer->resize(required.size());
  std::span<CurrencyAmount> spend(*buffer);
  CalculateSpend(required, handedOver, available, spend);

  const int32_t maxParts = CountOfParts(dropTimeoutS, dropRateS);
  if (dropTimeoutS == 0 || elapsedSeconds >= dropTimeoutS || maxParts == 0) {
    return AddTo(spend, result);
  }
  const int32_t tick = PartDueAt(elapsedSeconds, dropRateS);
  const int64_t total = config::Sum(required);
  // Not more parts than units, so each part is at least 1. A total of 0 gives no parts and returns
  // before the division.
  const int64_t parts = std::min<int64_t>(total, maxParts);
  if (tick == 0 || parts <= 0) return;

  // The first tick + 1 parts, of which the first total % parts are one unit larger.
  const int64_t dueParts = std::min<int64_t>(int64_t{tick} + 1, parts);
  // 10 units in 4 parts are 3, 3, 2, 2. At tick 1 two parts are due: 2 * 2 + min(2, 2) = 6.
  const int64_t due = total / parts * dueParts + std::min(total % parts, dueParts);
  int64_t rest = due - config::Sum(handedOver);
  for (const CurrencyAmount& amount : spend) {
    if (rest <= 0) return;
    result.push_back({amount.id, std::min(amount.value, rest)});
    rest -= amount.value;
  }
}

int64_t CurrencyUtils::CalculateDropSize(float dropTimeoutS, float dropRateS, float elapsedSeconds,
                                         const CurrencyAmount& required,
                                         const CurrencyAmount& available) {
  const int32_t parts = CountOfParts(dropTimeoutS, dropRateS);
  if (dropTimeoutS == 0 || elapsedSeconds > dropTimeoutS || parts == 0) {
    return std::min(required.value, available.value);
  }
  const int32_t tick = PartDueAt(elapsedSeconds, dropRateS);
  if (tick == 0) return 0;
  if (required.value < parts) return 1;
  // The division drops the remainder: 10 in 4 parts gives 2 at a tick before the last, or less if
  // less is available.
  return std::min(tick == parts ? required.value : required.value / parts, available.value);
}

void CurrencyUtils::SplitToParts(int64_t value, std::span<int64_t>& parts) {
  // Shortens the caller's span: 2 units over 3 places fill only 2. A value of 0 or below leaves no
  // places, and the loop with its division isn't entered.
  if (value < std::ssize(parts)) parts = parts.first(std::max<int64_t>(value, 0));
  const int64_t count = std::ssize(parts);
  for (int64_t i = 0; i < count; ++i) parts[i] = value / count + (i < value % count);
}

std::vector<CurrencyAmount> CurrencyUtils::GetPercents(Amounts amounts, float percents) {
  std::vector<CurrencyAmount> result;
  result.reserve(amounts.size());
  for (const auto& [id, value] : amounts) {
    // The factor is used as it is: 0.5 of 25 gives 12. Shares of 0 stay in the result.
    const float share = static_cast<float>(value) * percents;
    result.push_back({id, engine::ToInt64(std::floor(share))});
  }
  return result;
}

std::vector<CurrencyAmount> CurrencyUtils::Subtract(Amounts existed, Amounts currencies) {
  std::vector<CurrencyAmount> left;
  for (const CurrencyAmount& a : existed) {
    for (const CurrencyAmount& b : currencies) {
      if (b.id == a.id && b.value < a.value) left.push_back({a.id, a.value - b.value});
    }
  }
  return left;
}

ecs::TemporaryList<CurrencyAmount> CurrencyUtils::Union(Amounts a, Amounts b) {
  ecs::TemporaryList<CurrencyAmount> currencies;
  AddTo(a, *currencies);
  for (const CurrencyAmount& amount : b) {
    // Looked up anew for each amount, because push_back may move the elements.
    const auto same = std::ranges::find(*currencies, amount.id, &CurrencyAmount::id);
    if (same == currencies->end()) {
      currencies->push_back(amount);
    } else {
      same->value += amount.value;
    }
  }
  return currencies;
}

// True for an empty list as well, and amounts below zero don't count as something.
bool CurrencyUtils::IsEmpty(Amounts amounts) {
  return std::ranges::none_of(amounts, [](const CurrencyAmount& a) { return a.value > 0; });
}

}  // namespace economy
