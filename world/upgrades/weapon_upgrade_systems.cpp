/*
 * Prepares upgrade buildings and weapon pickups in a location, then handles buying a building, the
 * end of its countdown and the taking of a pickup. The systems don't call each other; they pass
 * work on through flags and components of the shared game entities. For a building, a price with
 * the locked flag admits the purchase, and a removed countdown leads to completion. For a pickup,
 * the complete flag set on taking it is what the next initialization reads to give back a missing
 * weapon.
 */
#include "world/upgrades/weapon_upgrade_systems.h"

#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/weapon_loot_base.h"
#include "config/weapons_base.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/buildings.h"
#include "world/location/location_view.h"

namespace world {

using ecs::GameEntity;
using services::AnalyticEvents;

void WeaponUpgradeInitializeSystem::Initialize() {
  for (IWeaponUpgradeView* view : _locationViewHolder.Value()->All<IWeaponUpgradeView>()) {
    const config::WeaponUpgradesVo* config = _weaponUpgradesBase.TryGetUpgrades(view->Id());
    if (!config) {
      LogUnknownBuilding("WeaponUpgradesVo", *view);
      continue;
    }
    GameEntity& building = FindOrCreateEntity(_game, *view);
    // An entity that counts as loaded keeps its own lock state; locking it here would put a bought
    // building up for sale again.
    if (!building.IsLoaded()) building.IsLocked(true);
    // Producing is derived from the countdown, so the two agree whatever the flag held before.
    building.IsProducing(building.HasCountdown());
    core::Initialize(view->Present(), building, _game);
    // Only a locked building gets a price, because the buying system selects its candidates by
    // that component.
    if (building.IsLocked()) building.ReplacePrice(config->price);
    building.IsIgnoreInteracting(building.IsLocked());
  }
}

void BuyWeaponUpgradeSystem::OnCurrencySubtracted(GameEntity& building) {
  const auto* view = core::GetLinkableAs<IWeaponUpgradeView>(building);
  // A missing view or zone skips only this flag; the purchase itself still goes through.
  if (GameEntity* zone = view ? view->BuyZone() : nullptr) zone->IsCurrencyDropActive(false);
  // Without a price the building leaves the buying system's matcher, so it can't be charged twice.
  building.RemovePrice();
  building.IsIgnoreInteracting(false);
  building.IsLocked(false);
  const auto* config = _weaponUpgradesBase.TryGetUpgrades(building.PrimaryGlobalId()->Value);
  if (config) AnalyticEvents::BuildingBuilt(config->name);
}

void WeaponUpgradeCompleteSystem::Execute(const ecs::Entities<GameEntity>& buildings) {
  for (GameEntity& building : buildings) {
    building.IsComplete(true);
    building.IsProducing(false);
    combat::WeaponUpgradeInfo info;
    // Completion is already set at this point, so a building without upgrade info misses only the
    // analytics event.
    if (!_weaponUpgradeService.HasUpgrade(building, info)) continue;
    AnalyticEvents::WeaponUpgrade(
        _weaponUpgradesBase.GetUpgrades(building.PrimaryGlobalId()->Value).name,
        services::ECraftAction::completed, _weaponsBase.GetWeapon(info.WeaponId).name,
        info.Upgrade.level);
  }
}

void WeaponLootInitializeSystem::Initialize() {
  const GameEntity* player = _game.PlayerEntity();
  for (IWeaponLootView* view : _locationViewHolder.Value()->All<IWeaponLootView>()) {
    const config::WeaponLootVo* config = FindConfig(_weaponLootBase, *view);
    if (!config) continue;
    GameEntity& loot = FindOrCreateEntity(_game, *view);
    if (loot.IsComplete()) {
      loot.IsIgnoreInteracting(true);
      // Without a player entity nothing is given back, but the pickup is still initialized below.
      if (player && !_weaponService.GetWeapon(player->Uid()->Value, config->weaponId)) {
        combat::CreateWeapon(_weapons, config->weaponId, config->level, player->Uid()->Value);
      }
    }
    core::Initialize(view->Present(), loot, _game);
  }
}

void WeaponLootInteractingProcessor::OnInteracting(GameEntity& interactable,
                                                   GameEntity& interactor) {
  const config::WeaponLootVo* loot = _weaponLootBase.TryGet(interactable.PrimaryGlobalId()->Value);
  if (!loot) return;
  const core::Uid owner = interactor.Uid()->Value;
  ecs::WeaponEntity* own = _weaponService.GetWeapon(owner, loot->weaponId);
  if (!own) {
    combat::CreateWeapon(_weapons, loot->weaponId, loot->level, owner);
  } else if (own->Level()->Value < loot->level) {
    combat::ReplaceByLevel(*own, loot->level, _weapons, _game, _buffService);
  }
  // The pickup is used up even if the owner's weapon was already as good.
  interactable.IsComplete(true);
  interactable.IsRemoveInteract(true);
  interactable.IsIgnoreInteracting(true);
}

BOUND_AS(WeaponUpgradeInitializeSystem, ecs::ISystem)
BOUND_AS(BuyWeaponUpgradeSystem, ecs::ISystem)
BOUND_AS(WeaponUpgradeCompleteSystem, ecs::ISystem)
BOUND_AS(WeaponLootInitializeSystem, ecs::ISystem)
BOUND_AS(WeaponLootInteractingProcessor, IInteractingProcessor)

}  // namespace world
