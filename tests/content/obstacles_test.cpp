// What bars the way in a level keeps everybody out until it is cleared.
#include <gmock/gmock.h>

#include "content/blockages/blockages.h"
#include "content/repairables/repairables.h"
#include "content/ui/ui_templates.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "presentation/blockages/blockage_ep.h"
#include "presentation/repairables/repairable_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_systems.h"
#include "world/frame_systems.h"

namespace content {
namespace {

using engine::Vector3;

// Binds blockages and repairables to entities and checks that completing an entity opens the way
// or changes the mesh. A test instantiates a template, joins it to an entity with core::Initialize
// and sets flags on the entity. Then events.Update passes the change on and app.Step lets time go
// by, in that order. The fixture registers the templates first, and its destructor fails the test
// if an error was logged.
struct ObstaclesLookTest : testing::Test {
  ObstaclesLookTest() {
    RegisterUiTemplates();
    RegisterBlockages();
    RegisterRepairables();
    gameUid.Initialize();
  }
  ~ObstaclesLookTest() override { EXPECT_EQ(log.Errors(), 0); }

  // The order of the members matters: the log hears the application start, game refers into
  // contexts, and both systems are built on game.
  engine::LogCapture log;
  engine::Application app;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  ecs::GameEventSystems events{game};
  world::GameUidEntitySystem gameUid{game};
};

TEST_F(ObstaclesLookTest, ClosedWaysKeepEverybodyOut) {
  const struct {
    const char* name;
    Vector3 from, to;
  } ways[] = {{"GateBlockage", {0, 0, -2}, {0, 0, 2}},
              {"FrontDoorBlockage", {0, 0, -2}, {0, 0, 2}},
              {"FallenTreeBlockage", {0, 0, -3}, {0, 0, 3}},
              {"LandslideBlockage", {-3, 0, 0}, {3, 0, 0}}};
  for (const auto& way : ways) {
    for (const bool isCleared : {false, true}) {
      SCOPED_TRACE(engine::Format("{0} {1}", way.name, isCleared));
      engine::SceneObject& ground = engine::NewObject("Ground");
      // The ground is 12 by 12 and the longest way is 6, so the way does not end at the rim.
      ground.AddComponent<engine::NavMeshSource>().size = {12, 0.1f, 12};
      auto& surface = ground.AddComponent<engine::NavMeshSurface>();
      auto& blockage = engine::Instantiate(engine::Template<presentation::BlockageEp>(way.name));
      ecs::GameEntity& entity = game.CreateEntity();
      // Set before Initialize, so that one round starts with a blockage already cleared and the
      // other sees it cleared later.
      entity.IsComplete(isCleared);
      core::Initialize(blockage, entity, game);
      // The mesh is built anew at each call, as it would otherwise show the blockage's former
      // state. Raycast returns true when something stops it, hence the negation.
      const auto isOpen = [&] {
        surface.Build();
        return !engine::NavMesh::Raycast(way.from, way.to, engine::NavMesh::AllAreas);
      };
      EXPECT_EQ(isOpen(), isCleared);
      entity.IsComplete(true);
      // 60 frames of 0.05 s give the clearing 3 s to finish before the way is tried again.
      for (int frame = 0; frame < 60; ++frame) {
        events.Update();
        app.Step(0.05f);
      }
      EXPECT_TRUE(isOpen());
      entity.IsDestroyed(true);
      entity.Destroy();
      // The ground goes too, and a frame passes, so that the next round's mesh is made from its
      // own ground alone.
      engine::Destroy(ground);
      app.Step(0.05f);
    }
  }
}

TEST_F(ObstaclesLookTest, RepairedThingsLookWhole) {
  for (const char* name : {"MailboxRepairable", "FountainRepairable", "SwingRepairable"}) {
    auto& thing = engine::Instantiate(engine::Template<presentation::RepairableEp>(name));
    ecs::GameEntity& entity = game.CreateEntity();
    core::Initialize(thing, entity, game);
    auto* body = thing.Owner().Find("Body")->GetComponent<engine::MeshRenderer>();
    // Kept from before the repair, because the renderer is only expected to show another mesh
    // afterwards, whichever it is.
    const auto broken = body->Mesh();
    entity.IsComplete(true);
    events.Update();
    app.Step(0.6f);
    EXPECT_NE(body->Mesh(), broken) << name;
  }
}

}  // namespace
}  // namespace content
