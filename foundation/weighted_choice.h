// Picks one of several entries at random, each as often as its weight says.
#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <functional>
#include <iterator>

#include "engine/random.h"

namespace foundation {

template <class T>
concept IWeightable = requires(const T& value) {
  { value.Weight() } -> std::convertible_to<int32_t>;
};

// 0 when there are no entries, or none has a weight. Values: a vector, span or ArrayRef.
template <class Values, class WeightGetter>
int GetRandomIndexByWeight(const Values& values, WeightGetter weightGetter) {
  const auto weightOf = [&](const auto& value) -> int64_t {
    return std::max<int64_t>(0, std::invoke(weightGetter, value));
  };
  int64_t total = 0;
  for (const auto& value : values) total += weightOf(value);
  if (total == 0) return 0;

  const int64_t drawn =
      engine::Random::Range(0, static_cast<int32_t>(std::min<int64_t>(total, INT32_MAX)));
  int64_t running = 0;
  int index = 0;
  for (const auto& value : values) {
    running += weightOf(value);
    if (running > drawn) return index;
    ++index;
  }
  return 0;
}

template <class Values>
requires IWeightable<typename Values::value_type>
int GetRandomIndexByWeight(const Values& values) {
  return GetRandomIndexByWeight(values, [](const auto& value) { return value.Weight(); });
}

// A default value when there are no entries, or none has a weight.
template <class Values, class WeightGetter>
typename Values::value_type GetRandomByWeight(const Values& values, WeightGetter weightGetter) {
  const auto weightOf = [&](const auto& value) { return std::invoke(weightGetter, value) > 0; };
  if (std::none_of(std::begin(values), std::end(values), weightOf)) return {};
  return *std::next(std::begin(values), GetRandomIndexByWeight(values, weightGetter));
}

template <class Values>
requires IWeightable<typename Values::value_type>
typename Values::value_type GetRandomByWeight(const Values& values) {
  return GetRandomByWeight(values, [](const auto& value) { return value.Weight(); });
}

}  // namespace foundation
