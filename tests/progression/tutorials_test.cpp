// When tutorials begin and end, whoever they are.
#include <gmock/gmock.h>

#include "config/missions_base.h"
#include "config/tutorial_id.h"
#include "engine/application.h"
#include "engine/log.h"
#include "progression/tutorials/tutorial.h"
#include "progression/tutorials/tutorial_systems.h"
#include "runtime/contexts/mission_systems.h"

namespace progression {
namespace {

using ecs::MissionEntity;

// The fixture is also the factory. Each Tutorial writes "begin ", "go " and "end " into the told
// of the fixture, which can still be read after the mission and its tutorial are gone.
struct TutorialSystemsTest : testing::Test, ITutorialFactory {
  struct Tutorial final : ITutorial {
    explicit Tutorial(std::string& told) : told(told) {}
    void Initialize(MissionEntity&) override { told += "begin "; }
    void Execute() override { told += "go "; }
    void Complete() override { told += "end "; }
    std::string& told;
  };

  std::unique_ptr<ITutorial> Create(config::ETutorialId id) override {
    if (id != config::ETutorialId::TutorialFirst) return nullptr;
    return std::make_unique<Tutorial>(told);
  }

  MissionEntity& Add(config::ETutorialId id, bool isLoaded = false) {
    MissionEntity& mission = missions.CreateEntity();
    mission.AddData(std::make_shared<const config::MissionVo>(config::MissionVo{.tutorialId = id}));
    mission.IsLoaded(isLoaded);
    mission.IsShowUi(true);
    return mission;
  }
  // The two that end tutorials run first, so the Frame in which one ends has no "go " after the
  // "end ". The cleanup runs last, so that they still see a mission flagged as destroyed.
  void Frame() {
    complete.Update();
    autoComplete.Update();
    initialize.Update();
    execute.Update();
    cleanup.Cleanup();
  }

  engine::Application app;
  engine::LogCapture log;
  ecs::MissionContext missions;
  std::string told;
  CompleteTutorialMissionSystem complete{missions};
  AutoCompleteTutorialMissionSystem autoComplete{missions};
  InitializeTutorialMissionSystem initialize{missions, *this};
  ExecuteTutorialMissionSystem execute{missions};
  ecs::MissionCleanupSystems cleanup{missions};
};

TEST_F(TutorialSystemsTest, EachEndsOnce) {
  using End = void (*)(MissionEntity&);
  // A tutorial ends when it is marked complete or when its mission is destroyed, and both at once
  // must still give a single "end ".
  const End ends[] = {
      [](MissionEntity& mission) { mission.IsTutorialComplete(true); },
      [](MissionEntity& mission) { mission.IsDestroyed(true); },
      // It was done, and its mission went before anybody looked.
      [](MissionEntity& mission) {
        mission.IsTutorialComplete(true);
        mission.IsDestroyed(true);
      },
  };
  for (const End end : ends) {
    MissionEntity& mission = Add(config::ETutorialId::TutorialFirst);
    Frame();
    EXPECT_TRUE(missions.IsTutorialActive());
    end(mission);
    // The first Frame tells the end, the second shows that it isn't told again.
    Frame();
    Frame();
    EXPECT_EQ(std::exchange(told, ""), "begin go end ");
    EXPECT_FALSE(missions.IsTutorialActive());
    // The first of the ends leaves its mission alive, and it must not reach the next round.
    missions.DestroyAllEntities();
  }
}

TEST_F(TutorialSystemsTest, OnlyNewMissionsTeach) {
  // With IsLoaded set the tutorial isn't begun at all, though the mission is otherwise like those
  // in the test above.
  Add(config::ETutorialId::TutorialFirst, true);
  Frame();
  EXPECT_EQ(told, "");
  EXPECT_FALSE(missions.IsTutorialActive());
}

TEST_F(TutorialSystemsTest, AnUnknownOneIsToldAndChangesNothing) {
  Add(config::ETutorialId(99));
  Frame();
  EXPECT_EQ(log.Errors("[InitializeTutorialMissionSystem] No tutorial '99'"), 1);
  EXPECT_FALSE(missions.IsTutorialActive());
}

}  // namespace
}  // namespace progression
