/*
 * Runs a tutorial from set-up to clean-up: Initialize opens the finger's window, and Complete
 * drops what that and the tutorial left behind. Finish and Fail clean up nothing themselves; they
 * only mark the mission, so Complete has to be called afterwards. A staged tutorial runs one stage
 * per Execute and keeps its position on the mission.
 */
#include "ui/tutorials/tutorial.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/text.h"
#include "runtime/contexts/mission_entity.h"
#include "ui/game/game_window_controller.h"
#include "ui/tutorials/tutorial_window.h"

namespace ui {

void ATutorial::Initialize(ecs::MissionEntity& mission) {
  _mission = &mission;
  _windows.Open<TutorialWindow>();
  // Comes last, so that a derived class can already use the mission, and fail on it.
  OnInitialize();
}

void ATutorial::Complete() {
  OnComplete();
  subscriptions.Clear();
  _tutorialView.HideFinger();
  _windows.Close<TutorialWindow>();
}

void ATutorial::Finish() {
  _mission->IsTutorialComplete(true);
}

void ATutorial::Fail(const std::string& message) {
  engine::LogError(engine::Format("[{0}] {1}", engine::TypeName(typeid(*this)), message));
  Finish();
}

bool ATutorial::ValidateMissionType(config::EMissionType expected) {
  if (_mission->Type()->Value == expected) return true;
  Fail(engine::Format("this tutorial work with {0} mission type only", expected));
  return false;
}

void ATutorial::PointAt(std::initializer_list<const engine::Component*> buttons) {
  const auto first = std::ranges::find_if(
      buttons, [](const engine::Component* button) { return button && button->IsActive(); });
  if (first == buttons.end()) return _tutorialView.HideFinger();
  _tutorialView.ShowFinger(**first);
}

void AStagedTutorial::OnInitialize() {
  _stages = GetStages();
  Mission().AddTutorialStageIndex(0);
}

void AStagedTutorial::Execute() {
  // In place: nobody listens to it.
  int& index = Mission().TutorialStageIndex()->Value;
  // The index may equal the count: with three stages, 0 to 2 run and 3 finishes.
  if (index >= static_cast<int>(_stages.size())) return Finish();
  switch (_stages[static_cast<size_t>(index)]()) {
    case EExecuteState::Repeat:
      return;
    case EExecuteState::Next:
      // The next stage isn't run at once but at the next Execute.
      ++index;
      return;
    case EExecuteState::Reset:
      index = 0;
      return;
  }
  throw std::out_of_range("No such state of a tutorial's stage");
}

AStagedTutorial::EExecuteState AStagedTutorial::RepeatAt(
    std::initializer_list<const engine::Component*> buttons) {
  PointAt(buttons);
  return EExecuteState::Repeat;
}

}  // namespace ui
