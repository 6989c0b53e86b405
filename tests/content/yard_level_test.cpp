// The level must hold what the design tables speak of.
#include <gmock/gmock.h>

#include "content/scenes.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/json.h"
#include "engine/level.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/text.h"
#include "engine/transform.h"
#include "presentation/blockages/blockage_ep.h"

namespace {

// Checks the yard in two ways: its file must place each thing the id tables name exactly once, and
// in the built scene an agent pushed straight ahead must pass the openings. The first test reads
// only JSON and needs no application. The second builds the scene, removes the blockages and bakes
// the mesh again before it moves the agent. An entry without an id yields an empty string.
std::string IdOf(const engine::Json& entry) {
  const engine::Json* id = entry.Find("id");
  return id ? id->AsText() : "";
}

TEST(YardLevel, HoldsWhatTheTablesSpeakOf) {
  const auto level = engine::Load<engine::Json>("Levels/Yard");
  const auto ids = engine::Load<engine::Json>("RemoteConfigs/Ids");
  ASSERT_TRUE(level && ids);
  // A list and not a set, because copies matter here: a name placed twice is counted as 2 and
  // fails, just as one that is missing.
  std::vector<std::string> placed;
  for (const engine::Json& entry : (*level)["objects"].Items()) placed.push_back(IdOf(entry));

  std::vector<std::string> expected;
  for (const char* kind :
       {"constructions", "blockages", "generators", "factories", "stations", "weaponUpgrades",
        "weaponLoot", "repairables", "decorSlots", "converters"}) {
    for (const auto& [name, number] : (*ids)[kind].Members()) expected.push_back(name);
  }
  for (const std::string& id : expected) EXPECT_EQ(std::ranges::count(placed, id), 1) << id;
}

// A thumb pushes straight up, and doesn't aim.
TEST(YardLevel, StraightUpLeadsThroughGateAndDoor) {
  // Stands before the application, so errors from its start and from building the level are
  // counted as well.
  const engine::LogCapture log;
  engine::Application app;
  content::RegisterContent();
  engine::RegisterScene("Yard", [] { engine::BuildLevel("Levels/Yard"); });
  engine::LoadScene("Yard", engine::SceneLoadMode::Single);
  for (int frame = 0; frame < 3; ++frame) app.Step(0.1f);
  for (engine::SceneObject* root : engine::ActiveScene().Roots()) {
    for (auto* blockage : root->GetComponentsInChildren<presentation::BlockageEp>()) {
      // The loop runs over a list that was already gathered, so destroying an owner doesn't upset
      // it.
      engine::Destroy(blockage->Owner());
    }
  }
  // The blockages have to be gone before the mesh is built, or they would still leave holes in it.
  app.Step(0.1f);
  engine::ActiveScene().FindComponent<engine::NavMeshSurface>()->Build();
  auto* agent = engine::ActiveScene().FindComponent<engine::NavMeshAgent>();
  ASSERT_TRUE(agent);
  const struct { float from, to; } openings[] = {{-14, -9}, {-4, 4}, {4, 9.5f}};
  for (const auto& [from, to] : openings) {
    for (float x = -0.8f; x < 0.9f; x += 0.4f) {
      ASSERT_TRUE(agent->Warp({x, 0.1f, from}));
      // Each run lasts 60 * 0.05 = 3 s, at speed 4 at most 12 units. From -4 that could lead to 8,
      // so an agent held up by a frame or a wall shows by not getting past 4.
      for (int frame = 0; frame < 60; ++frame) {
        agent->Velocity({0, 0, 4});
        app.Step(0.05f);
      }
      EXPECT_GT(agent->Transform().Position().z, to) << "from " << x;
    }
  }
  EXPECT_EQ(log.Errors(), 0);
}

}  // namespace
