#pragma once

#include <string>

#include "engine/delegate.h"
#include "runtime/ecs/entities.h"
#include "runtime/ecs/entity_set.h"
#include "runtime/ecs/event.h"
#include "runtime/ecs/matcher.h"

namespace ecs {

class GroupBase;
struct EntityHome;

using GroupChanged = engine::Delegate<void(GroupBase&, Entity&, int index, IComponent&)>;

// The enabled entities of one context that match one matcher, always up to date. Contexts make
// groups and keep them.
class GroupBase {
 public:
  explicit GroupBase(const MatcherBase& matcher) : _matcher(matcher) {}
  virtual ~GroupBase() = default;
  GroupBase(const GroupBase&) = delete;
  GroupBase& operator=(const GroupBase&) = delete;

  int Count() const { return _entities.Count(); }
  const std::vector<Entity*>& Members() const { return _entities.Members(); }
  std::string ToString() const;

  // A replaced component counts as removed, then added; the entity stays in the group meanwhile.
  Event<GroupChanged>& OnEntityAdded() { return Heard(_onEntityAdded); }
  Event<GroupChanged>& OnEntityRemoved() { return Heard(_onEntityRemoved); }

 protected:
  EntityArray Snapshot() const { return _entities.Snapshot(); }
  // Null when empty; throws when there are several.
  Entity* Single() const;

 private:
  friend class ContextBase;

  // Brings the entity in or out and returns the event to raise for it, if any.
  Event<GroupChanged>* HandleEntity(Entity& entity);
  void UpdateEntity(Entity& entity, int index, IComponent& previous, IComponent& next);
  // Before anybody can listen.
  Event<GroupChanged>& Heard(Event<GroupChanged>& event);
  bool IsHeard() const { return _onEntityAdded.Count() + _onEntityRemoved.Count() > 0; }
  void RemoveSilently(Entity& entity);

  const MatcherBase& _matcher;
  EntityHome* _home = nullptr;
  EntitySet _entities;
  Event<GroupChanged> _onEntityAdded;
  Event<GroupChanged> _onEntityRemoved;
};

template <class TEntity>
class Group : public GroupBase {
 public:
  using GroupBase::GroupBase;

  Entities<TEntity> GetEntities() const { return Entities<TEntity>(Snapshot()); }
  // Null when the group is empty; throws when it holds several.
  TEntity* GetSingleEntity() const { return static_cast<TEntity*>(Single()); }
};

}  // namespace ecs
