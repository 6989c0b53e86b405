// What all tutorials share: the window with the finger, and an end that leaves nothing behind.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

#include "config/mission_type.h"
#include "engine/events.h"
#include "progression/tutorials/tutorial.h"
#include "world/ai/task.h"

namespace engine {
class Component;
}

namespace ui {

class IGameWindowController;
class TutorialViewController;

class ATutorial : public progression::ITutorial {
 public:
  ATutorial(IGameWindowController& windows, TutorialViewController& tutorialView)
      : _windows(windows), _tutorialView(tutorialView) {}

  void Initialize(ecs::MissionEntity& mission) final;
  void Execute() override {}
  void Complete() final;

 protected:
  virtual void OnInitialize() = 0;
  virtual void OnComplete() {}

  ecs::MissionEntity& Mission() const { return *_mission; }
  // It ends in the next frame.
  void Finish();
  // Finishes too, and logs why.
  void Fail(const std::string& message);
  // False, and it has failed, when its mission is of another kind.
  bool ValidateMissionType(config::EMissionType expected);

  // At the first of these that is there now, if any; some may be null.
  void PointAt(std::initializer_list<const engine::Component*> buttons);

  engine::SubscriptionSet subscriptions;

 private:
  IGameWindowController& _windows;
  TutorialViewController& _tutorialView;
  ecs::MissionEntity* _mission = nullptr;  // which owns this
};

// Leads through stages, each of which says in every frame whether the next one comes. They look at
// the world, not at clicks: so it doesn't matter how the player gets on.
class AStagedTutorial : public ATutorial {
 public:
  using ATutorial::ATutorial;
  void Execute() final;

 protected:
  using EExecuteState = world::EExecuteState;
  using OnTutorialStageExecute = std::function<EExecuteState()>;

  // Overrides call the base first.
  void OnInitialize() override;
  // Asked once.
  virtual std::vector<OnTutorialStageExecute> GetStages() = 0;

  // Points, and stays at this stage.
  EExecuteState RepeatAt(std::initializer_list<const engine::Component*> buttons);

 private:
  std::vector<OnTutorialStageExecute> _stages;
};

}  // namespace ui
