/*
 * Leads the player through furnishing the slot that the mission names. OnInitialize looks the slot
 * up by its id, and three stages follow: open the window, order, unpack. Their progress is read
 * from the slot itself: a blueprint id ends the first two, completeness the last. So a stage that
 * is already done is passed over at once.
 */
#include "ui/tutorials/decor_tutorial.h"

#include "config/mission_type.h"
#include "engine/ui/button.h"
#include "presentation/decor/decor_panels.h"
#include "progression/missions/mission.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_entity.h"
#include "runtime/core/floating_views.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/widgets/hurried_timer.h"

namespace ui {

void DecorTutorial::OnInitialize() {
  AStagedTutorial::OnInitialize();
  if (!ValidateMissionType(config::EMissionType::PlaceDecorInSlot)) return;
  const auto id = progression::ReadParams(*Mission().Data()->Value).ids.front();
  ecs::GameEntity* slot = GetEntityWithPrimaryGlobalId(_game, id);
  // Fails by name of the id, as a mission may point to a slot that this game doesn't have.
  if (!slot) return Fail(engine::Format("No decor slot with id: {0}", id));
  _slot = ecs::EntityRef(*slot);
}

std::vector<DecorTutorial::OnTutorialStageExecute> DecorTutorial::GetStages() {
  return {[this] { return OpenDecorWindow(); }, [this] { return OrderDecor(); },
          [this] { return UnpackDecor(); }};
}

DecorTutorial::EExecuteState DecorTutorial::OpenDecorWindow() {
  const ecs::GameEntity* slot = _slot.Get();
  // A slot that is gone ends this stage, and the later ones likewise, so the tutorial can't wait
  // for it forever. With a blueprint the window isn't needed any more.
  if (!slot || slot->HasBlueprintId() || _decorView.IsShow()) return EExecuteState::Next;
  const auto* panel =
      core::GetViewByOwnerFirstOrDefault<presentation::OpenDecorChooseFloatingUiView>(
          _floatingUi, slot->Uid()->Value);
  return RepeatAt({panel ? panel->chooseBtn.Get() : nullptr});
}

DecorTutorial::EExecuteState DecorTutorial::OrderDecor() {
  const ecs::GameEntity* slot = _slot.Get();
  if (!slot || slot->HasBlueprintId()) return EExecuteState::Next;
  // Either button can lead to the order; the stage ends only when the slot has its blueprint.
  return RepeatAt({_decorView.buttonOrder.Get(), _decorView.buttonBuyOrder.Get()});
}

DecorTutorial::EExecuteState DecorTutorial::UnpackDecor() {
  const ecs::GameEntity* slot = _slot.Get();
  if (!slot || slot->IsComplete()) return EExecuteState::Next;
  const auto* panel = core::GetViewByOwnerFirstOrDefault<presentation::DecorTimerFloatingUi>(
      _floatingUi, slot->Uid()->Value);
  // The timer's panel may be missing for a while; the stage waits without pointing anywhere.
  if (!panel) return RepeatAt({});
  return RepeatAt({panel->timer->speedUpFreeBtn.Get(), panel->unpackBtn.Get()});
}

}  // namespace ui
