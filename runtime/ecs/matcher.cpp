/*
 * Brings the three index lists into one canonical form at construction and derives from them the
 * masks for matching, the hash and the merged index list. None of these is computed again, so
 * changing a list afterwards would leave them stale. The static helpers serve matchers combined
 * from others, and ToString writes the lists back as text.
 */
#include "runtime/ecs/matcher.h"

#include <algorithm>

#include "engine/text.h"
#include "runtime/ecs/entity.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

namespace {

std::vector<int> SortedDistinct(std::vector<int> indices) {
  // std::unique drops only neighbouring duplicates, so sorting comes first: {4, 1, 4} becomes {1,
  // 4}.
  std::sort(indices.begin(), indices.end());
  indices.erase(std::unique(indices.begin(), indices.end()), indices.end());
  return indices;
}

}  // namespace

MatcherBase::MatcherBase(std::vector<int> allOf, std::vector<int> anyOf, std::vector<int> noneOf,
                         std::span<const std::string> componentNames)
    : _allOf(SortedDistinct(std::move(allOf))),
      _anyOf(SortedDistinct(std::move(anyOf))),
      _noneOf(SortedDistinct(std::move(noneOf))),
      _componentNames(componentNames) {
  for (int index : _allOf) _all.Add(index);
  for (int index : _anyOf) _any.Add(index);
  for (int index : _noneOf) _none.Add(index);
  _hash = 0;
  for (const auto* list : {&_allOf, &_anyOf, &_noneOf}) {
    _indices.insert(_indices.end(), list->begin(), list->end());
    // Adding 1 lets index 0 count, and the extra factor after each list tells the lists apart:
    // AllOf({2}) hashes to 89373, AnyOf({2}) to 2883.
    for (int index : *list) _hash = _hash * 31 + index + 1;
    _hash = _hash * 31;
  }
  _indices = SortedDistinct(std::move(_indices));
}

std::vector<int> MatcherBase::SingleIndices(std::initializer_list<const MatcherBase*> matchers) {
  std::vector<int> indices;
  for (const MatcherBase* matcher : matchers) {
    // Counts distinct indices over all three lists, so AllOf({3, 3}) passes and AllOf({3, 5})
    // throws with 2.
    if (matcher->_indices.size() != 1) throw MatcherException(matcher->_indices.size());
    indices.push_back(matcher->_indices[0]);
  }
  return indices;
}

std::span<const std::string> MatcherBase::Names(
    std::initializer_list<const MatcherBase*> matchers) {
  for (const MatcherBase* matcher : matchers) {
    // The first matcher that has names supplies them for the combined one; the span only views
    // them.
    if (!matcher->_componentNames.empty()) return matcher->_componentNames;
  }
  return {};
}

std::string MatcherBase::ToString() const {
  std::string text;
  const auto append = [&](std::string_view name, const std::vector<int>& indices) {
    if (indices.empty()) return;
    if (!text.empty()) text += ".";
    text += name;
    std::string_view separator = "(";
    for (int index : indices) {
      text += separator;
      // Without names the numbers are written: AllOf({1, 4}).NoneOf({7}) gives "AllOf(1,
      // 4).NoneOf(7)".
      text += _componentNames.empty() ? engine::ToText(index) : _componentNames[index];
      separator = ", ";
    }
    text += ")";
  };
  append("AllOf", _allOf);
  append("AnyOf", _anyOf);
  append("NoneOf", _noneOf);
  return text;
}

}  // namespace ecs
