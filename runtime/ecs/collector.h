#pragma once

#include <optional>
#include <string>
#include <vector>

#include "runtime/ecs/context.h"
#include "runtime/ecs/entity_set.h"
#include "runtime/ecs/loading.h"

namespace ecs {

// Remembers which entities changed in a watched way since it was last cleared, in the order of
// their first change. Destroyed entities are forgotten at once, so a removal caused by destroying
// the entity is never delivered. Active from construction. Must go before its context.
class Collector final : private IWatcher {
 public:
  struct GroupTrigger {
    GroupBase* group;
    GroupEvent event;
    bool alsoLoaded = true;
  };

  // Entities that enter or leave groups, or have a component replaced while in them.
  Collector(ContextBase& context, std::vector<GroupTrigger> triggers);
  // Entities that get one component or a replacement for it (Added), or lose it (Removed).
  Collector(ContextBase& context, int componentIndex, EventType eventType);
  ~Collector() override { Deactivate(); }
  Collector(const Collector&) = delete;
  Collector& operator=(const Collector&) = delete;

  void Activate();
  // Also forgets what was collected.
  void Deactivate();

  int Count() const { return _entities.Count(); }
  const std::vector<Entity*>& Members() const { return _entities.Members(); }
  void ClearCollectedEntities() { _entities.Clear(); }

  // Without a group: watches one component.
  bool IsSlim() const { return _componentIndex.has_value(); }
  std::string ToString() const;

 private:
  // A dying entity is not worth remembering.
  void Collect(Entity& entity) {
    if (entity.IsEnabled()) _entities.Add(entity);
  }
  void OnGroupChanged(GroupBase&, Entity& entity, int, IComponent&) { Collect(entity); }
  void OnGroupChangedInPlay(GroupBase&, Entity& entity, int, IComponent&) {
    if (!Loading::IsRunning()) Collect(entity);
  }
  GroupChanged ListenerFor(const GroupTrigger& trigger);
  void OnComponentChanged(Entity& entity, IComponent*, IComponent* next) override {
    if ((_eventType == EventType::Added) == (next != nullptr)) Collect(entity);
  }
  void OnDestroyed(Entity& entity) override { _entities.Remove(entity); }

  ContextBase& _context;
  std::vector<GroupTrigger> _triggers;
  std::optional<int> _componentIndex;
  EventType _eventType = EventType::Added;
  bool _isActive = false;
  EntitySet _entities;
};

}  // namespace ecs
