// Choosing from and checking sequences.
#pragma once

#include <functional>
#include <limits>
#include <ranges>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/text.h"

namespace foundation {

// The item with the smallest score, the last of equal ones; a default value when there is none.
template <std::ranges::input_range Items, class Score>
std::ranges::range_value_t<Items> MinOrDefault(const Items& items, Score score) {
  std::ranges::range_value_t<Items> best{};
  float bestScore = std::numeric_limits<float>::max();
  for (const auto& item : items) {
    const float itemScore = std::invoke(score, item);
    if (itemScore > bestScore) continue;
    best = item;
    bestScore = itemScore;
  }
  return best;
}

// The texts that are not empty, in their order.
template <std::ranges::viewable_range Texts>
auto WhereStringIsNotEmpty(Texts&& texts) {
  return std::forward<Texts>(texts) |
         std::views::filter([](const auto& text) { return !engine::ToText(text).empty(); });
}

// Members that share a key.
template <class K, class V>
struct Grouping {
  K Key;
  std::vector<V> values;

  auto begin() const { return values.begin(); }
  auto end() const { return values.end(); }
};

// Gives the groupings back; throws when a key has more than one member.
template <class K, class V>
const std::vector<Grouping<K, V>>& AssertGroupSingleValue(
    const std::vector<Grouping<K, V>>& groupings) {
  std::string duplicates;
  for (const auto& group : groupings) {
    if (group.values.size() > 1) duplicates += "\n" + engine::ToText(group.Key);
  }
  if (!duplicates.empty()) throw std::runtime_error("Found duplicates in keys:" + duplicates);
  return groupings;
}

}  // namespace foundation
