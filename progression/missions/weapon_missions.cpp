/*
 * Follows two weapon missions, one that raises a weapon to a level and one that finds weapon loot.
 * Initialize has to run first: it looks up what the mission needs, throws when that is absent, and
 * completes at once when the work is already done. Execute then compares the present state with
 * what it last reported and updates the progress. For an upgrade, ShowUpgrade puts the target and
 * price on the mission, and the countdown callbacks swap the price for a timer. For loot,
 * completion waits for the window's close signal.
 */
#include "progression/missions/weapon_missions.h"

#include <cmath>

#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/weapon_loot_base.h"
#include "engine/math.h"
#include "engine/timers.h"
#include "progression/missions/mission_operations.h"
#include "progression/missions/weapon_info_controller.h"
#include "runtime/contexts/weapon_context.h"

namespace progression {

using ecs::GameEntity;
using engine::Bind;

void UpgradeWeaponMission::Initialize() {
  const GameEntity* player = _game.PlayerEntity();
  if (!player) throw MissionInitializationException("No player entity");
  _playerUid = player->Uid()->Value;
  const ecs::WeaponEntity* weapon = _weaponService.GetWeapon(_playerUid, Id());
  if (!weapon || !weapon->HasLevel()) throw MissionInitializationException("Player no weapon");
  const int missing = Params().number - weapon->Level()->Value;
  if (missing <= 0) return Complete();
  // What was missing when the mission began, from the share that is done.
  const float left = 1 - Mission().Progress()->Value;
  // Counts the level-ups already made, so that a resumed mission keeps its scale: with number 5,
  // level 4 and progress 0.75, 1 / 0.25 gives 4 in all. A progress of 1 would divide by zero,
  // hence the fallback to what is missing.
  const float required =
      left > 0 ? static_cast<float>(missing) / left : static_cast<float>(missing);
  _requiredLevelUps = engine::ToInt32(std::nearbyint(required));
  const GameEntity* building =
      _weaponUpgradeService.GetUpgradeBuilding(Id(), weapon->Level()->Value + 1);
  if (building) SetTarget(_game, Mission(), *building);
}

void UpgradeWeaponMission::Execute() {
  const ecs::WeaponEntity* weapon = _weaponService.GetWeapon(_playerUid, Id());
  if (!weapon || !weapon->HasLevel()) return;
  const int level = weapon->Level()->Value;
  // In the same example level 4 gives 4 - 5 + 4 = 3 of 4, and level 5 gives 4 of 4.
  const int levelUps = level - Params().number + _requiredLevelUps;
  if (levelUps == _levelUps) return;
  _levelUps = levelUps;
  UpdateProgress(Mission(), levelUps, _requiredLevelUps);
  // Also completes short of the required level when the next one isn't on offer, since the player
  // could get no further.
  if (!ShowUpgrade(level + 1) || levelUps >= _requiredLevelUps) Complete();
}

bool UpgradeWeaponMission::ShowUpgrade(int nextLevel) {
  GameEntity* building = _weaponUpgradeService.GetUpgradeBuilding(Id(), nextLevel);
  if (!building) return false;
  SetTarget(_game, Mission(), *building);
  const auto* weapon = _weaponUpgradesBase.TryGet(building->PrimaryGlobalId()->Value, Id());
  const config::UpgradeVo* upgrade = weapon ? weapon->TryGet(nextLevel) : nullptr;
  if (!upgrade) return false;
  // True because the level is on offer; price and subscriptions stay as they were.
  if (building->HasCountdown() || building->IsComplete()) return true;
  _durationS = upgrade->durationS;
  Mission().ReplaceRequiredCurrencies(building->Uid()->Value, upgrade->price);
  // Drops the subscriptions made for the previous level, or a countdown would be handled twice.
  subscriptions.Clear();
  subscriptions.Add(
      building->SubscribeCountdown(Bind<&UpgradeWeaponMission::OnCountdown>(this), false));
  subscriptions.Add(building->SubscribeCountdownRemoved(
      Bind<&UpgradeWeaponMission::OnCountdownRemoved>(this), false));
  return true;
}

void UpgradeWeaponMission::OnCountdown(GameEntity&, float seconds) {
  Mission().TryRemoveRequiredCurrencies();
  Mission().ReplaceTimer(seconds, _durationS);
}

void WeaponLootMission::Initialize() {
  GameEntity* loot = GetEntityWithPrimaryGlobalId(_game, Id());
  // Has to come before the throw: missing loot is an error only while no progress was made.
  if (!loot && Mission().Progress()->Value > 0) return Complete();
  if (!loot) throw MissionInitializationException("No weapon loot entity");
  if (!_weaponLootBase.TryGet(Id())) {
    throw MissionInitializationException("No weapon loot settings");
  }
  _loot = ecs::EntityRef(*loot);
  // Who left before he had read about it reads it now.
  if (loot->IsComplete()) return;
  SetTarget(_game, Mission(), *loot);
  UpdateProgress(Mission(), 0, 1);
}

void WeaponLootMission::Execute() {
  const GameEntity* loot = _loot.Get();
  // The exchange is reached only once the loot is complete or gone, so the flag isn't set too
  // early and the steps below run once.
  if ((loot && !loot->IsComplete()) || std::exchange(_isPresented, true)) return;
  // Set before the window closes, so an Initialize that finds this progress and no loot entity
  // completes the mission.
  UpdateProgress(Mission(), 1, 1);
  TryRemoveTarget(Mission());
  const config::WeaponLootVo* weaponLoot = _weaponLootBase.TryGet(Id());
  if (!_weaponInfo || !weaponLoot) return Complete();
  _weaponInfo->SetWeaponInfo(*weaponLoot);
  subscriptions.Add(_weaponInfo->OnCloseWindow().Subscribe([this] { Complete(); }));
  subscriptions.Add(engine::After(weaponLoot->popupDelayS, [this] { _weaponInfo->Open(); }));
}

}  // namespace progression
