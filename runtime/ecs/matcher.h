#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "runtime/ecs/entity.h"

namespace ecs {

// Which components an entity must and must not have. Index lists are sorted and without
// duplicates, so that equal questions are equal matchers.
class MatcherBase {
 public:
  bool Matches(const Entity& entity) const {
    const ComponentMask& components = entity.Components();
    return components.HasAll(_all) && (_anyOf.empty() || components.HasAny(_any)) &&
           !components.HasAny(_none);
  }
  // All that the answer depends on.
  std::span<const int> Indices() const { return _indices; }
  // Whether an entity without components could match.
  bool MatchesEmpty() const { return _allOf.empty() && _anyOf.empty(); }

  bool operator==(const MatcherBase& other) const {
    return _allOf == other._allOf && _anyOf == other._anyOf && _noneOf == other._noneOf;
  }
  size_t Hash() const { return _hash; }
  std::string ToString() const;

 protected:
  MatcherBase(std::vector<int> allOf, std::vector<int> anyOf, std::vector<int> noneOf,
              std::span<const std::string> componentNames);
  static std::vector<int> SingleIndices(std::initializer_list<const MatcherBase*> matchers);
  static std::span<const std::string> Names(std::initializer_list<const MatcherBase*> matchers);

  std::vector<int> _allOf, _anyOf, _noneOf;
  std::span<const std::string> _componentNames;

 private:
  std::vector<int> _indices;
  ComponentMask _all, _any, _none;
  size_t _hash;
};

enum class GroupEvent : uint8_t { Added = 0, Removed = 1, AddedOrRemoved = 2 };

template <class TEntity>
struct TriggerOnEvent;

// A matcher for the entities of one context:
//
//   GameMatcher::AllOf(GameMatcher::Uid(), GameMatcher::Owner()).NoneOf(GameMatcher::Destroyed())
template <class TEntity>
class Matcher : public MatcherBase {
 public:
  // For texts; the names must live as long as any matcher made from this one.
  static Matcher Component(int index, std::span<const std::string> componentNames) {
    return Matcher({index}, {}, {}, componentNames);
  }

  static Matcher AllOf(std::vector<int> indices) { return Matcher(std::move(indices), {}, {}, {}); }
  static Matcher AnyOf(std::vector<int> indices) { return Matcher({}, std::move(indices), {}, {}); }
  Matcher NoneOf(std::vector<int> indices) const {
    return Matcher(_allOf, _anyOf, std::move(indices), _componentNames);
  }

  // Each matcher given must ask for one component.
  template <class... More>
  static Matcher AllOf(const Matcher& first, const More&... more) {
    return Matcher(SingleIndices({&first, &more...}), {}, {}, Names({&first, &more...}));
  }
  template <class... More>
  static Matcher AnyOf(const Matcher& first, const More&... more) {
    return Matcher({}, SingleIndices({&first, &more...}), {}, Names({&first, &more...}));
  }
  template <class... More>
  Matcher NoneOf(const Matcher& first, const More&... more) const {
    return NoneOf(SingleIndices({&first, &more...}));
  }

  // What a reactive system waits for.
  TriggerOnEvent<TEntity> Added() const { return {*this, GroupEvent::Added}; }
  TriggerOnEvent<TEntity> Removed() const { return {*this, GroupEvent::Removed}; }
  TriggerOnEvent<TEntity> AddedOrRemoved() const { return {*this, GroupEvent::AddedOrRemoved}; }

 private:
  using MatcherBase::MatcherBase;
};

template <class TEntity>
struct TriggerOnEvent {
  Matcher<TEntity> matcher;
  GroupEvent groupEvent = GroupEvent::Added;
  bool alsoLoaded = true;

  // For what is paid or told once: entities that change as a save is loaded don't count.
  TriggerOnEvent InPlay() const { return {matcher, groupEvent, false}; }
};

}  // namespace ecs

template <>
struct std::hash<ecs::MatcherBase> {
  size_t operator()(const ecs::MatcherBase& matcher) const noexcept { return matcher.Hash(); }
};
