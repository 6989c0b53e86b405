/*
 * Checks how a stages processor walks its stages, using a fake stage that logs its calls to a list
 * owned by the test. One Execute passes through as many stages as complete and stops at the first
 * that needs another call.
 */
#include "runtime/core/stages_processor.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

struct Stage : core::IStage {
  Stage(std::string name, int executionsNeeded, std::vector<std::string>& events)
      : name(std::move(name)), left(executionsNeeded), events(events) {}
  // True before the first run if executionsNeeded is 0, which gives a stage that is entered and
  // left without running.
  bool IsCompleted() const override { return left <= 0; }
  void Initialize() override { events.push_back("enter " + name); }
  void Execute() override {
    --left;
    events.push_back("run " + name);
  }
  void Exit() override { events.push_back("exit " + name); }
  std::string name;
  int left;
  std::vector<std::string>& events;
};

TEST(StagesProcessor, RunsEachStageUntilItIsCompleted) {
  std::vector<std::string> events;
  // Starting at index 1 passes over the stage at 0, so nothing is logged for it.
  core::StagesProcessor processor(1);
  processor.Add(std::make_unique<Stage>("skipped", 1, events))
      .Add(std::make_unique<Stage>("a", 2, events))
      .Add(std::make_unique<Stage>("b", 0, events))
      .Add(std::make_unique<Stage>("c", 1, events));
  processor.Execute();
  EXPECT_THAT(events, ElementsAre("enter a", "run a"));
  EXPECT_EQ(processor.CurrentStageIndex(), 1);
  events.clear();
  processor.Execute();
  EXPECT_THAT(events,
              ElementsAre("run a", "exit a", "enter b", "exit b", "enter c", "run c", "exit c"));
  EXPECT_TRUE(processor.IsCompleted());
  EXPECT_EQ(processor.CurrentStageIndex(), 4);
}

TEST(StagesProcessor, IndicesBeyondTheStages) {
  std::vector<std::string> events;
  core::StagesProcessor empty(0);
  empty.Execute();
  // With no stages, start 0 is not completed, while start 1 behind a single stage is.
  EXPECT_FALSE(empty.IsCompleted());
  core::StagesProcessor beyond(1);
  beyond.Add(std::make_unique<Stage>("a", 1, events)).Execute();
  EXPECT_TRUE(beyond.IsCompleted());
  EXPECT_TRUE(events.empty());
}

}  // namespace
