// Tutorials about the panel that shows the mission. Each ends with the tap that it asks for.
#pragma once

#include "ui/tutorials/tutorial.h"

namespace ui {

class JoystickTutorialController;
class MissionView;

// A tap on the mission shows where it is.
class ShowMissionTutorial : public ATutorial {
 public:
  ShowMissionTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                      MissionView& missionView)
      : ATutorial(windows, tutorialView), _missionView(missionView) {}
  void Execute() override;

 protected:
  void OnInitialize() final;

  MissionView& _missionView;
};

// The same for the first mission of all, where the panel itself is still new. The player learns to
// walk before.
class ShowFirstTutorial final : public ShowMissionTutorial {
 public:
  ShowFirstTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                    MissionView& missionView, JoystickTutorialController& joystickTutorial)
      : ShowMissionTutorial(windows, tutorialView, missionView),
        _joystickTutorial(joystickTutorial) {}
  void Execute() override;

 private:
  void OnComplete() override;

  JoystickTutorialController& _joystickTutorial;
};

// A tap on what is missing shows where it is found.
class ShowMissionResourceTutorial final : public ATutorial {
 public:
  ShowMissionResourceTutorial(IGameWindowController& windows, TutorialViewController& tutorialView,
                              MissionView& missionView)
      : ATutorial(windows, tutorialView), _missionView(missionView) {}
  void Execute() override;

 private:
  void OnInitialize() override;

  MissionView& _missionView;
};

}  // namespace ui
