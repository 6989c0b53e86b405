/*
 * Writes a level file with deliberate mistakes into a temporary folder, builds it and checks that
 * each mistake is logged under its entry while the sound entries become objects. The templates
 * registered in the test make the objects, and the components on them take the entry's options
 * through Configure. The assets folder, the templates and the log capture must all be in place
 * before BuildLevel runs.
 */
#include "engine/level.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/template.h"
#include "engine/transform.h"

namespace engine {
namespace {

// Fields gives the option names that ReadValue looks for. "other" is an id in the file and ends up
// as a Ref to the Door of the object with that id.
struct Door : Component, LevelConfigurable {
  Ref<Door> other;
  int32_t lock = 0;
  bool awakeWhenConfigured = false;

  void Configure(const Json& options) override {
    // Noted before the options are read, so the test can tell that configuring comes before the
    // object is activated.
    awakeWhenConfigured = Owner().ActiveInHierarchy();
    ReadValue(options, *this);
  }
  template <class V>
  void Fields(V& v) {
    v("other", other);
    v("lock", lock);
  }
};

// Sits on the same object as Door and gets the same options, so "key" belongs here and "lock" to
// Door. An option is a mistake only if neither part knows it.
struct Keyhole : Component, LevelConfigurable {
  int32_t key = 0;
  void Configure(const Json& options) override { key = FromJson<int32_t>(options["key"]); }
};

TEST(Level, MistakesAreNamedAndTheRestIsBuilt) {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "level_test";
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "Yard.json") << R"({"objects": [
    {"template": "Door", "id": "front", "position": [1, 0, 2], "options": {"other": "back", "lock": 3}},
    {"template": "Window", "id": "window"},
    {"template": "Door", "id": "front"},
    {"template": "Door", "id": "side", "position": ["x", 0, 0]},
    {"template": "Door", "id": "back", "parent": "front", "position": [0, 0, 1], "rotation": 90},
    {"template": "Door", "id": "last", "options": {"other": "nobody"}},
    {"template": "Door", "postion": [1, 0, 2]},
    {"template": "Door", "id": "gate", "parent": "front", "options": {"lock": 1, "key": 2, "lok": 3}},
    {"template": "Stone", "parent": "front", "options": {"size": 3}}
  ]})";
  Application app;
  AssetsFolder(folder);
  RegisterTemplate("Door", []() -> Door& {
    SceneObject& door = NewObject("Door");
    door.AddComponent<Keyhole>();
    return door.AddComponent<Door>();
  });
  // Nothing on a stone can be configured, so whatever option its entry gives must be reported.
  RegisterTemplate("Stone", []() -> SceneObject& { return NewObject("Stone"); });
  LogCapture log;
  BuildLevel("Yard");
  // Entries count from 1. Of the nine only 1 and 5 are right; 2, 3, 4, 6, 7, 8 and 9 give one
  // error each, which makes 7.
  EXPECT_EQ(log.Errors("[Level] Yard: entry"), 7);
  // A key is the business of another part, a look of none.
  EXPECT_EQ(log.Errors("entry 8 (gate): options: lok: nothing in it has such an option"), 1);
  EXPECT_EQ(log.Errors("entry 9 (Stone): options: size: nothing"), 1);
  EXPECT_EQ(log.Errors("entry 7 (Door): postion"), 1);
  EXPECT_EQ(log.Errors("entry 2 (window): template: there is no template \"Window\""), 1);
  EXPECT_EQ(log.Errors("entry 3 (front): id"), 1);
  EXPECT_EQ(log.Errors("entry 4"), 1);
  EXPECT_EQ(log.Errors("entry 6 (last): options: other: no object has the id \"nobody\""), 1);

  std::vector<SceneObject*> roots = ActiveScene().Roots();
  ASSERT_EQ(roots.size(), 2u);
  const Door& front = *roots[0]->GetComponent<Door>();
  EXPECT_EQ(front.lock, 3);
  EXPECT_FALSE(front.awakeWhenConfigured);
  EXPECT_TRUE(front.Owner().ActiveInHierarchy());
  // The back door lies at {0, 0, 1} under the front one at {1, 0, 2}, which adds up to {1, 0, 3}.
  // It also stands later in the file than the entry that names it, so ids must be resolved across
  // the whole level.
  EXPECT_EQ(front.other->Transform().Position(), (Vector3{1, 0, 3}));
  AssetsFolder({});
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace engine
