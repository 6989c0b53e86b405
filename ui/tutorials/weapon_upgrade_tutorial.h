#pragma once

#include "runtime/contexts/game_entity.h"
#include "runtime/ecs/entity_ref.h"
#include "ui/tutorials/tutorial.h"

namespace combat {
class IWeaponUpgradeService;
}
namespace ecs {
class FloatingUiContext;
}

namespace ui {

// Has a tool made better for the first time. The wait for it is skipped for free.
class WeaponUpgradeTutorial final : public AStagedTutorial {
 public:
  WeaponUpgradeTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                        ecs::FloatingUiContext& floatingUi,
                        combat::IWeaponUpgradeService& weaponUpgradeService)
      : AStagedTutorial(windows, tutorialView),
        _floatingUi(floatingUi),
        _weaponUpgradeService(weaponUpgradeService) {}

 private:
  void OnInitialize() override;
  std::vector<OnTutorialStageExecute> GetStages() override;
  EExecuteState ClickUpgrade();
  EExecuteState ClickSpeedUp();
  EExecuteState ClickClaim();
  // Null when it has none, or is gone itself.
  template <class TView>
  TView* PanelOfBuilding() const;

  ecs::FloatingUiContext& _floatingUi;
  combat::IWeaponUpgradeService& _weaponUpgradeService;
  ecs::EntityRef<ecs::GameEntity> _building;
};

}  // namespace ui
