/*
 * Leads the player through a weapon's first upgrade: start it, speed it up, claim it. Set-up finds
 * the building that does the upgrade, and the stages then read that building's state to decide
 * whether to point at a button of its floating panel or to move on. If the building is gone, each
 * stage passes, so the tutorial ends instead of waiting forever.
 */
#include "ui/tutorials/weapon_upgrade_tutorial.h"

#include "combat/weapons/weapon_upgrade_service.h"
#include "config/mission_type.h"
#include "engine/ui/button.h"
#include "presentation/upgrades/weapon_upgrade_panels.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/mission_entity.h"
#include "runtime/core/floating_views.h"
#include "ui/widgets/hurried_timer.h"

namespace ui {

using presentation::WeaponUpgradeFloatingUiView;
using presentation::WeaponUpgradeTimerFloatingUiView;

void WeaponUpgradeTutorial::OnInitialize() {
  constexpr int FirstUpgrade = 2;
  // Builds the stages before _building is set. That works because they capture only this and look
  // the building up when they run.
  AStagedTutorial::OnInitialize();
  if (!ValidateMissionType(config::EMissionType::UpgradeWeapon)) return;
  // The list must hold at least one id, as front() needs an element.
  const auto weaponId = progression::ReadParams(*Mission().Data()->Value).ids.front();
  ecs::GameEntity* building = _weaponUpgradeService.GetUpgradeBuilding(weaponId, FirstUpgrade);
  if (!building) return Fail(engine::Format("No building upgrades weapon {0}", weaponId));
  _building = ecs::EntityRef(*building);
}

std::vector<WeaponUpgradeTutorial::OnTutorialStageExecute> WeaponUpgradeTutorial::GetStages() {
  return {[this] { return ClickUpgrade(); }, [this] { return ClickSpeedUp(); },
          [this] { return ClickClaim(); }};
}

template <class TView>
TView* WeaponUpgradeTutorial::PanelOfBuilding() const {
  const ecs::GameEntity* building = _building.Get();
  return building ? core::GetViewByOwnerFirstOrDefault<TView>(_floatingUi, building->Uid()->Value)
                  : nullptr;
}

WeaponUpgradeTutorial::EExecuteState WeaponUpgradeTutorial::ClickUpgrade() {
  const ecs::GameEntity* building = _building.Get();
  // Neither counting down nor complete means not started. In either other state there is nothing
  // left to press here.
  if (building && !building->HasCountdown() && !building->IsComplete()) {
    const auto* panel = PanelOfBuilding<WeaponUpgradeFloatingUiView>();
    // Without a panel the finger hides, but the stage stays until the upgrade starts.
    return RepeatAt({panel ? panel->upgradeBtn.Get() : nullptr});
  }
  return EExecuteState::Next;
}

WeaponUpgradeTutorial::EExecuteState WeaponUpgradeTutorial::ClickSpeedUp() {
  const ecs::GameEntity* building = _building.Get();
  if (building && !building->IsComplete()) {
    const auto* panel = PanelOfBuilding<WeaponUpgradeTimerFloatingUiView>();
    return RepeatAt({panel ? panel->timer->speedUpFreeBtn.Get() : nullptr});
  }
  return EExecuteState::Next;
}

WeaponUpgradeTutorial::EExecuteState WeaponUpgradeTutorial::ClickClaim() {
  const ecs::GameEntity* building = _building.Get();
  // Passes as soon as the building no longer counts as complete.
  if (!building || !building->IsComplete()) return EExecuteState::Next;
  const auto* panel = PanelOfBuilding<WeaponUpgradeTimerFloatingUiView>();
  return RepeatAt({panel ? panel->claimBtn.Get() : nullptr});
}

}  // namespace ui
