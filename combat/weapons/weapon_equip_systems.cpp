/*
 * Decides which weapon a character holds and carries out the change in steps. A request is the
 * TryEquip mark; it makes a weapon Equipped only when the hands are empty, and otherwise lets the
 * held one run out its InactiveCountdown first. Putting away and taking out each have a countdown
 * of their own, and the buff of a weapon comes when its equip countdown ends.
 * AutoEquipWeaponSystem makes requests from what each weapon could reach at the moment.
 */
#include "combat/weapons/weapon_equip_systems.h"

#include <limits>

#include "combat/buffs/buff_service.h"
#include "combat/weapons/fuel.h"
#include "combat/weapons/weapon_model_view.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_strategy.h"
#include "config/weapons_base.h"
#include "engine/animator.h"
#include "engine/log.h"
#include "foundation/vectors.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/characters/limbs_view.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;
using engine::Vector3;

namespace {

// Farther than any weapon reaches.
constexpr float OfNoUse = 1000;

}  // namespace

AutoEquipWeaponSystem::AutoEquipWeaponSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                                             ecs::AttributeContext& attributes,
                                             IWeaponService& weaponService,
                                             economy::ICurrencyService& currencyService,
                                             core::ITimeProvider& timeProvider)
    : IntervalUpdateSystem(timeProvider, INTERVAL),
      _characters(game.GetGroup(ecs::GameMatcher::CharacterPresent())),
      _weapons(weapons),
      _attributes(attributes),
      _weaponService(weaponService),
      _currencyService(currencyService) {}

// The choice is made at intervals, but competing requests are withdrawn in each update. The chosen
// weapons are remembered in between for this.
void AutoEquipWeaponSystem::Update() {
  IntervalUpdateSystem::Update();
  // Places ask in every frame, and what is asked for isn't put away.
  for (const auto& chosen : _chosen) {
    const WeaponEntity* weapon = chosen.Get();
    // The weapon may have gone since the last choice.
    if (!weapon) continue;
    for (WeaponEntity& other : GetEntitiesWithOwner(_weapons, weapon->Owner()->Uid)) {
      if (&other != weapon) other.IsTryEquip(false);
    }
  }
}

void AutoEquipWeaponSystem::UpdateInterval() {
  _chosen.clear();
  for (GameEntity& character : _characters.GetEntities()) {
    WeaponEntity* best = nullptr;
    float nearest = std::numeric_limits<float>::infinity();
    for (WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, character.Uid()->Value)) {
      // Info has to be there, since the rating below reads the strategy from it.
      if (!weapon.HasInfo() || weapon.IsDestroyed()) continue;
      const float magnitude = GetTargetMagnitude(character, weapon);
      // Infinity means that the weapon reaches nothing. At equal distance the later weapon wins,
      // because only a greater one is passed over.
      if (magnitude == std::numeric_limits<float>::infinity() || magnitude > nearest) continue;
      nearest = magnitude;
      best = &weapon;
    }
    // With nothing in reach no request is made or withdrawn, so the character keeps what he holds.
    if (!best) continue;
    best->IsTryEquip(true);
    _chosen.emplace_back(*best);
  }
}

// Rates a weapon by the distance of the target that lies straightest ahead, not of the nearest
// one. With targets at 5 degrees and 4 away, and at 40 degrees and 1 away, the result is 4. Lower
// is better.
float AutoEquipWeaponSystem::GetTargetMagnitude(GameEntity& character, WeaponEntity& weapon) {
  const Vector3 forward = character.Rotation()->Value * Vector3::Forward();
  // Reduced to two dimensions and normalized, so that looking up or down doesn't change the
  // angles.
  const Vector3 facing = foundation::To3D(foundation::To2D(forward).Normalized());
  // The list is shared by all ratings and must be emptied, or targets of the previous weapon would
  // count for this one.
  _targetInfos.clear();
  _weaponService.GetStrategy(weapon.Info()->Value->strategy)
      .FindTargets(character, weapon, _targetInfos);
  float magnitude = std::numeric_limits<float>::infinity();
  float straightest = std::numeric_limits<float>::infinity();
  for (const TargetInfo& target : _targetInfos) {
    const float angle =
        engine::Angle(facing, foundation::To3D(target.TargetDirectionFromAimCenter));
    if (angle > straightest) continue;
    straightest = angle;
    magnitude = target.TargetMagnitudeFromAimCenter;
    // A weapon that is too weak is put behind all useful ones but stays in the choice. At a
    // distance of 2 it rates 1002 and loses to a fit one at 3, yet wins if it is the only one.
    if (!IsStrongEnough(weapon, _attributes, target.Uid)) magnitude += OfNoUse;
  }
  // Lack of fuel adds the same again, so a weak weapon without fuel rates 2002 at that distance.
  // Infinity stays infinity, so a weapon without targets is still left out.
  return HasFuel(character, weapon, _currencyService) ? magnitude : magnitude + OfNoUse;
}

void PlayerEquipExistedWeaponSystem::UpdateInterval() {
  const GameEntity* player = _game.PlayerEntity();
  // Acts only when the player holds nothing, so it never competes with a weapon in use.
  if (!player || GetEquippedWeapon(_weapons, player->Uid()->Value)) return;
  for (WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, player->Uid()->Value)) {
    // Returns after the first usable weapon; requests for several would compete for the same
    // hands.
    if (!weapon.IsDestroyed()) return weapon.IsTryEquip(true);
  }
}

void TryEquipWeaponSystem::Update() {
  for (WeaponEntity& weapon : _group.GetEntities()) {
    if (weapon.IsEquipped()) continue;
    WeaponEntity* held = GetEquippedWeapon(_weapons, weapon.Owner()->Uid);
    if (!held) {
      weapon.IsEquipped(true);
    } else if (CanBeUnequipped(*held)) {
      // Only starts the putting away. The new weapon isn't equipped in this step: its request has
      // to last until nothing is held any more.
      held->ReplaceInactiveCountdown(0);
    }
  }
}

// Lets the countdown apply only to a weapon that is fully in hand and idle. A weapon being put
// away is left out, so its sound and effects don't start a second time.
bool InactiveCountdownWeaponSystem::Filter(WeaponEntity& weapon) {
  return weapon.IsEquipped() && !weapon.HasEquipCountdown() && !weapon.HasUnequipCountdown() &&
         !weapon.IsAttacking();
}

void InactiveCountdownWeaponSystem::OnCountdownElapsed(const ecs::InactiveCountdownComponent&,
                                                       WeaponEntity& weapon) {
  const config::WeaponVisualData& visual = VisualOf(weapon);
  media::KelmAudio::Play(media::AudioLayers::SFX, visual.unequipSound.Get());
  weapon.ReplaceUnequipCountdown(visual.unequipDuration);
  // The effects end as the putting away begins, not when its countdown is over.
  PutAwayEffects(weapon, _game, _buffService);
}

void EquipCountdownWeaponSystem::OnCountdownElapsed(const ecs::EquipCountdownComponent&,
                                                    WeaponEntity& weapon) {
  // The service is optional; without it weapons can be equipped but give no buff.
  if (!_buffService || !weapon.HasInfo()) return;
  const foundation::GlobalId buffId = weapon.Info()->Value->equippedBuffId;
  // An empty id stands for a weapon without a buff.
  if (buffId != foundation::GlobalId::Empty) {
    _buffService->Create(weapon.Owner()->Uid, buffId);
  }
}

void EquippingWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    const config::WeaponVisualData& visual = VisualOf(weapon);
    media::KelmAudio::Play(media::AudioLayers::SFX, visual.equipSound.Get());
    // Set before the owner is looked up, so the countdown runs even if there is no owner to show
    // the weapon on.
    weapon.ReplaceEquipCountdown(visual.equipDuration);
    const GameEntity* owner = core::TryGetNotDestroyedEntity(_game, weapon.Owner()->Uid);
    if (!owner) continue;
    if (owner->HasAnimator() && !visual.equipAnimationBool.empty()) {
      owner->Animator()->Value->SetBool(visual.equipAnimationBool, true);
    }
    // An owner without limbs can still hold and use the weapon; there is just nothing to hang a
    // model on.
    if (owner->HasLimbs()) ShowModels(weapon, *owner);
  }
}

void EquippingWeaponSystem::ShowModels(const WeaponEntity& weapon, const GameEntity& owner) {
  const foundation::GlobalId id = weapon.WeaponId()->Value;
  for (const config::WeaponModelVo& setting : VisualOf(weapon).models) {
    const auto& limb = owner.Limbs()->View->GetLimb(setting.limbType);
    // A faulty setting is logged and skipped, so the other models of the weapon still appear.
    if (!setting.model || !limb) {
      engine::LogError(
          engine::Format("[{0}] No model or limb for weapon '{1}'", "EquippingWeaponSystem", id));
      continue;
    }
    // Made through the container and placed under the limb, so that it moves along with it.
    engine::SceneObject& object =
        di::InstantiateTemplate(_container, setting.model, {.parent = &limb->Owner()});
    if (auto* model = object.GetComponent<IWeaponModelView>()) {
      // The id comes before Show, so the view knows its weapon when it appears. A model without
      // this view is left as it was created.
      model->WeaponId(id);
      model->Show();
    }
  }
}

void AddInactiveCountdownWeaponSystem::Execute(const ecs::Entities<WeaponEntity>& weapons) {
  for (WeaponEntity& weapon : weapons) {
    const config::WeaponVisualData& visual = VisualOf(weapon);
    // Other weapons get no delay here and stay in hand until a request for another weapon sets
    // their countdown to 0.
    if (visual.unequipOnInactive) weapon.ReplaceInactiveCountdown(visual.unequipInactiveDelay);
  }
}

BOUND_AS(AutoEquipWeaponSystem, ecs::ISystem)
BOUND_AS(TryEquipWeaponSystem, ecs::ISystem)
BOUND_AS(InactiveCountdownWeaponSystem, ecs::ISystem)
BOUND_AS(EquipCountdownWeaponSystem, ecs::ISystem)
BOUND_AS(UnequipCountdownWeaponSystem, ecs::ISystem)
BOUND_AS(EquippingWeaponSystem, ecs::ISystem)
BOUND_AS(AddInactiveCountdownWeaponSystem, ecs::ISystem)

}  // namespace combat
