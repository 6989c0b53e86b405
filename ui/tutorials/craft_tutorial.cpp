/*
 * Leads the player through crafting what the mission asks for. OnInitialize finds the station and
 * the recipe, and the two stages use them: the first points at the station's panel until the craft
 * window shows, the second at the buttons of the recipe until it is crafted. A stage keeps no
 * state of its own; it looks at the game each time and answers Next or RepeatAt.
 */
#include "ui/tutorials/craft_tutorial.h"

#include "config/mission_type.h"
#include "economy/crafting/crafting.h"
#include "engine/ui/button.h"
#include "presentation/stations/open_craft_panel.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/mission_entity.h"
#include "runtime/core/floating_views.h"
#include "ui/crafting/craft_views.h"
#include "ui/widgets/hurried_timer.h"

namespace ui {

void CraftTutorial::OnInitialize() {
  AStagedTutorial::OnInitialize();
  if (!ValidateMissionType(config::EMissionType::CraftRecipe)) return;
  const ecs::GameEntity* station = economy::FindCraftStation(_game, _stationsBase);
  if (!station) return Fail("No craft station");
  _stationUid = station->Uid()->Value;
  // The first id of the parameters is the recipe, so the list must not be empty.
  _craftId = progression::ReadParams(*Mission().Data()->Value).ids.front();
}

std::vector<CraftTutorial::OnTutorialStageExecute> CraftTutorial::GetStages() {
  return {[this] { return OpenCraftWindow(); }, [this] { return ClickClaim(); }};
}

CraftTutorial::EExecuteState CraftTutorial::OpenCraftWindow() {
  if (_craftView.IsShow()) return EExecuteState::Next;
  const auto* panel =
      core::GetViewByOwnerFirstOrDefault<presentation::OpenCraftStationFloatingUiView>(_floatingUi,
                                                                                       _stationUid);
  // The panel may not be there yet; then null goes in place of a button.
  return RepeatAt({panel ? panel->buttonCraft.Get() : nullptr});
}

CraftTutorial::EExecuteState CraftTutorial::ClickClaim() {
  if (economy::IsCrafted(_crafts, _craftId)) return EExecuteState::Next;
  for (const auto& item : *_craftView.craftItemViewCollection) {
    if (item->Id != _craftId) continue;
    // Passes the buttons for all steps of the order, without deciding here which of them is due.
    return RepeatAt(
        {item->buttonCraft.Get(), item->timer->speedUpFreeBtn.Get(), item->buttonClaim.Get()});
  }
  // The recipe isn't in the list, so there is nothing to point at, but the stage goes on.
  return RepeatAt({});
}

}  // namespace ui
