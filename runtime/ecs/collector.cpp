#include "runtime/ecs/collector.h"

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
  _context._collectors.push_back(this);
  if (_componentIndex >= 0) ComponentList().push_back(this);
  const GroupChanged listener = engine::Bind<&Collector::OnGroupChanged>(this);
  for (const auto& [group, event] : _triggers) {
    if (event != GroupEvent::Removed) group->OnEntityAdded().AddListener(listener);
    if (event != GroupEvent::Added) group->OnEntityRemoved().AddListener(listener);
  }
}

void Collector::Deactivate() {
  if (!_isActive) return;
  _isActive = false;
  std::erase(_context._collectors, this);
  if (_componentIndex >= 0) std::erase(ComponentList(), this);
  const GroupChanged listener = engine::Bind<&Collector::OnGroupChanged>(this);
  for (const auto& [group, event] : _triggers) {
    group->OnEntityAdded().RemoveListener(listener);
    group->OnEntityRemoved().RemoveListener(listener);
  }
  ClearCollectedEntities();
}

std::vector<Collector*>& Collector::ComponentList() const {
  auto& watchers = _context._watchers.at(_componentIndex);
  return _eventType == EventType::Added ? watchers.added : watchers.removed;
}

}  // namespace ecs
