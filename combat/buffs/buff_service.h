#pragma once

#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace config {
class IBuffsBase;
}
namespace ecs {
class BuffContext;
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
  // Also one that is about to be in force. Null when there is none.
  virtual ecs::BuffEntity* Find(core::Uid targetUid, foundation::GlobalId buffId) = 0;
  // Only what is in force.
  virtual void Remove(core::Uid targetUid, foundation::GlobalId buffId) = 0;
  virtual bool Has(const ecs::GameEntity& entity, foundation::GlobalId buffId) = 0;
};

class BuffService final : public IBuffService {
 public:
  BuffService(ecs::BuffContext& buffs, const config::IBuffsBase& buffsBase)
      : _buffs(buffs), _buffsBase(buffsBase) {}

  ecs::BuffEntity* TryCreate(core::Uid targetUid, foundation::GlobalId buffId) override;
  ecs::BuffEntity* Find(core::Uid targetUid, foundation::GlobalId buffId) override;
  void Remove(core::Uid targetUid, foundation::GlobalId buffId) override;
  bool Has(const ecs::GameEntity& entity, foundation::GlobalId buffId) override;

 private:
  ecs::BuffContext& _buffs;
  const config::IBuffsBase& _buffsBase;
};

}  // namespace combat
