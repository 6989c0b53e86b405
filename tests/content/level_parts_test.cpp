// What people may get wrong in a level's file.
#include <gmock/gmock.h>

#include "content/constructions/constructions.h"
#include "content/level/ground.h"
#include "content/level/house_parts.h"
#include "engine/application.h"
#include "engine/template.h"

namespace content {
namespace {

// Gives parts of a level their options as JSON text and expects a JsonException for numbers far
// out of range and for a room without walls. Configure takes a part by its type and puts it on a
// new object, while ConfigureRoom takes a template by name and configures its specimen through
// LevelConfigurable. The constructions are registered before any template is looked up.
template <class T>
void Configure(const char* options) {
  engine::NewObject("Part").AddComponent<T>().Configure(engine::Json::Parse(options));
}

void ConfigureRoom(const char* name, const char* options) {
  engine::SceneObject& part = engine::SpecimenObject(engine::FindTemplate(name));
  part.GetComponent<engine::LevelConfigurable>()->Configure(engine::Json::Parse(options));
}

TEST(LevelParts, WrongNumbersAreRefused) {
  const engine::Application application;
  RegisterConstructions();
  // No EXPECT_THROW here: a path of no points or of one must be accepted, and a throw would fail
  // the test.
  Configure<GroundBuilder>(R"({"paths": [{"points": []}, {"points": [[1, 2]]}]})");
  // 1e39 is beyond what a float can hold, about 3.4e38, and 3e9 is beyond a signed 32-bit integer.
  // 20000 fits both, so it has to be refused as a size.
  for (const char* options :
       {R"({"size": [20000, 60]})", R"({"size": [1e39, 60]})", R"({"walkable": {"to": [0, -1e9]}})",
        R"({"paths": [{"points": [[0, 0], [3e9, 0]]}]})"}) {
    EXPECT_THROW(Configure<GroundBuilder>(options), engine::JsonException) << options;
  }
  EXPECT_THROW(Configure<Walls>(R"({"walls": [{"to": [1e9, 0]}]})"), engine::JsonException);
  EXPECT_THROW(ConfigureRoom("RoomWalls", R"({"walls": [{"height": 1e9}]})"),
               engine::JsonException);
  EXPECT_THROW(ConfigureRoom("RoomWalls", R"({"walls": []})"), engine::JsonException);
  EXPECT_THROW(ConfigureRoom("Floor", R"({"size": [6, 1e5]})"), engine::JsonException);
}

}  // namespace
}  // namespace content
