// While nothing happens, the game leaves the memory alone.
#include <gmock/gmock.h>

#include "benchmarks/allocations.h"
#include "combat/weapons/weapon_operations.h"
#include "config/design_text.h"
#include "engine/application.h"
#include "engine/display.h"
#include "engine/input.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/ui/rect_transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "ui/tutorials/tutorial_window.h"

namespace {

struct QuietFrameTest : testing::Test {
  // Also used just to let frames pass, with the count ignored.
  uint64_t AllocatedIn(int frames) {
    const uint64_t before = bench::OwnAllocations();
    for (int i = 0; i < frames; ++i) app.Step(0.05f);
    return bench::OwnAllocations() - before;
  }
  // Names the first place that allocates, so a failure shows where to look. An empty text means
  // that nothing did.
  std::string AllocatorIn(int frames) {
    return bench::FirstAllocationIn([&] {
      for (int i = 0; i < frames; ++i) app.Step(0.05f);
    });
  }
  // To a moment from which on nothing is saved for more than four seconds.
  void RunUntilSaved() {
    // In a game at rest the first frame that allocates is taken for a save. One must come within
    // 110 frames, or 5.5 seconds, as saves are about five seconds apart.
    for (int frame = 0; AllocatedIn(1) == 0; ++frame) ASSERT_LT(frame, 110);
    // Lets the save finish. The 80 frames measured afterwards take 4 seconds and so end before the
    // next one.
    AllocatedIn(8);
  }

  TemporaryFolder folder;
  engine::LogCapture log;
  engine::Application app{{.dataFolder = folder.path}};
};

TEST_F(QuietFrameTest, AllocatesNothing) {
  StartGameIn("Yard");
  // Twenty seconds, in which whatever is created only once after the start has been created.
  AllocatedIn(400);
  RunUntilSaved();
  EXPECT_EQ(AllocatorIn(80), "");
  engine::Input::Source([](std::vector<engine::InputEvent>& events) {
    events.push_back({engine::InputEvent::Type::TouchDown, {360, 300}});
  });
  AllocatedIn(1);
  // The source has sent a touch and no release. Taking it away after one frame leaves the finger
  // down without further events.
  engine::Input::Source({});
  RunUntilSaved();
  EXPECT_EQ(AllocatorIn(80), "") << "a thumb rests on the screen";
}

TEST_F(QuietFrameTest, AllocatesNothingWithJunkAboutAndAFingerThatPoints) {
  StartGameIn("Yard");
  AllocatedIn(400);
  engine::Scene& game = *engine::FindScene("Game");
  auto& contexts = di::GetSceneContainer(game).Resolve<ecs::Contexts>();
  combat::CreateWeapon(contexts.Weapon(), config::IdNamed("crowbar"), 1,
                       contexts.Game().PlayerEntity()->Uid()->Value);
  // The finger comes for who has taken his first step.
  engine::PlayInputFile("0.1 drag 50% 30% 50% 20% 0.2");
  AllocatedIn(400);
  engine::Input::Source({});
  RunUntilSaved();
  // Without the finger on the screen the measurement below would prove nothing about it.
  ASSERT_TRUE(game.FindComponent<ui::TutorialView>()->rootFinger->Owner().ActiveInHierarchy());
  EXPECT_EQ(AllocatorIn(80), "");
}

TEST_F(QuietFrameTest, IsDrawnWithoutAllocating) {
  std::unique_ptr<engine::Display> display;
  try {
    display = engine::Display::Offscreen({180, 320});
  } catch (const engine::DisplayError& error) {
    GTEST_SKIP() << error.what();
  }
  // Not needed while the game loads and settles, so drawing stays off until the measurement is
  // near.
  display->Drawing(false);
  StartGameIn("Yard");
  AllocatedIn(400);
  RunUntilSaved();
  display->Drawing(true);
  // The first frames drawn may still set things up. Together with the 20 measured ones they take
  // 1.25 seconds, well within the pause between saves.
  AllocatedIn(5);
  EXPECT_EQ(AllocatorIn(20), "");
}

}  // namespace
