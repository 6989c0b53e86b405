// Every level can be begun without a logged error, and what is wrong with one is told in a line
// that helps.
#include "config/location_scenes_data.h"
#include "engine/json.h"
#include "shell/composition/level_check.h"
#include "tests/shell/small_level.h"

namespace {

TEST(Levels, EachCanBeBegun) {
  const auto scenes = engine::LoadSingle<config::LocationScenesData>();
  for (const std::string& name : scenes->LevelNames()) {
    SCOPED_TRACE(name);
    // A new folder for each level, so none finds what another has saved. It is declared before the
    // visit and therefore outlives it.
    const TemporaryFolder folder;
    // A link is enough here, as nothing is written to the assets. The next test writes a level
    // into them and needs a copy.
    std::filesystem::create_directory_symlink(engine::AssetsFolder(), folder.path / "assets");
    Visit visit(folder.path, name);
    visit.Run(3);
    EXPECT_EQ(visit.Get<world::ILocationViewHolder>().Value()->locationName, name);
  }
}

// Gives one more object for the end of a list, hence the comma in front. The argument is JSON as
// it stands, with its quotes: "leaf" in quotes names one piece, and an empty string makes an empty
// group.
std::string GroupOf(const std::string& garbage) {
  return R"(,{"template": "GarbageGroup", "options": {"action": "blowLeaves", "garbage": [)" +
         garbage + "]}}";
}

TEST(Levels, MistakesAreTold) {
  const std::string camera = R"({"template": "GameCamera"},)";
  const std::string location =
      R"({"template": "Location", "options": {"name": "Yard", "player": "player"}},)";
  // The only piece without a comma behind it, so it comes last of the four, and whatever is added
  // after it brings its own comma in front. At z = 9 the player is just inside the ground, which
  // can be walked on up to 9.5.
  const std::string player = R"({"template": "Player", "id": "player", "position": [0, 0, 9]})";
  const std::string ground = R"({"template": "Ground", "options": {"size": [40, 40],
      "walkable": {"from": [-9, -9], "to": [9, 9.5]}}},)";
  const std::string all = camera + location + ground + player;
  // The objects of a level and the one mistake to be told about them, empty if there is none. The
  // cases leave out a piece, change it, have it twice or add something to the full level.
  const std::pair<std::string, const char*> cases[] = {
      {all, ""},
      {location + ground + player, "there is no GameCamera"},
      {camera + location + player, "there is no Ground to walk on where the player stands"},
      {camera + location + player + R"(,{"template": "Walls", "options": {
           "foundation": {"from": [-3, 2], "to": [3, 7]}}})",
       "there is no Ground to walk on where the player stands"},
      {camera + ground + player, "there is no Location"},
      {camera + R"({"template": "Location", "options": {"name": "Yard"}},)" + ground + player,
       "the Location names no player"},
      {camera + R"({"template": "Location", "options": {"player": "player"}},)" + ground + player,
       "the Location has no name"},
      {camera + all, "there is more than one GameCamera"},
      {location + all, "there is more than one Location"},
      {all + R"(,{"template": "Player"})", "there is more than one Player"},
      {camera + location + ground +
           R"({"template": "Player", "id": "player", "position": [12, 0, 0]})",
       "there is no Ground to walk on where the player stands"},
      {all + R"(,{"template": "Room"})", "Room does nothing outside of a House"},
      {all + R"(,{"template": "HouseZone", "options": {"handler": "ShowHouseIssue"}})",
       "HouseZone does nothing outside of a House"},
      {all + R"(,{"template": "BreakagePlace"})", "BreakagePlace does nothing outside of a House"},
      {all + R"(,{"template": "HouseCrate"})", "HouseCrate does nothing outside of a House"},
      {all +
           R"(,{"template": "House", "id": "cabin"}, {"template": "HouseCrate", "parent": "cabin"})",
       ""},
      {all + R"(,{"template": "LeafPile", "id": "leaf"})" + GroupOf(R"("leaf")"), ""},
      {all + GroupOf(""), "the GarbageGroup of blowLeaves is empty"},
      {all + GroupOf(R"("player")"), "player in the GarbageGroup of blowLeaves is no garbage"},
      {all + R"(,{"template": "LeafPile", "id": "leaf"})" + GroupOf(R"("leaf")") +
           GroupOf(R"("leaf")"),
       "leaf in the GarbageGroup of blowLeaves is already in one"},
  };
  const TemporaryFolder folder;
  const std::filesystem::path assets = folder.path / "assets";
  std::filesystem::copy(engine::AssetsFolder(), assets, std::filesystem::copy_options::recursive);
  for (const auto& [objects, mistake] : cases) {
    // The stream is a temporary, so the file is closed and complete at the end of this line,
    // before the scene is loaded. Opening it again empties it of the case before.
    std::ofstream(assets / "Level.json") << "{\"objects\": [" << objects << "]}";
    // A new application for each case, so that no scene or object of the last one is left.
    engine::Application app({.dataFolder = folder.path, .assetsFolder = assets});
    content::RegisterContent();
    engine::RegisterScene("Level", [] { engine::BuildLevel("Level"); });
    engine::LoadScene("Level", engine::SceneLoadMode::Single);
    for (int frame = 0; frame < 3; ++frame) app.Step(0.1f);
    // Begins after the level has been built and has run for three frames, so it counts only what
    // the check itself tells.
    const engine::LogCapture log;
    shell::CheckLevel(*engine::FindScene("Level"));
    EXPECT_EQ(log.Errors(), *mistake ? 1 : 0) << objects;
    // The line before asks for one error or none, this one that it has the expected words. A
    // second mistake in the same level would fail the first of the two.
    EXPECT_EQ(log.Errors(mistake), log.Errors()) << mistake;
  }
  // The temporary folder is deleted at the end of the test, so the setting must not go on pointing
  // there. A failed EXPECT doesn't skip this line.
  engine::AssetsFolder({});
}

TEST(Levels, WhatItsActionsLackIsToldAtTheStart) {
  // Four things don't fit: the garbage belongs to an action of another type, the zone to an action
  // that isn't listed, the gate to be opened doesn't exist, and breakCrates has no garbage.
  const SmallLevel level(R"({"objects": [
    {"template": "GameCamera"},
    {"template": "Location", "options": {"name": "Yard", "player": "player"}},
    {"template": "Player", "id": "player"},
    {"template": "Ground", "options": {"walkable": {"from": [-9, -9], "to": [9, 9]}}},
    {"template": "LeafPile", "id": "leaf", "position": [0, 0, 5]},
    {"template": "GarbageGroup", "options": {"action": "openGate", "garbage": ["leaf"]}},
    {"template": "UnlockZone", "options": {"action": "blowLeaves", "size": [1, 1]}}
  ]})",
                         R"({"dict": {"Yard": {"actions": {
    "openGarden": {"id": "openGarden", "stageId": "entranceStage", "type": "UnlockZone"},
    "openGate": {"id": "openGate", "stageId": "entranceStage", "type": "UnlockBlockage",
                 "args": {"BlockageId": "gate"}},
    "breakCrates": {"id": "breakCrates", "stageId": "entranceStage", "type": "DestroyGarbage"}
  }}}})");
  engine::LogCapture& log = level.visit->log;
  for (const char* mistake :
       {"a GarbageGroup is for openGate, which is no DestroyGarbage action of this level",
        "an UnlockZone waits for blowLeaves, which is no UnlockZone action of this level",
        "openGate opens gate, which is missing", "breakCrates has no GarbageGroup"}) {
    EXPECT_EQ(log.Errors(mistake), 1) << mistake;
  }
  // No more than the four above: openGarden, for which there is no zone, is not told as a mistake.
  EXPECT_EQ(log.Errors("[Level]"), 4);
  // These errors were wanted. They are cleared so that whoever looks at this log later doesn't
  // count them.
  log.Clear();
}

}  // namespace
