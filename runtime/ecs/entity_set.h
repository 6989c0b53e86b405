#pragma once

#include <vector>

#include "runtime/ecs/entities.h"
#include "runtime/ecs/entity.h"

namespace ecs {

// Entities of one context in the order they came, except that the newest member takes the place of
// a removed one. Every operation takes constant time.
class EntitySet {
 public:
  bool Contains(const Entity& entity) const {
    const size_t slot = entity.Id().index;
    return slot < _places.size() && _places[slot] != 0;
  }
  // False when it was in already.
  bool Add(Entity& entity);
  // False when it was not in.
  bool Remove(const Entity& entity);
  void Clear();

  int Count() const { return static_cast<int>(_members.size()); }
  const std::vector<Entity*>& Members() const { return _members; }
  EntityArray Snapshot() const;

 private:
  std::vector<Entity*> _members;
  std::vector<int> _places;  // by slot: one more than the position in _members, or 0
  mutable EntityArray _snapshot;
  mutable bool _isSnapshotStale = true;
};

}  // namespace ecs
