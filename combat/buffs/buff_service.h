#pragma once

#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace ecs {
class BuffEntity;
class GameEntity;
}  // namespace ecs

namespace combat {

// Temporary changes to what a thing can do.
class IBuffService {
 public:
  virtual ~IBuffService() = default;
  // In force from the next frame on. False and null when no such buff is configured.
  bool Create(core::Uid targetUid, foundation::GlobalId buffId) {
    return TryCreate(targetUid, buffId) != nullptr;
  }
  virtual ecs::BuffEntity* TryCreate(core::Uid targetUid, foundation::GlobalId buffId) = 0;
  // Only what is in force.
  virtual void Remove(core::Uid targetUid, foundation::GlobalId buffId) = 0;
  virtual bool Has(const ecs::GameEntity& entity, foundation::GlobalId buffId) = 0;
  virtual void ApplyVisual(ecs::GameEntity& entity, ecs::BuffEntity& buff) = 0;
  virtual void ClearVfx() = 0;
};

}  // namespace combat
