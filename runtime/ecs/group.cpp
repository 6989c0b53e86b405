/*
 * Keeps a group's entity set in step with its matcher and retains each member for as long as it is
 * inside. A change of membership hands an event back for the caller to raise, while a replaced
 * component raises both events here. Asking for an event also raises heardGroups in the stores of
 * the matcher's components.
 */
#include "runtime/ecs/group.h"

#include <algorithm>

#include "engine/text.h"
#include "runtime/ecs/component_store.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

std::string GroupBase::ToString() const {
  return engine::Format("Group({0})", _matcher);
}

Entity* GroupBase::Single() const {
  if (Count() == 0) return nullptr;
  if (Count() == 1) return Members()[0];
  std::string texts;
  for (const Entity* entity : Members()) {
    if (!texts.empty()) texts += "\n";
    texts += entity->ToString();
  }
  throw GroupSingleEntityException(ToString(), Count(), texts);
}

Event<GroupChanged>* GroupBase::HandleEntity(Entity& entity) {
  if (_matcher.Matches(entity)) {
    // Null covers both a disabled entity and one already inside, so Retain runs once per stay.
    if (!entity.IsEnabled() || !_entities.Add(entity)) return nullptr;
    entity.Retain(this);
    return &_onEntityAdded;
  }
  if (!_entities.Remove(entity)) return nullptr;
  entity.Release(this);
  return &_onEntityRemoved;
}

Event<GroupChanged>& GroupBase::Heard(Event<GroupChanged>& event) {
  for (int index : _matcher.Indices()) {
    ComponentStore& store = _home->components[index];
    // The count has to reach past this group's own place: at place 2, heardGroups becomes at least
    // 3, and it never shrinks here.
    const size_t place = std::ranges::find(store.groups, this) - store.groups.begin();
    store.heardGroups = std::max(store.heardGroups, place + 1);
  }
  return event;
}

void GroupBase::RemoveSilently(Entity& entity) {
  if (_entities.Remove(entity)) entity.Release(this);
}

void GroupBase::UpdateEntity(Entity& entity, int index, IComponent& previous, IComponent& next) {
  if (!_entities.Contains(entity)) return;
  _onEntityRemoved.Raise(*this, entity, index, previous);
  _onEntityAdded.Raise(*this, entity, index, next);
}

}  // namespace ecs
