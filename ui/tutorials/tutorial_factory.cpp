/*
 * Turns a tutorial id into a new tutorial that the caller owns. The container constructs each
 * class and supplies its constructor's arguments, so this code needs to know only which class
 * belongs to which id. The result isn't started yet: it still needs Initialize with its mission.
 */
#include "ui/tutorials/tutorial_factory.h"

#include "combat/weapons/weapon_upgrade_service.h"
#include "config/stations_base.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "ui/crafting/craft_window.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/game/game_window_controller.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/tutorials/craft_tutorial.h"
#include "ui/tutorials/decor_tutorial.h"
#include "ui/tutorials/mission_panel_tutorials.h"
#include "ui/tutorials/tutorial_window.h"
#include "ui/tutorials/weapon_upgrade_tutorial.h"

namespace ui {

std::unique_ptr<progression::ITutorial> TutorialFactory::Create(config::ETutorialId id) {
  using enum config::ETutorialId;
  // There is no default case, so a compiler can warn when a new id is left out.
  switch (id) {
    case TutorialFirst:
      return _container.Construct<ShowFirstTutorial>();
    case TutorialMission:
      return _container.Construct<ShowMissionTutorial>();
    case TutorialWeaponUpgradeClaim:
      return _container.Construct<WeaponUpgradeTutorial>();
    case TutorialCraft:
      return _container.Construct<CraftTutorial>();
    case TutorialDecor:
      return _container.Construct<DecorTutorial>();
    case TutorialMissionResource:
      return _container.Construct<ShowMissionResourceTutorial>();
    case None:
      break;
  }
  // Reached for None and for a value without a case; callers have to expect null.
  return nullptr;
}

BOUND_AS(TutorialFactory, progression::ITutorialFactory)

}  // namespace ui
