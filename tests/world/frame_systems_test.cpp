/*
 * Steps three systems that work on entities every frame and checks the edges: a countdown that
 * runs out, stages that are all done, and a price that is set again or belongs to something
 * destroyed. Each test builds its system on the fixture's game context and calls Update once for
 * each frame it needs.
 */
#include "world/frame_systems.h"

#include "combat/attributes.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/stages_processor.h"
#include "tests/world/world_fixture.h"

namespace world {
namespace {

using ecs::GameEntity;

struct FrameSystemsTest : WorldTest {};

TEST_F(FrameSystemsTest, CountdownsRunAtTheSpeedOfTheirThing) {
  CountdownGameSystem system(game, contexts.Attribute(), time);
  GameEntity &plain = game.CreateEntity(), &fast = game.CreateEntity(), &bare = game.CreateEntity();
  for (GameEntity* entity : {&plain, &fast, &bare}) entity->AddCountdown(1);
  fast.AddAttributeId(1);
  bare.AddAttributeId(1);
  ecs::AttributeEntity& attributes = contexts.Attribute().CreateEntity();
  attributes.AddUid(fast.Uid()->Value);
  // Half a second at speed 2 takes a full second off fast, so its countdown is removed instead of
  // staying at 0. The entity bare has an attribute id but no attributes under its uid, and runs at
  // normal speed.
  Add(attributes, combat::EAttributeType::CountdownSpeed, 2);
  time.delta = 0.5f;
  system.Update();
  EXPECT_EQ(plain.Countdown()->Seconds, 0.5f);
  EXPECT_EQ(bare.Countdown()->Seconds, 0.5f);
  EXPECT_FALSE(fast.HasCountdown());
}

// Done after its first Execute, so a processor made of these has nothing to wait for.
struct Once : core::IStage {
  bool completed = false;
  bool IsCompleted() const override { return completed; }
  void Initialize() override {}
  void Execute() override { completed = true; }
  void Exit() override {}
};

TEST_F(FrameSystemsTest, CompletedStagesLeaveTheirIndexBehind) {
  StagesUpdateSystem system(game);
  GameEntity& entity = game.CreateEntity();
  // Held here as well, so its final index can still be read once the entity has dropped it.
  const auto processor = std::make_shared<core::StagesProcessor>(0);
  processor->Add(std::make_unique<Once>()).Add(std::make_unique<Once>());
  entity.AddStageIndex(0);
  entity.AddStagesProcessor(processor);
  system.Update();
  EXPECT_EQ(entity.StageIndex()->Value, processor->CurrentStageIndex());
  EXPECT_FALSE(entity.HasStagesProcessor());
}

TEST_F(FrameSystemsTest, EveryNewPriceOfALivingThingIsShown) {
  core::GameCommandBuffer buffer;
  UpdatePriceGameSystem system(game, buffer);
  GameEntity &shop = game.CreateEntity(), &gone = game.CreateEntity();
  shop.AddPrice({});
  gone.AddPrice({});
  gone.IsDestroyed(true);
  system.Update();
  // The same price set again still counts as new. That makes two commands, both for the shop, and
  // none for the destroyed one.
  shop.ReplacePrice({});
  system.Update();
  const auto commands = buffer.GetCommands<core::UpdateRemainingPriceCmd>();
  ASSERT_EQ(commands.size(), 2u);
  EXPECT_EQ(commands[1].Uid, shop.Uid()->Value);
}

}  // namespace
}  // namespace world
