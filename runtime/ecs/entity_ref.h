#pragma once

#include <memory>

#include "runtime/ecs/context.h"

namespace ecs {

// An entity remembered across frames. Its object may serve another entity by then, and its context
// may be gone; both read as null.
template <class TEntity>
class EntityRef {
 public:
  EntityRef() = default;
  explicit EntityRef(TEntity& entity)
      : _entity(&entity),
        _creationIndex(entity.CreationIndex()),
        _context(entity.Context().Life()) {}

  TEntity* Get() const {
    if (!_entity || _context.expired()) return nullptr;
    return _entity->IsEnabled() && _entity->CreationIndex() == _creationIndex ? _entity : nullptr;
  }
  explicit operator bool() const { return Get() != nullptr; }

 private:
  TEntity* _entity = nullptr;
  int _creationIndex = 0;
  std::weak_ptr<void> _context;
};

}  // namespace ecs
