/*
 * Checks the steps from which the start of the game is put together: chains, parallel steps,
 * waits, scene nodes and patches for older saves. A step gets a callback and calls it when it is
 * done. Steps that finish at once let the next one begin within the same call, while waiting steps
 * go on only when the application is stepped. The tests therefore note what ran in one shared
 * string and count the frames until a certain note appears.
 */
#include "shell/startup/process.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/time.h"
#include "persistence/states/state_daos.h"
#include "shell/startup/action_nodes.h"
#include "shell/startup/patcher_service.h"
#include "shell/startup/scene_processes.h"
#include "shell/startup/wait_processes.h"
#include "tests/persistence/temporary_data_folder.h"

namespace shell {
namespace {

struct ProcessTest : testing::Test {
  engine::Application app;
  engine::LogCapture log;
  std::string calls;

  // The function keeps a pointer to the fixture and to the text itself, so it is meant for
  // literals and must not outlive the test.
  std::function<void()> Note(const char* what) {
    return [this, what] { calls += what; };
  }
  // Frames of a tenth of a second until this was noted.
  int FramesUntil(std::string_view what) {
    int frames = 0;
    for (; !calls.ends_with(what) && frames < 1000; ++frames) app.Step(0.1f);
    return frames;
  }
};

struct Silent final : IProcess {
  void Do(std::function<void()> complete) override { complete(); }
};

TEST_F(ProcessTest, StepsFollowEachOtherAndProgressIsTheirMean) {
  ProgressProcessor chain;
  chain.Add<Silent>()
      .AddProcessCondition(std::make_unique<ActionProcess>(Note("never")), [] { return false; })
      .AddProcessCondition(std::make_unique<ActionProcess>(Note("a")), [] { return true; })
      .Add<ScheduleIntervalFrameProcess>(EFrameType::Update, 5)
      .AddAction([&] { chain.AddAction(Note("late")); })
      .Add<ScheduleDelayProcess>(0.95f)
      .AddAction(Note("b"));
  EXPECT_EQ(chain.Progress(), 0);
  chain.Do(Note("!"));
  EXPECT_EQ(calls, "a");
  // Five steps count: "a", the five ticks, the adding action, the delay and "b". The silent step
  // has no progress and the skipped one is left out. After one of five ticks the sum is 1.2.
  EXPECT_FLOAT_EQ(chain.Progress(), 1.0f / 5);
  app.Step(0.1f);
  EXPECT_FLOAT_EQ(chain.Progress(), 1.2f / 5);
  // Five ticks, then the first frame at or after the given time.
  EXPECT_EQ(FramesUntil("!"), 4 + 10);
  EXPECT_EQ(calls, "ablate!");
  EXPECT_EQ(chain.Progress(), 1);
}

TEST_F(ProcessTest, ParallelStepsStartTogetherAndEndWithTheLast) {
  auto slow = std::make_unique<ProgressProcessor>();
  slow->AddAction(Note("slow ")).Add<ScheduleIntervalFrameProcess>(EFrameType::EndOfFrame, 3);
  ParallelProcess parallel(std::move(slow), std::make_unique<ActionProcess>(Note("fast ")),
                           std::make_unique<Silent>());
  parallel.Do(Note("!"));
  EXPECT_EQ(calls, "slow fast ");
  // The slow chain has done one of its two steps and stands at 0.5, the fast one at 1. The mean is
  // 0.75, and the silent step doesn't count.
  EXPECT_FLOAT_EQ(parallel.Progress(), 0.75f);
  EXPECT_EQ(FramesUntil("!"), 3);
  EXPECT_EQ(parallel.Progress(), 1);
}

TEST_F(ProcessTest, AFailedStepIsNamedAndEndsTheChain) {
  ProgressProcessor chain;
  chain.Add<Silent>()
      .AddAction([] { throw std::runtime_error("no scene"); })
      .AddAction(Note("never"));
  // The error is logged with the type of the step and still reaches the caller.
  EXPECT_THROW(chain.DoProcess(), std::runtime_error);
  EXPECT_EQ(log.Errors(), 1);
  EXPECT_EQ(log.Errors("[ProgressProcessor] ActionProcess failed"), 1);
  EXPECT_EQ(calls, "");
}

TEST_F(ProcessTest, SceneNodesFollowTheirLinksOnly) {
  auto second = std::make_shared<ActionNode>();
  second->name = "second";
  auto first = std::make_shared<ActionNode>();
  first->name = "first";
  first->output = second;
  ActionNodeRoot().Invoke();
  ActionNodeRoot{{first, first}}.Invoke();
  // The root without nodes logs nothing. The other one logs two lines in all, not four, although
  // the same node is given twice.
  ASSERT_EQ(log.Messages().size(), 2);
  EXPECT_EQ(log.Messages()[1].message, "[ActionNode] Invoked: second");
}

struct RenamedYard final : IPatch {
  bool IsApplicable(const persistence::GeneralState&,
                    const persistence::Version& version) const override {
    return version < persistence::Version::Parse("1.2");
  }
  void Apply(persistence::GeneralState& state) override { state.LocationName("Yard"); }
};

TEST_F(ProcessTest, PatchesMendProgressOfOlderVersions) {
  const TemporaryDataFolder folder;
  const persistence::AppVersionService versions;
  persistence::GeneralStateDao dao(versions);
  persistence::GeneralState state(dao, "Garden");
  state.Initialize();
  std::vector<std::unique_ptr<IPatch>> patches;
  patches.push_back(std::make_unique<RenamedYard>());
  PatcherService patcher(std::move(patches));
  // All rows share one state and the new name stays in it, so the row that renames has to be the
  // last. 1.1.9 is below 1.2 and gets patched, 1.2 itself doesn't.
  for (const auto& [version, location] :
       {std::pair("", "Garden"), std::pair("1.2", "Garden"), std::pair("1.1.9", "Yard")}) {
    state.AppVersion(version);
    patcher.Patch(state);
    EXPECT_EQ(state.LocationName(), location) << version;
  }
}

TEST_F(ProcessTest, WaitsEndAtTheirTick) {
  engine::RegisterScene("Shed", [] { engine::NewObject("Spade"); });
  engine::LoadScene("Shed", engine::SceneLoadMode::Additive);
  app.Step(0.02f);
  app.Step(0.02f);
  // Owns the process until it is done, because a dropped one would stop waiting. After 20 steps it
  // gives up.
  const auto stepsOf = [&](std::unique_ptr<IProcess> process) {
    bool done = false;
    process->Do([&] { done = true; });
    int steps = 0;
    for (; !done && steps < 20; ++steps) app.Step(0.02f);
    return steps;
  };
  EXPECT_EQ(stepsOf(std::make_unique<ScheduleNextFrameProcess>(EFrameType::LateUpdate)), 1);
  EXPECT_EQ(stepsOf(std::make_unique<WaitFramesProcessor>(3)), 3);
  // Takes one frame more than the wait for the same number above.
  EXPECT_EQ(stepsOf(std::make_unique<WaitUpdateProcess>(3, EFrameType::Update)), 4);
  EXPECT_LT(stepsOf(std::make_unique<UnloadProcess>("Shed")), 4);
  EXPECT_EQ(engine::FindScene("Shed"), nullptr);
}

TEST_F(ProcessTest, ThePublisherIsAwaitedForSomeSecondsOnly) {
  auto publisher = std::make_shared<engine::PublisherStandIn>();
  engine::Publisher(publisher);
  // A publisher that is ready at once costs no frame, one that needs a second costs about ten. One
  // that never gets ready is given up after about 50 frames, or five seconds.
  for (const auto& [ready, frames] : {std::pair(0.0, 0), {1.0, 10}, {1e9, 50}}) {
    publisher->initializationSeconds = engine::Time::SinceStartup() + ready;
    OrvaneWaitInitializeProcess wait;
    wait.Do(Note("go"));
    EXPECT_NEAR(FramesUntil("go"), frames, 3) << ready;
    // Without this the old "go" would end the next wait before its first frame.
    calls.clear();
  }
}

TEST_F(ProcessTest, ADroppedChainStops) {
  auto chain = std::make_unique<ProgressProcessor>();
  chain->Add<ScheduleDelayProcess>(0.5f).AddAction(Note("never"));
  chain->DoProcess();
  chain.reset();
  // One second, twice the delay, so the action would have run if the chain were still alive.
  for (int i = 0; i < 10; ++i) app.Step(0.1f);
  EXPECT_EQ(calls, "");
}

}  // namespace
}  // namespace shell
