// The levels must hold what the design tables speak of.
#include <gmock/gmock.h>
#include <set>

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

std::string IdOf(const engine::Json& entry) {
  const engine::Json* id = entry.Find("id");
  return id ? id->AsText() : "";
}

TEST(Levels, HoldWhatTheTablesSpeakOf) {
  const auto ids = engine::Load<engine::Json>("RemoteConfigs/Ids");
  const auto levels = engine::LoadAll<engine::Json>("Levels");
  ASSERT_TRUE(ids && !levels.empty());
  std::set<std::string> placed;
  for (const auto& level : levels) {
    for (const engine::Json& entry : (*level)["objects"].Items()) placed.insert(IdOf(entry));
  }
  for (const char* kind :
       {"constructions", "blockages", "generators", "factories", "stations", "weaponUpgrades",
        "weaponLoot", "repairables", "decorSlots", "converters"}) {
    for (const auto& [name, number] : (*ids)[kind].Members()) {
      EXPECT_TRUE(placed.contains(name)) << name << " stands in no level";
    }
  }
}

// A thumb pushes straight up, and doesn't aim.
TEST(YardLevel, StraightUpLeadsThroughGateAndDoor) {
  const engine::LogCapture log;
  engine::Application app;
  content::RegisterContent();
  engine::RegisterScene("Yard", [] { engine::BuildLevel("Levels/Yard"); });
  engine::LoadScene("Yard", engine::SceneLoadMode::Single);
  for (int frame = 0; frame < 3; ++frame) app.Step(0.1f);
  for (engine::SceneObject* root : engine::ActiveScene().Roots()) {
    for (auto* blockage : root->GetComponentsInChildren<presentation::BlockageEp>()) {
      engine::Destroy(blockage->Owner());
    }
  }
  app.Step(0.1f);
  engine::ActiveScene().FindComponent<engine::NavMeshSurface>()->Build();
  auto* agent = engine::ActiveScene().FindComponent<engine::NavMeshAgent>();
  ASSERT_TRUE(agent);
  const struct { float from, to; } openings[] = {{-14, -9}, {-4, 4}, {4, 9.5f}};
  for (const auto& [from, to] : openings) {
    for (float x = -0.8f; x < 0.9f; x += 0.4f) {
      ASSERT_TRUE(agent->Warp({x, 0.1f, from}));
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
