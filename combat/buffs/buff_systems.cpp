/*
 * Takes buffs through their life. One that has got its id is checked against owner and record,
 * replaces an older one if it is unique, and changes an attribute of its owner. A command or the
 * loss of its countdown marks it destroyed, and that mark makes the last system undo the change.
 * Applying and undoing share one function with opposite factors, so the configured share must be
 * the same both times for them to cancel out.
 */
#include "combat/buffs/buff_systems.h"

#include "combat/attributes.h"
#include "combat/buffs/buff_service.h"
#include "config/buff_type.h"
#include "config/buffs_base.h"
#include "engine/log.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"

namespace combat {
namespace {

using config::EBuffType;
using ecs::BuffEntity;

// Sign lets the configured share stay positive for a slowdown, too.
struct BuffEffect {
  EBuffType type;
  EAttributeType attribute;
  float sign;
};
constexpr BuffEffect EFFECTS[] = {
    {EBuffType::IncreaseDamage, EAttributeType::Damage, 1},
    {EBuffType::MoveSpeedSlowdown, EAttributeType::MoveSpeed, -1},
    {EBuffType::SpeedUpProduce, EAttributeType::CountdownSpeed, 1},
};

// Times is 1 to apply and -1 to take back. Owners may have lost their attributes, or never had any.
void ChangeOwner(const BuffEntity& buff, const config::BuffVo& info,
                 ecs::AttributeContext& attributes, float times) {
  ecs::AttributeEntity* owner = core::TryGetNotDestroyedEntity(attributes, buff.Owner()->Uid);
  if (!owner) return;
  for (const BuffEffect& effect : EFFECTS) {
    if (effect.type != info.type) continue;
    const float share = info.GetVariables<config::BuffVariables>().ShareOf(info.type);
    // A slowdown with a share of 0.3 adds 0.3 x -1 x 1 = -0.3 to Mul, and +0.3 when it is taken
    // back. Returning here means that only the first matching row counts.
    return IncMul(*owner, effect.attribute, share * effect.sign * times);
  }
  engine::LogError(engine::Format("[Buffs] No effect for type: {0}", info.type));
}

}  // namespace

void RemoveBuffCommandSystem::Execute(core::RemoveBuffCmd& command) {
  _buffService.Remove(command.TargetUid, command.BuffId);
}

void ApplyBuffSystem::Execute(const ecs::Entities<BuffEntity>& buffs) {
  for (BuffEntity& buff : buffs) {
    // Applying a buff twice would change the attribute twice, while its removal undoes it once.
    if (buff.IsApplied()) continue;
    const foundation::GlobalId buffId = buff.BuffId()->Value;
    const core::Uid ownerUid = buff.Owner()->Uid;
    const ecs::GameEntity* owner = core::TryGetNotDestroyedEntity(_game, ownerUid);
    const std::shared_ptr<const config::BuffVo> info = _buffsBase.Get(buffId);
    // A buff dropped here was never applied, so RemoveBuffSystem filters it out and nothing is
    // taken back.
    if (!owner || !info) {
      // One from an earlier visit waits, with its time, until the tables know it again.
      buff.IsDestroyed(!owner || !buff.IsLoaded());
      continue;
    }
    // The new one takes over, with its whole time.
    if (info->isUnique) _buffService.Remove(ownerUid, buffId);
    buff.IsApplied(true);
    buff.IsWaitVfx(true);
    // A loaded buff gets no fresh duration. A duration of zero or less adds no countdown, so such
    // a buff stays until it is removed.
    if (!buff.IsLoaded() && info->durationS > 0) buff.AddDurationCountdown(info->durationS);
    ChangeOwner(buff, *info, _attributes, 1);
  }
}

void DestroyBuffSystem::Execute(const ecs::Entities<BuffEntity>& buffs) {
  for (BuffEntity& buff : buffs) buff.IsDestroyed(true);
}

void RemoveBuffSystem::Execute(const ecs::Entities<BuffEntity>& buffs) {
  for (const BuffEntity& buff : buffs) {
    const std::shared_ptr<const config::BuffVo> info = _buffsBase.Get(buff.BuffId()->Value);
    if (info) ChangeOwner(buff, *info, _attributes, -1);
  }
}

BOUND_AS(BuffUidEntitySystem, ecs::ISystem)
BOUND_AS(InitializeSingletonBuffSystem, ecs::ISystem)
BOUND_AS(RemoveBuffCommandSystem, ecs::ISystem)
BOUND_AS(ApplyBuffSystem, ecs::ISystem)
BOUND_AS(DurationCountdownSystem, ecs::ISystem)
BOUND_AS(DestroyBuffSystem, ecs::ISystem)
BOUND_AS(RemoveBuffSystem, ecs::ISystem)

}  // namespace combat
