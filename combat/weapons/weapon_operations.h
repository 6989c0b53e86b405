// Small questions and changes of single weapons.
#pragma once

#include "config/target_group.h"
#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace config {
struct HitSetting;
struct WeaponVisualData;
}  // namespace config
namespace ecs {
class AttributeContext;
class GameContext;
class WeaponContext;
class WeaponEntity;
}  // namespace ecs

namespace combat {

class IBuffService;

// It works from the next run of InitializeWeaponSystem on.
ecs::WeaponEntity& CreateWeapon(ecs::WeaponContext& weapons, foundation::GlobalId weaponId,
                                int level, core::Uid ownerUid);
// The same weapon at another level, as one that was upgraded. The old one leaves at the frame's
// end.
ecs::WeaponEntity& ReplaceByLevel(ecs::WeaponEntity& weapon, int level, ecs::WeaponContext& weapons,
                                  ecs::GameContext& game, IBuffService* buffService);
// Null with empty hands.
ecs::WeaponEntity* GetEquippedWeapon(ecs::WeaponContext& weapons, core::Uid ownerUid);
bool CanBeUnequipped(const ecs::WeaponEntity& weapon);
bool IsTargetAvailable(const ecs::WeaponEntity& weapon, config::ETargetGroup targetGroup);
// For others it would only tell which tool they want.
bool IsStrongEnough(const ecs::WeaponEntity& weapon, ecs::AttributeContext& attributes,
                    core::Uid target);

// How it is held and swung; the defaults when that is missing.
const config::WeaponVisualData& VisualOf(const ecs::WeaponEntity& weapon);
// Whether each of its combos has some; without, it can't attack.
bool HasHits(const ecs::WeaponEntity& weapon);
// Of its present combo.
const config::HitSetting& CurrentHit(const ecs::WeaponEntity& weapon);

// Takes the weapon's model out of its owner's hands, ends its buff and its pose. For whoever
// removes or replaces a weapon that may be in use; does nothing for a stowed one. Without buffs in
// the game there is no service.
void PutAwayEffects(const ecs::WeaponEntity& weapon, ecs::GameContext& game,
                    IBuffService* buffService);

}  // namespace combat
