/*
 * Runs a mission's tutorial from the moment the mission is shown until it is finished, destroyed
 * or torn down. The Tutorial component ties the systems together: the first adds it, the second
 * executes what it holds, and the last two hand it to End. They also keep the context's
 * IsTutorialActive flag up to date.
 */
#include "progression/tutorials/tutorial_systems.h"

#include "config/missions_base.h"
#include "engine/log.h"
#include "progression/tutorials/tutorial.h"
#include "runtime/di/binding.h"

namespace progression {

using ecs::MissionEntity;

namespace {

// The local pointer keeps the tutorial alive after its component is removed. With the component
// gone, both completing systems filter the mission out, so Complete isn't called a second time.
void End(MissionEntity& mission, ecs::MissionContext& missions) {
  missions.IsTutorialActive(false);
  const std::shared_ptr<ITutorial> tutorial = mission.Tutorial()->Value;
  mission.RemoveTutorial();
  tutorial->Complete();
}

}  // namespace

bool InitializeTutorialMissionSystem::Filter(MissionEntity& mission) {
  // Loaded missions are turned away here, which keeps a tutorial from starting again after the
  // player has quit.
  return ReactiveSystem::Filter(mission) && !mission.IsComplete() &&
         !mission.IsTutorialComplete() && !mission.IsLoaded() &&
         mission.Data()->Value->HasTutorial();
}

void InitializeTutorialMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (MissionEntity& mission : entities) {
    const config::MissionVo& missionVo = *mission.Data()->Value;
    const std::shared_ptr<ITutorial> tutorial = _tutorialFactory.Create(missionVo.tutorialId);
    if (!tutorial) {
      engine::LogError(engine::Format("[{0}] No tutorial '{1}' for mission '{2}'",
                                      "InitializeTutorialMissionSystem", missionVo.tutorialId,
                                      missionVo.name));
      // The mission goes on without the component, so the other systems never meet a null
      // tutorial.
      continue;
    }
    // Component and flag come before Initialize, so a tutorial that completes right there can
    // still be found and ended.
    mission.AddTutorial(tutorial);
    _missions.IsTutorialActive(true);
    tutorial->Initialize(mission);
  }
}

void ExecuteTutorialMissionSystem::Update() {
  for (MissionEntity& mission : _taught.GetEntities()) {
    if (!mission.IsTutorialComplete()) mission.Tutorial()->Value->Execute();
  }
}

void CompleteTutorialMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (MissionEntity& mission : entities) End(mission, _missions);
}

void AutoCompleteTutorialMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (MissionEntity& mission : entities) End(mission, _missions);
}

void AutoCompleteTutorialMissionSystem::TearDown() {
  for (MissionEntity& mission : _taught.GetEntities()) End(mission, _missions);
}

BOUND_AS(InitializeTutorialMissionSystem, ecs::ISystem)
BOUND_AS(ExecuteTutorialMissionSystem, ecs::ISystem)
BOUND_AS(CompleteTutorialMissionSystem, ecs::ISystem)
BOUND_AS(AutoCompleteTutorialMissionSystem, ecs::ISystem)

}  // namespace progression
