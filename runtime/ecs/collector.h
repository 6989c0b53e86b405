#pragma once

#include <utility>
#include <vector>

#include "runtime/ecs/context.h"
#include "runtime/ecs/entity_set.h"

namespace ecs {

// Remembers which entities changed in a watched way since it was last cleared, in the order of
// their first change. Destroyed entities are forgotten at once, so a removal caused by destroying
// the entity is never delivered. Active from construction; must go before its context.
class Collector {
 public:
  using GroupTrigger = std::pair<GroupBase*, GroupEvent>;

  // Entities that enter or leave groups, or have a component replaced while in them.
  Collector(ContextBase& context, std::vector<GroupTrigger> triggers);
  // Entities that get one component, or a replacement for it (Added), or lose it (Removed).
  Collector(ContextBase& context, int componentIndex, EventType eventType);
  ~Collector() { Deactivate(); }
  Collector(const Collector&) = delete;
  Collector& operator=(const Collector&) = delete;

  void Activate();
  void Deactivate();

  int Count() const { return _entities.Count(); }
  const std::vector<Entity*>& Members() const { return _entities.Members(); }
  void ClearCollectedEntities() { _entities.Clear(); }

 private:
  friend class ContextBase;

  void Collect(Entity& entity) {
    if (entity.IsEnabled()) _entities.Add(entity);
  }
  void Forget(const Entity& entity) { _entities.Remove(entity); }
  void OnGroupChanged(GroupBase&, Entity& entity, int, IComponent&) { Collect(entity); }
  std::vector<Collector*>& ComponentList() const;

  ContextBase& _context;
  std::vector<GroupTrigger> _triggers;
  int _componentIndex = -1;  // -1: watches groups
  EventType _eventType = EventType::Added;
  bool _isActive = false;
  EntitySet _entities;
};

}  // namespace ecs
