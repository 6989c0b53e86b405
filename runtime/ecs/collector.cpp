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
  const GroupChanged listener = engine::Bind<&Collector::OnGroupChanged>(this);
  for (const auto& [group, event] : _triggers) {
    if (event != GroupEvent::Removed) group->OnEntityAdded().AddListener(listener);
    if (event != GroupEvent::Added) group->OnEntityRemoved().AddListener(listener);
  }
}

void Collector::Deactivate() {
  if (!_isActive) return;
  _isActive = false;
  _context.RemoveWatcher(*this);
  const GroupChanged listener = engine::Bind<&Collector::OnGroupChanged>(this);
  for (const auto& [group, event] : _triggers) {
    group->OnEntityAdded().RemoveListener(listener);
    group->OnEntityRemoved().RemoveListener(listener);
  }
  ClearCollectedEntities();
}

std::string Collector::ToString() const {
  if (IsSlim())
    return engine::Format("SlimCollector({0})",
                          _context.Info().componentNames.at(*_componentIndex));
  std::string groups;
  for (const auto& [group, event] : _triggers) {
    if (!groups.empty()) groups += ", ";
    groups += group->ToString();
  }
  return engine::Format("Collector({0})", groups);
}

}  // namespace ecs
