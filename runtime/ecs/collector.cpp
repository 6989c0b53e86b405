/*
 * Connects a collector to its context and groups, and disconnects it again. With triggers it
 * listens to the groups and is a watcher only to hear of destroyed entities; without them it
 * watches a single component index.
 */
#include "runtime/ecs/collector.h"

#include "engine/text.h"

namespace ecs {

Collector::Collector(ContextBase& context, std::vector<GroupTrigger> triggers)
    : _context(context), _triggers(std::move(triggers)) {
  Activate();
}

Collector::Collector(ContextBase& context, int componentIndex, EventType eventType)
    : _context(context), _componentIndex(componentIndex), _eventType(eventType) {
  Activate();
}

void Collector::Activate() {
  if (_isActive) return;
  _isActive = true;
  _context.AddWatcher(*this, _componentIndex);
  for (const GroupTrigger& trigger : _triggers) {
    const GroupChanged listener = ListenerFor(trigger);
    // An event that is neither Added nor Removed passes both tests and listens on both sides.
    if (trigger.event != GroupEvent::Removed) trigger.group->OnEntityAdded().AddListener(listener);
    if (trigger.event != GroupEvent::Added) trigger.group->OnEntityRemoved().AddListener(listener);
  }
}

void Collector::Deactivate() {
  if (!_isActive) return;
  _isActive = false;
  _context.RemoveWatcher(*this);
  for (const GroupTrigger& trigger : _triggers) {
    const GroupChanged listener = ListenerFor(trigger);
    trigger.group->OnEntityAdded().RemoveListener(listener);
    trigger.group->OnEntityRemoved().RemoveListener(listener);
  }
  // Once disconnected, the collector no longer hears of destroyed entities, so pointers kept here
  // could outlive what they stand for.
  ClearCollectedEntities();
}

// Activate and Deactivate must get the same listener for a trigger, or removal would miss it; it
// depends only on alsoLoaded and this collector. The InPlay variant ignores changes while loading
// runs.
GroupChanged Collector::ListenerFor(const GroupTrigger& trigger) {
  return trigger.alsoLoaded ? engine::Bind<&Collector::OnGroupChanged>(this)
                            : engine::Bind<&Collector::OnGroupChangedInPlay>(this);
}

std::string Collector::ToString() const {
  if (IsSlim())
    return engine::Format("SlimCollector({0})",
                          _context.Info().componentNames.at(*_componentIndex));
  std::string groups;
  for (const GroupTrigger& trigger : _triggers) {
    if (!groups.empty()) groups += ", ";
    groups += trigger.group->ToString();
  }
  return engine::Format("Collector({0})", groups);
}

}  // namespace ecs
