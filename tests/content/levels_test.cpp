// The levels must hold what the design tables speak of.
#include <filesystem>
#include <gmock/gmock.h>
#include <map>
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
#include "world/garbage/outside_garbage_view.h"

namespace {

// Checks the level files twice: as JSON, where the names in the id tables must turn up among the
// placed objects, and as built scenes, where the navigation mesh must come near each entity. The
// scene tests run Build first and ClearTheWay second, because the latter destroys what bars the
// way and then bakes the mesh anew. An entry without an id counts as an empty string.
std::string IdOf(const engine::Json& entry) {
  const engine::Json* id = entry.Find("id");
  return id ? id->AsText() : "";
}

TEST(Levels, HoldWhatTheTablesSpeakOf) {
  const auto ids = engine::Load<engine::Json>("RemoteConfigs/Ids");
  const auto levels = engine::LoadAll<engine::Json>("Levels");
  ASSERT_TRUE(ids && !levels.empty());
  // One set for all levels together: a name passes if any level holds it, and a second copy goes
  // unnoticed.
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

template <class T>
std::vector<T*> AllInLevel() {
  std::vector<T*> found;
  for (engine::SceneObject* root : engine::ActiveScene().Roots()) {
    // The same vector is handed to each root, so the call has to add to it and not start it
    // afresh.
    root->GetComponentsInChildren<T>(found, engine::Search::All);
  }
  return found;
}

void Build(const std::string& level, engine::Application& app) {
  content::RegisterContent();
  // The builder captures the name by value, so it does not depend on the caller's string.
  engine::RegisterScene(level, [level] { engine::BuildLevel("Levels/" + level); });
  engine::LoadScene(level, engine::SceneLoadMode::Single);
  for (int frame = 0; frame < 3; ++frame) app.Step(0.1f);
}

// As at the end of the story.
void ClearTheWay(engine::Application& app) {
  // AllInLevel returns a finished list, so destroying objects does not disturb a walk through the
  // scene.
  for (auto* blockage : AllInLevel<presentation::BlockageEp>()) engine::Destroy(blockage->Owner());
  for (auto* piece : AllInLevel<world::IOutsideGarbageView>()) {
    engine::Destroy(piece->Present().Owner());
  }
  // This frame lies between Destroy and Build so that the destroyed objects are gone when the mesh
  // is made.
  app.Step(0.1f);
  auto* surface = engine::ActiveScene().FindComponent<engine::NavMeshSurface>();
  ASSERT_TRUE(surface) << "There is no Location";
  surface->Build();
}

TEST(Levels, AWayLeadsToEveryThing) {
  constexpr float Reach = 2;
  const uint32_t walkable = engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName("Walkable"));
  for (const auto& file : std::filesystem::directory_iterator(engine::AssetsFolder() / "Levels")) {
    const std::string level = file.path().stem();
    engine::Application app;
    Build(level, app);
    // Positions are copied before ClearTheWay, which destroys some of these entities, and their
    // pointers must not be used after it. Their places are still checked, as the ground there has
    // to be reachable once they are cleared.
    std::map<std::string, engine::Vector3> places;
    for (const auto* thing : AllInLevel<core::EntityPresent>()) {
      places[thing->ScenePath()] = thing->Transform().Position();
    }
    ClearTheWay(app);
    for (const auto& [thing, place] : places) {
      engine::Vector3 ground;
      // The mesh need not cover the place itself: ground within 2 units will do, as a solid thing
      // may leave a hole where it stands.
      EXPECT_TRUE(engine::NavMesh::SamplePosition(place, Reach, walkable, ground))
          << level << ": nobody gets to " << thing;
    }
  }
}

// A thumb pushes straight up, and doesn't aim.
TEST(YardLevel, StraightUpLeadsThroughGateAndDoor) {
  // Declared before the application, so it also hears errors logged while that starts.
  const engine::LogCapture log;
  engine::Application app;
  Build("Yard", app);
  ClearTheWay(app);
  auto* agent = engine::ActiveScene().FindComponent<engine::NavMeshAgent>();
  ASSERT_TRUE(agent);
  const struct { float from, to; } openings[] = {{-14, -9}, {-4, 4}, {4, 9.5f}};
  for (const auto& [from, to] : openings) {
    // Tries x at -0.8, -0.4, 0, 0.4 and 0.8. The limit of 0.9 leaves room for rounding in the
    // sums.
    for (float x = -0.8f; x < 0.9f; x += 0.4f) {
      ASSERT_TRUE(agent->Warp({x, 0.1f, from}));
      // 60 frames of 0.05 s at speed 4 make at most 12 units: from -14 the agent can get to -2,
      // well past the -9 asked for, unless something holds it up.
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
