// A mission's tutorial begins when the mission is shown, and ends with it at the latest. One that
// the player left by quitting doesn't come back.
#pragma once

#include "runtime/contexts/mission_context.h"
#include "runtime/ecs/reactive_system.h"

namespace progression {

class ITutorialFactory;

class InitializeTutorialMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  InitializeTutorialMissionSystem(ecs::MissionContext& missions, ITutorialFactory& tutorialFactory)
      : ReactiveSystem(missions, {ecs::MissionMatcher::ShowUi().Added()}),
        _missions(missions),
        _tutorialFactory(tutorialFactory) {}

 private:
  bool Filter(ecs::MissionEntity& mission) override;
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  ecs::MissionContext& _missions;
  ITutorialFactory& _tutorialFactory;
};

class ExecuteTutorialMissionSystem final : public ecs::IUpdateSystem {
 public:
  explicit ExecuteTutorialMissionSystem(ecs::MissionContext& missions)
      : _taught(missions.GetGroup(ecs::MissionMatcher::Tutorial())) {}
  void Update() override;

 private:
  ecs::Group<ecs::MissionEntity>& _taught;
};

class CompleteTutorialMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  explicit CompleteTutorialMissionSystem(ecs::MissionContext& missions)
      : ReactiveSystem(missions, {ecs::MissionMatcher::TutorialComplete().Added()}),
        _missions(missions) {}

 private:
  // Also when its mission goes in the same frame.
  bool Filter(ecs::MissionEntity& mission) override { return mission.HasTutorial(); }
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  ecs::MissionContext& _missions;
};

// Ends those that go with their mission, or with the game when it starts over.
class AutoCompleteTutorialMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity>,
                                                public ecs::ITearDownSystem {
 public:
  explicit AutoCompleteTutorialMissionSystem(ecs::MissionContext& missions)
      : ReactiveSystem(missions, {ecs::MissionMatcher::Destroyed().Added()}),
        _missions(missions),
        _taught(missions.GetGroup(ecs::MissionMatcher::Tutorial())) {}
  void TearDown() override;

 private:
  bool Filter(ecs::MissionEntity& mission) override { return mission.HasTutorial(); }
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  ecs::MissionContext& _missions;
  ecs::Group<ecs::MissionEntity>& _taught;
};

}  // namespace progression
