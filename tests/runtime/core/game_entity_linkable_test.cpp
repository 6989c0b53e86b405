/*
 * Checks how an entity finds the presenter or behavior linked to it, and how it turns a queue
 * index into a point on a path.
 */
#include "runtime/core/game_entity_linkable.h"

#include "engine/application.h"
#include "media/splines/dolly_path.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"

namespace {

struct GameEntitySceneTest : testing::Test {
  engine::Application app;
  ecs::Contexts contexts;
  // Initialized from contexts, which therefore has to be declared above it.
  ecs::GameEntity& entity = contexts.Game().CreateEntity();
};

// Two separate types, so that a lookup for one can miss while the other is linked.
struct DoorPresent : core::EntityPresent {};
struct LampPresent : core::EntityPresent {};

TEST_F(GameEntitySceneTest, FindsThePresenterOfAnEntity) {
  EXPECT_FALSE(core::GetLinkableAs<DoorPresent>(entity));
  auto& door = engine::NewObject("Door").AddComponent<DoorPresent>();
  entity.AddLinkable(door);
  EXPECT_EQ(core::GetLinkableAs<DoorPresent>(entity), &door);
  EXPECT_FALSE(core::IsLinkable<LampPresent>(entity));
  EXPECT_FALSE(core::GetLinkableBehavior<core::IViewBehavior>(entity));
  engine::Destroy(door.Owner());
  app.Step(0.1f);
  // The component was never taken off the entity, yet a destroyed presenter no longer counts as
  // linked.
  EXPECT_FALSE(core::IsLinkable<DoorPresent>(entity));
}

TEST_F(GameEntitySceneTest, FourQueuePlacesBetweenWaypoints) {
  auto& path = engine::NewObject("Path").AddComponent<media::DollyPath>();
  path.waypoints = {{{0, 0, 0}}, {{4, 0, 0}}, {{4, 0, 4}}};
  entity.AddSequencePath(path, 8);
  EXPECT_EQ(entity.SequencePath()->GetPositionByIndex(0), engine::Vector3(0, 0, 0));
  // Index 0 is the first waypoint and index 4 the second, so four steps span the first leg.
  EXPECT_EQ(entity.SequencePath()->GetPositionByIndex(4), engine::Vector3(4, 0, 0));
}

}  // namespace
