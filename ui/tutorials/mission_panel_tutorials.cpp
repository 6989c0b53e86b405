/*
 * Points at parts of the mission panel and finishes with a tap on them. OnInitialize subscribes to
 * the buttons, and Execute chooses what to point at from the present state, or nothing at all. The
 * first mission's tutorial adds a background and waits until the hint for walking is gone.
 */
#include "ui/tutorials/mission_panel_tutorials.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "runtime/contexts/mission_entity.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/tutorials/joystick_tutorial_controller.h"

namespace ui {

void ShowMissionTutorial::OnInitialize() {
  subscriptions.Add(_missionView.buttonFlyToTarget->OnClick().Subscribe([this] { Finish(); }));
}

void ShowMissionTutorial::Execute() {
  // What is done leads nowhere any more.
  if (Mission().HasTargetTransform()) return PointAt({_missionView.icon.Get()});
  PointAt({});
}

void ShowFirstTutorial::Execute() {
  const bool canWalk = !_joystickTutorial.IsShown();
  _missionView.tutorialBackgroundGo->SetActive(canWalk);
  if (canWalk) return ShowMissionTutorial::Execute();
  PointAt({});
}

void ShowFirstTutorial::OnComplete() {
  // Execute may have left the background on, so it is put away here.
  _missionView.tutorialBackgroundGo->SetActive(false);
}

void ShowMissionResourceTutorial::OnInitialize() {
  // The panel was told first: it has a button for each of them now.
  const auto listen = [this](ecs::MissionEntity&, core::Uid, const auto&) {
    // Runs over the whole collection at each call, as the buttons belong to its present items.
    for (const auto& item : *_missionView.requiredCurrenciesView->collection) {
      subscriptions.Add(item->pingCurrencyBtn->OnClick().Subscribe([this] { Finish(); }));
    }
  };
  subscriptions.Add(Mission().SubscribeRequiredCurrencies(listen, true));
}

void ShowMissionResourceTutorial::Execute() {
  for (const auto& item : *_missionView.requiredCurrenciesView->collection) {
    // Only the first currency that isn't at zero is pointed at, though a tap on another one
    // finishes too.
    if (!item->IsZero()) return PointAt({item->pingCurrencyBtn.Get()});
  }
  PointAt({});
}

}  // namespace ui
