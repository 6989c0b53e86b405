/*
 * Keeps members packed in a list and finds each through its slot, copying the list for readers
 * only after a change.
 */
#include "runtime/ecs/entity_set.h"

namespace ecs {

bool EntitySet::Add(Entity& entity) {
  if (Contains(entity)) return false;
  const size_t slot = entity.Id().index;
  if (slot >= _places.size()) _places.resize(std::max(slot + 1, _places.size() * 2));
  _members.push_back(&entity);
  _places[slot] = Count();
  _isSnapshotStale = true;
  return true;
}

bool EntitySet::Remove(const Entity& entity) {
  if (!Contains(entity)) return false;
  int& place = _places[entity.Id().index];
  Entity* newest = _members.back();
  _members[place - 1] = newest;
  _members.pop_back();
  _places[newest->Id().index] = place;
  // Must follow the line above, which writes the old place back when the removed entity is itself
  // the newest. Removing A from A, B, C gives C place 1 and A zero.
  place = 0;
  _isSnapshotStale = true;
  return true;
}

void EntitySet::Clear() {
  for (const Entity* entity : _members) _places[entity->Id().index] = 0;
  _members.clear();
  _isSnapshotStale = true;
}

EntityArray EntitySet::Snapshot() const {
  if (_isSnapshotStale) {
    Renew(_snapshot) = _members;
    _isSnapshotStale = false;
  }
  return _snapshot;
}

}  // namespace ecs
