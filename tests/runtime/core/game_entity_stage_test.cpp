/*
 * Checks that a stage keeps its progress on its entity and completes at once or after a delay.
 * AddStage() puts a recording stage into a processor, stores that on the entity and executes it
 * once, which initializes the stage. Delays run on the application's time, so tests move them on
 * with app.Step().
 */
#include "runtime/core/game_entity_stage.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"

namespace {

// The using lines make these members public here, so that tests can call them directly.
struct Stage : core::AGameEntityStage {
  using AGameEntityStage::AGameEntityStage;
  using AGameEntityStage::CompleteStage;
  using AGameEntityStage::SetProgress;
  void Initialize(float progress) override { loaded = progress; }
  void OnExecute() override { ++executions; }
  void OnComplete() override { ++completions; }
  // Starts outside the range of progress, so a loaded value must have come through Initialize.
  float loaded = -1;
  int executions = 0;
  int completions = 0;
};

struct GameEntityStageTest : testing::Test {
  Stage& AddStage(ecs::GameEntity& entity) {
    auto processor = std::make_shared<core::StagesProcessor>(0);
    auto stage = std::make_unique<Stage>(entity);
    // Taken before the move, which hands over ownership but leaves the stage where it is in
    // memory.
    Stage& added = *stage;
    processor->Add(std::move(stage));
    entity.AddStagesProcessor(processor);
    processor->Execute();
    return added;
  }
  engine::Application app;
  ecs::Contexts contexts;
};

TEST_F(GameEntityStageTest, KeepsItsProgressOnTheEntity) {
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  entity.AddStageProgress(0.25f);
  Stage& stage = AddStage(entity);
  EXPECT_EQ(stage.loaded, 0.25f);
  // Progress is clamped to 0 through 1: 1.5 is stored as 1, and -1 below as 0.
  stage.SetProgress(1.5f);
  EXPECT_EQ(entity.StageProgress()->Value, 1);
  stage.SetProgress(-1);
  EXPECT_EQ(entity.StageProgress()->Value, 0);
  stage.CompleteStage();
  EXPECT_TRUE(stage.IsCompleted());
  EXPECT_FALSE(entity.HasStageProgress());
}

TEST_F(GameEntityStageTest, ADelayedCompletionWaitsAlone) {
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  Stage& stage = AddStage(entity);
  stage.CompleteStage(0.25f);
  // With a delay pending, a second request is ignored, even one without delay. OnComplete has run
  // once, further executions are held back, and the stage completes only when the 0.3 step passes
  // 0.25.
  stage.CompleteStage(0);
  entity.StagesProcessor()->Value->Execute();
  EXPECT_EQ(stage.completions, 1);
  EXPECT_EQ(stage.executions, 1);
  EXPECT_FALSE(stage.IsCompleted());
  app.Step(0.3f);
  EXPECT_TRUE(stage.IsCompleted());
}

TEST_F(GameEntityStageTest, ADelayEndsWithTheEntity) {
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
  AddStage(entity).CompleteStage(0.25f);
  entity.Destroy();
  ecs::GameEntity& next = contexts.Game().CreateEntity();
  // The test means something only if the object is reused: a leftover delay would then complete on
  // the new entity and remove its progress.
  ASSERT_EQ(&next, &entity) << "the object is used again";
  next.AddStageProgress(0.5f);
  app.Step(0.3f);
  EXPECT_TRUE(next.HasStageProgress());
}

}  // namespace
