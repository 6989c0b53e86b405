/*
 * Creates, replaces and queries single weapon entities, and undoes what a held weapon shows on its
 * owner. A weapon knows its owner by uid only, so whatever touches his body looks him up first and
 * stops when he is gone. Visual settings come through one accessor that falls back to defaults, so
 * callers need no null check. Replacing a weapon puts the old one's effects away, marks it and
 * then creates the next.
 */
#include "combat/weapons/weapon_operations.h"

#include <algorithm>

#include "combat/buffs/buff_service.h"
#include "combat/weapons/weapon_model_view.h"
#include "config/weapon_visual_data.h"
#include "config/weapons_base.h"
#include "engine/animator.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/core/living_entity.h"
#include "runtime/ecs/temporary_list.h"
#include "world/characters/limbs_view.h"
#include "world/view_behaviors.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

WeaponEntity& CreateWeapon(ecs::WeaponContext& weapons, foundation::GlobalId weaponId, int level,
                           core::Uid ownerUid) {
  WeaponEntity& weapon = weapons.CreateEntity();
  // InitializeWeaponSystem reacts to the id and also wants a level. Info, TargetInfos and the
  // combo indices are missing until it has run.
  weapon.AddWeaponId(weaponId);
  weapon.AddLevel(level);
  weapon.AddOwner(ownerUid);
  return weapon;
}

WeaponEntity& ReplaceByLevel(WeaponEntity& weapon, int level, ecs::WeaponContext& weapons,
                             ecs::GameContext& game, IBuffService* buffService) {
  PutAwayEffects(weapon, game, buffService);
  weapon.IsDestroyed(true);
  WeaponEntity& next = CreateWeapon(weapons, weapon.WeaponId()->Value, level, weapon.Owner()->Uid);
  // The new weapon starts stowed, even when the old one was held.
  next.IsWeaponUpgraded(true);
  // What the old one bounced off is worth another try.
  for (GameEntity& target : game.GetGroup(ecs::GameMatcher::IgnoreWeapon()).GetEntities()) {
    // The mark doesn't tell which weapon set it, so it is cleared for every target and every
    // owner.
    target.IsIgnoreWeapon(false);
  }
  return next;
}

WeaponEntity* GetEquippedWeapon(ecs::WeaponContext& weapons, core::Uid ownerUid) {
  for (WeaponEntity& weapon : GetEntitiesWithOwner(weapons, ownerUid)) {
    // ReplaceByLevel leaves Equipped on the old weapon, so without the second check the outgoing
    // one would still be found.
    if (weapon.IsEquipped() && !weapon.IsDestroyed()) return &weapon;
  }
  return nullptr;
}

bool CanBeUnequipped(const WeaponEntity& weapon) {
  // Doesn't ask whether the weapon is held: a stowed one without a request or countdown passes
  // too.
  return !weapon.IsTryEquip() && !weapon.IsAttacking() && !weapon.HasEquipCountdown() &&
         !weapon.HasUnequipCountdown();
}

bool IsTargetAvailable(const WeaponEntity& weapon, config::ETargetGroup targetGroup) {
  // A weapon without Info, such as one just created, suits no group.
  return weapon.HasInfo() && std::ranges::count(weapon.Info()->Value->targetGroups, targetGroup);
}

bool IsStrongEnough(const WeaponEntity& weapon, ecs::AttributeContext& attributes,
                    core::Uid target) {
  const ecs::AttributeEntity* numbers = GetEntityWithUid(attributes, target);
  // A target without attributes or without a WeaponLevel yields to any weapon. One with 3
  // withstands level 2 and yields to level 3.
  return !numbers || !numbers->HasWeaponLevel() ||
         numbers->WeaponLevel()->Value <= weapon.Level()->Value;
}

const config::WeaponVisualData& VisualOf(const WeaponEntity& weapon) {
  // Static, because a reference to it is returned.
  static const config::WeaponVisualData none;
  const config::WeaponVisualData* visual =
      weapon.HasInfo() ? weapon.Info()->Value->VisualData().get() : nullptr;
  return visual ? *visual : none;
}

bool HasHits(const WeaponEntity& weapon) {
  const auto& combos = VisualOf(weapon).comboAttacks;
  // The check for an empty list is needed, since none_of is true for one. Two combos with 2 and 0
  // hits give false.
  return !combos.empty() && std::ranges::none_of(combos, [](const config::ComboAttack& combo) {
    return combo.hits.empty();
  });
}

const config::HitSetting& CurrentHit(const WeaponEntity& weapon) {
  // The caller makes sure that HasHits is true and that both indices are set and within the
  // present combos.
  const auto combo = static_cast<size_t>(weapon.ComboIndex()->Value);
  const auto hit = static_cast<size_t>(weapon.ComboHitIndex()->Value);
  return VisualOf(weapon).comboAttacks[combo].hits[hit];
}

void ForEachModel(
    const WeaponEntity& weapon, ecs::GameContext& game,
    const std::function<void(const config::WeaponModelVo&, IWeaponModelView&)>& action) {
  const GameEntity* owner = core::TryGetNotDestroyedEntity(game, weapon.Owner()->Uid);
  if (!owner || !owner->HasLimbs()) return;
  ecs::TemporaryList<IWeaponModelView*> models;
  for (const config::WeaponModelVo& setting : VisualOf(weapon).models) {
    const auto& limb = owner->Limbs()->View->GetLimb(setting.limbType);
    if (!limb) continue;
    models->clear();
    limb->Owner().GetComponentsInChildren(*models);
    for (IWeaponModelView* model : models) {
      // The limb may also carry models of other weapons, and ones on their way out, whose id was
      // emptied.
      if (model->WeaponId() == weapon.WeaponId()->Value) action(setting, *model);
    }
  }
}

// Changes only the owner's side; the weapon keeps its Equipped and Attacking flags, which the
// caller has to deal with.
void PutAwayEffects(const WeaponEntity& weapon, ecs::GameContext& game, IBuffService* buffService) {
  if (!weapon.IsEquipped() || !weapon.HasInfo()) return;
  const config::WeaponLevelVo& info = *weapon.Info()->Value;
  const config::WeaponVisualData& visual = VisualOf(weapon);
  if (buffService && info.equippedBuffId != foundation::GlobalId::Empty) {
    // The buff goes by uid, before the owner is looked up, so it is removed even when he is
    // already gone.
    buffService->Remove(weapon.Owner()->Uid, info.equippedBuffId);
  }

  const GameEntity* owner = core::TryGetNotDestroyedEntity(game, weapon.Owner()->Uid);
  if (!owner) return;
  if (owner->HasAnimator()) {
    engine::Animator& animator = *owner->Animator()->Value;
    if (!visual.equipAnimationBool.empty()) animator.SetBool(visual.equipAnimationBool, false);
    if (weapon.IsAttacking() && !visual.attackAnimationBool.empty()) {
      animator.SetBool(visual.attackAnimationBool, false);
    }
  }
  if (weapon.IsAttacking()) {
    auto* focus = core::GetLinkableBehavior<world::IFocusOnTargetIKViewBehavior>(*owner);
    if (focus) focus->DeFocus();
  }
  ForEachModel(weapon, game, [&](const config::WeaponModelVo&, IWeaponModelView& model) {
    // The model still exists for unequipDuration. Without its id, ForEachModel passes it over,
    // even for a replacement with the same weapon id.
    model.WeaponId({});
    model.Hide();
    Destroy(dynamic_cast<engine::Component&>(model).Owner(), visual.unequipDuration);
  });
}

}  // namespace combat
