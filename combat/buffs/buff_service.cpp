/*
 * Creates, finds and ends buffs by their owner's uid and buff id. A new buff is only a request: it
 * counts as in force once its applied flag is set, which happens elsewhere. Removal just marks the
 * entity destroyed, and the change to the owner is taken back by the system that reacts to that
 * mark.
 */
#include "combat/buffs/buff_service.h"

#include <algorithm>

#include "config/buffs_base.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/di/binding.h"

namespace combat {
namespace {

bool IsInForce(const ecs::BuffEntity& buff, foundation::GlobalId buffId) {
  return buff.IsApplied() && !buff.IsDestroyed() && buff.BuffId()->Value == buffId;
}

}  // namespace

ecs::BuffEntity* BuffService::TryCreate(core::Uid targetUid, foundation::GlobalId buffId) {
  // Checked first, so an unknown id leaves no entity behind.
  if (!_buffsBase.Get(buffId)) return nullptr;
  ecs::BuffEntity& buff = _buffs.CreateEntity();
  buff.AddBuffId(buffId);
  buff.AddOwner(targetUid);
  return &buff;
}

ecs::BuffEntity* BuffService::Find(core::Uid targetUid, foundation::GlobalId buffId) {
  for (ecs::BuffEntity& buff : GetEntitiesWithOwner(_buffs, targetUid)) {
    if (!buff.IsDestroyed() && buff.BuffId()->Value == buffId) return &buff;
  }
  return nullptr;
}

void BuffService::Remove(core::Uid targetUid, foundation::GlobalId buffId) {
  for (ecs::BuffEntity& buff : GetEntitiesWithOwner(_buffs, targetUid)) {
    // Skipping buffs not yet applied lets ApplyBuffSystem clear the older ones without striking
    // the one it is about to apply.
    if (IsInForce(buff, buffId)) buff.IsDestroyed(true);
  }
}

bool BuffService::Has(const ecs::GameEntity& entity, foundation::GlobalId buffId) {
  return std::ranges::any_of(GetEntitiesWithOwner(_buffs, entity.Uid()->Value),
                             [&](const ecs::BuffEntity& buff) { return IsInForce(buff, buffId); });
}

BOUND_AS(BuffService, IBuffService)

}  // namespace combat
