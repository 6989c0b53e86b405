/*
 * Tests how the design tables are loaded, checked, converted and queried. A table reads a
 * published text if there is a usable one and the packaged text otherwise; after that,
 * FindTableProblems and RefuseUnfitRemoteTables look at all tables together, since a table can be
 * sound by itself and still not fit the others. The RemoteTables fixture hands out published texts
 * by key, which must be set before Initialize. The other tests work on the packaged data, on files
 * in a temporary assets folder or on values changed in memory.
 */
#include "config/tables.h"

#include <fstream>
#include <gmock/gmock.h>

#include "config/action_args.h"
#include "config/assets_base.h"
#include "config/character_type.h"
#include "config/currencies_setting.h"
#include "config/currency_assets.h"
#include "config/design_text.h"
#include "config/entry_value.h"
#include "config/mission_params.h"
#include "config/packed_record.h"
#include "config/station_type.h"
#include "config/table_check.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/template.h"
#include "tests/engine/temporary_folder.h"

namespace {

using engine::Json;
using foundation::GlobalId;
using testing::ElementsAre;

// Serves as the published config. A key without a text gives an empty string, which the tables
// take as nothing published and not as a mistake. The transparent std::less<> lets find take a
// string_view without building a string.
struct RemoteTexts : engine::PublisherStandIn {
  std::map<std::string, std::string, std::less<>> texts;
  std::string gameConfig(std::string_view key) const override {
    const auto text = texts.find(key);
    return text == texts.end() ? "" : text->second;
  }
};

struct RemoteAllowed : config::IAppConfigService {
  bool UseOrvane() const override { return true; }
  bool UseRemoteConfig() const override { return true; }
};

// The order of the members matters: allowed must exist before tables is built from it, and remote
// before the constructor's body hands it to the publisher. Tests change remote->texts afterwards,
// which works because the publisher shares the same object.
class RemoteTables : public testing::Test {
 protected:
  RemoteTables() { engine::Publisher(remote); }

  engine::Application application;
  std::shared_ptr<RemoteTexts> remote = std::make_shared<RemoteTexts>();
  RemoteAllowed allowed;
  config::Tables tables{allowed};
  engine::LogCapture log;
};

TEST_F(RemoteTables, RemoteTextComesBeforeThePackagedTable) {
  // Both rows have type 0 and the keys come as 9, then 8. GetIdByType must give 9, the first in
  // the text and not the smallest.
  remote->texts["stations_data"] = R"({"stationsById":{"keys":[{"value":9},{"value":8}],)"
                                   R"("values":[{"name":"b","type":0},{"name":"a","type":0}]}})";
  int loaded = 0;
  (void)tables.stations.OnLoaded([&] { ++loaded; });
  tables.stations.Initialize();
  // The second call must not load again, or the listener would be told twice. A listener that
  // comes after loading is called at once, which brings the count to 2.
  tables.stations.Initialize();
  EXPECT_EQ(loaded, 1);
  (void)tables.stations.OnLoaded([&] { ++loaded; });
  EXPECT_EQ(loaded, 2);

  EXPECT_TRUE(tables.stations.IsRemote());
  EXPECT_EQ(tables.stations.GetIdByType(config::EStationType::Craft), 9);
  EXPECT_EQ(tables.stations.GetIdByType(config::EStationType::WeaponUpgrade), GlobalId::Empty);
  EXPECT_EQ(tables.stations.TryGet(7), nullptr);
  EXPECT_THROW(tables.stations.Get(7), std::out_of_range);

  // No text is published for this table, so the packaged one serves without an error.
  tables.weapons.Initialize();
  EXPECT_FALSE(tables.weapons.IsRemote());
  EXPECT_FALSE(tables.weapons.HasLostRows());
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(RemoteTables, WrongTextIsLoggedAndThePackagedTableServes) {
  // The first text breaks off at the tenth character: the brace, the quoted name, the colon and
  // the space fill nine columns. The fourth has the key 1 twice, and the last has a text where a
  // number belongs, so its problem carries the full path.
  const std::pair<const char*, const char*> cases[] = {
      {"{\"dict\": secret", "line 1, column 10"},
      {"{}", "holds nothing"},
      {R"({"weaponById":{"keys":[],"values":[]}})", "holds nothing"},
      {R"({"dict":{"keys":[{"value":1},{"value":1}],"values":[{},{}]}})", "dict: "},
      {R"({"dict":{"keys":[{"value":1}],"values":[{"repairTimeS":"long"}]}})",
       "dict.values[0].repairTimeS: expected a number, found a text"},
  };
  for (const auto& [text, problem] : cases) {
    remote->texts["repairables_data"] = text;
    // Every case needs a table of its own, since one that has been initialized doesn't load again.
    config::RepairableBase table(allowed);
    log.Clear();
    table.Initialize();
    EXPECT_EQ(log.Errors("[RepairableBase]"), 1) << text;
    EXPECT_TRUE(log.Has(problem)) << log.Messages().at(0).message;
    // The log tells where the mistake is but must not quote the published text.
    EXPECT_FALSE(log.Has("secret"));
    EXPECT_FALSE(table.Data.dict.empty());
  }
}

TEST_F(RemoteTables, EmptiedTablesGiveWay) {
  // All of these can be parsed, yet none gives its table enough to work with: lists are empty, a
  // settings record names no member, or a location lacks its missions or levels.
  const std::pair<const char*, const char*> cases[] = {
      {"player_level_data", R"({"levelById":[]})"},
      {"weapons_data", R"({"weaponById":{"keys":[],"values":[]},"aimById":{}})"},
      {"game_settings", R"({"Common":{}})"},
      {"missions_data", R"({"dict":{"keys":["Yard"],"values":[{"missions":[]}]}})"},
      {"missions_data", R"({"dict":{"keys":["Town"],"values":[{"missions":[{}]}]}})"},
      {"locations_data", R"({"dict":{"keys":["Yard"],"values":[{"name":"Yard"}]}})"},
  };
  for (const auto& [key, text] : cases) {
    // Replaces the whole map, so only one table has a published text in each round, and the single
    // error expected below must come from it.
    remote->texts = {{key, text}};
    config::Tables loaded(allowed), packaged;
    loaded.Initialize();
    packaged.Initialize();
    // Both sets of tables list theirs in the same order, so the index pairs each table with its
    // packaged twin. Comparing the data as well shows that nothing of the refused text stayed
    // behind.
    for (size_t i = 0; i < loaded.All().size(); ++i) {
      const auto& table = dynamic_cast<config::RemoteBase&>(*loaded.All()[i]);
      EXPECT_FALSE(table.IsRemote()) << text;
      EXPECT_EQ(table.ToDesignJson(),
                dynamic_cast<config::RemoteBase&>(*packaged.All()[i]).ToDesignJson());
    }
    EXPECT_EQ(log.Errors("The remote table is wrong"), 1) << text;
    log.Clear();
  }
}

TEST_F(RemoteTables, WhatARemoteTextLeavesOutStaysAsPackaged) {
  // Names one member only. The others must keep their packaged values and not fall to 0, which
  // StartCurrencyAmount shows.
  remote->texts["game_settings"] = R"({"Common":{"AndroidFps":30}})";
  tables.gameSettings.Initialize();
  EXPECT_TRUE(tables.gameSettings.IsRemote());
  EXPECT_EQ(tables.gameSettings.Data.Common.AndroidFps, 30);
  EXPECT_GT(tables.gameSettings.Data.Common.StartCurrencyAmount, 0);
}

TEST_F(RemoteTables, AFactoryWithoutInputGivesWay) {
  config::Tables packaged;
  packaged.Initialize();
  Json table = packaged.factories.ToRemoteJson();
  // A null and an empty object must both count as a missing amount.
  for (const Json& amount : {Json(), Json(Json::Object())}) {
    table["dict"]["values"].Items()[0]["inCurrencyAmount"] = amount;
    remote->texts["factories_data"] = table.Write();
    config::Tables loaded(allowed);
    loaded.Initialize();
    // Reading alone accepts the factory. Only the check of all tables finds the missing input and
    // puts the packaged table back, so the two steps must come in this order.
    EXPECT_TRUE(loaded.factories.IsRemote());
    config::RefuseUnfitRemoteTables(loaded.All());
    EXPECT_FALSE(loaded.factories.IsRemote());
    EXPECT_EQ(log.Errors("juiceStand.inCurrencyAmount: is missing"), 1);
    log.Clear();
  }
}

// Each call of read starts from what the one before it left in the table, so the mistakes pile up
// and the expected counts depend on the order of the calls.
TEST(Tables, OneWrongRecordCostsNoOther) {
  config::Tables tables;
  tables.Initialize();
  const auto read = [&](config::RemoteBase& table, auto spoil) {
    Json json = table.ToDesignJson();
    spoil(json["dict"]["Yard"]);
    // While this object lives, mistakes are collected in it and reading goes on; without it
    // ReadDesignJson would throw at the first one. It must therefore be made before the call.
    config::TolerantReading reading;
    table.ReadDesignJson(json);
    EXPECT_EQ(reading.mistakes.size(), 1u);
    // Copied into a string, because the text of what() belongs to the mistake and goes with it
    // when reading is destroyed.
    return std::string(reading.mistakes.at(0).what());
  };
  const int missions = tables.missions.Data.dict.At("Yard").missions.Length();
  EXPECT_EQ(read(tables.missions,
                 [](Json& yard) { yard["missions"].Items()[3]["missionType"] = "Dance"; }),
            "dict.Yard.missions[3].missionType: nothing is named \"Dance\"");
  // A mission that can't be read keeps its place in the list. The length is unchanged and number 4
  // is still number 4, so indices into the list stay right.
  ASSERT_EQ(tables.missions.Data.dict.At("Yard").missions.Length(), missions);
  EXPECT_EQ(tables.missions.Data.dict.At("Yard").missions[4].missionType,
            config::EMissionType::BuildStation);

  const int actions = static_cast<int>(tables.actionGraph.GetActions("Yard").Count());
  EXPECT_EQ(read(tables.actionGraph,
                 [](Json& yard) { yard["actions"]["openGate"]["reward"]["mony"] = 3; }),
            "dict.Yard.actions.openGate.reward: nothing is named \"mony\"");
  EXPECT_EQ(read(tables.actionGraph,
                 [](Json& yard) { yard["actions"]["openGate"]["reward"]["money"] = -3; }),
            "dict.Yard.actions.openGate.reward.money: must not be below 0");
  // Both mistakes were made in openGate, so one action is gone and not two.
  EXPECT_EQ(tables.actionGraph.GetActions("Yard").Count(), actions - 1);
  EXPECT_EQ(read(tables.actionGraph,
                 [](Json& yard) { yard["actions"]["takeCrowbar"]["args"] = nullptr; }),
            "dict.Yard.actions.takeCrowbar.WeaponLootId: is missing");
  EXPECT_EQ(read(tables.missions,
                 [](Json& yard) { yard["missions"].Items()[9]["parameters"]["Amount"] = 0; }),
            "dict.Yard.missions[9].Amount: must be above 0");
  // A misspelled member costs nothing else.
  EXPECT_EQ(
      read(tables.actionGraph, [](Json& yard) { yard["actions"]["takeCrowbar"]["rewards"] = 3; }),
      "dict.Yard.actions.takeCrowbar.rewards: the record has no such member");
  EXPECT_EQ(tables.actionGraph.GetActions("Yard").Count(), actions - 1);
}

TEST(Tables, WhatIsWrongInAPackagedTableIsLeftOut) {
  const TemporaryFolder folder;
  std::filesystem::create_directory(folder.path / "RemoteConfigs");
  engine::AssetsFolder(folder.path);
  const engine::LogCapture log;
  // Writes the text as the packaged table, loads it into new tables and returns how many records
  // are left. The unnamed stream closes at the end of its statement, so the file is complete
  // before it is read.
  const auto load = [&](std::string_view text) {
    std::ofstream(folder.path / "RemoteConfigs" / "RepairableData.json") << text;
    engine::AssetsFolder(folder.path);
    config::Tables tables;
    tables.repairables.Initialize();
    EXPECT_TRUE(tables.repairables.HasLostRows()) << text;
    return tables.repairables.Data.dict.Count();
  };
  // Record 1 has a text for a number and \"nobody\" is no known name, so only record 2 remains.
  EXPECT_EQ(load(R"({"dict": {"1": {"repairTimeS": "long"}, "2": {}, "nobody": {}}})"), 1);
  EXPECT_EQ(log.Errors("The packaged table RemoteConfigs/RepairableData is wrong. dict.1.repair"),
            1);
  // The second of two keys.
  EXPECT_EQ(load(R"({"dict": {"1": {}, "2": {}, "1": {}}})"), 2);
  EXPECT_EQ(load("{"), 0);
  EXPECT_EQ(load("[]"), 0);
  // Two for the first text, which has two wrong records, and one for each of the other three.
  EXPECT_EQ(log.Errors(), 5);
  // The folder is a setting for the whole process, so later tests would otherwise look into the
  // temporary one.
  engine::AssetsFolder({});
}

// A mistake is logged in any case, but rows count as lost only if data is missing afterwards. An
// unknown member or an extra part beside dict costs no record; a misspelled dict or a value of the
// wrong kind does.
TEST(Tables, OnlyLostRecordsCountAsLostRows) {
  const TemporaryFolder folder;
  std::filesystem::create_directory(folder.path / "RemoteConfigs");
  const engine::LogCapture log;
  struct Case {
    const char* text;
    bool isAnyLost;
  };
  // Only the first element names its type, since the element type of the list is deduced from it
  // and the others are converted.
  for (const auto& [text, isAnyLost] : {
           Case{R"({"dict": {"1": {"repairTmeS": 3}, "2": {}}})", false},
           {R"({"dict": {"1": {}}, "notes": {"by": {"who": "me"}}})", false},
           {R"({"dict": {"1": {}}, "notes": "old"})", false},
           {R"({"dcit": {"1": {}}})", true},
           {R"({"dict": {"1": {"repairTimeS": "3"}}})", true},
       }) {
    std::ofstream(folder.path / "RemoteConfigs" / "RepairableData.json") << text;
    engine::AssetsFolder(folder.path);
    config::Tables tables;
    tables.repairables.Initialize();
    EXPECT_EQ(tables.repairables.HasLostRows(), isAnyLost) << text;
  }
  // One error for each of the five texts, including the three that lose nothing.
  EXPECT_EQ(log.Errors("The packaged table RemoteConfigs/RepairableData is wrong"), 5);
  engine::AssetsFolder({});
}

TEST_F(RemoteTables, DesignsAreKnownByTheirKeys) {
  config::Tables packaged;
  packaged.Initialize();
  Json table = packaged.blueprints.ToRemoteJson();
  Json::Array& keys = table["dict"]["keys"].Items();
  // Takes out a key but leaves its value. With keys A, B, C and values a, b, c, the keys A and C
  // remain and C now gets b.
  keys.erase(keys.begin() + 1);
  remote->texts["blueprints_data"] = table.Write();
  tables.Initialize();
  ASSERT_TRUE(tables.blueprints.IsRemote());
  // The lists by type must hold only ids that the table has, even if there are more values than
  // keys.
  for (const auto& [slot, place] : tables.decorSlots.Data.dict) {
    for (const GlobalId id : tables.blueprints.GetByBlueprintType(place.blueprintType)) {
      EXPECT_TRUE(tables.blueprints.Has(id));
    }
  }
  // But by now all that follow have another's.
  config::RefuseUnfitRemoteTables(tables.All());
  EXPECT_FALSE(tables.blueprints.IsRemote());
}

TEST_F(RemoteTables, TablesThatDontFitTheOthersGiveWay) {
  // This weapon table lacks what constructions and others name.
  remote->texts["weapons_data"] =
      R"({"weaponById":{"keys":[{"value":9}],"values":[{"array":[{"dps":1}]}]}})";
  remote->texts["missions_data"] =
      R"({"dict":{"keys":["Yard"],"values":[{"missions":[{"missionType":3,"parameters":"!"}]}]}})";
  // Loading notices only the parameters that can't be unpacked. That other tables name weapons
  // which are no longer there shows once all are loaded, in RefuseUnfitRemoteTables.
  tables.Initialize();
  EXPECT_TRUE(tables.weapons.IsRemote());
  EXPECT_EQ(log.Errors(), 1);  // the packed parameters
  config::RefuseUnfitRemoteTables(tables.All());
  EXPECT_FALSE(tables.weapons.IsRemote());
  EXPECT_FALSE(tables.missions.IsRemote());
  EXPECT_TRUE(log.Has("in WeaponsData"));
  EXPECT_GE(log.Errors("[MissionsBase]"), 1);
  // What remains after the refusal must fit together as a whole, not just the tables that were
  // replaced.
  EXPECT_TRUE(config::FindTableProblems(tables.All()).empty());
}

// The values are changed in memory after loading, past all checks made while reading, so only
// FindTableProblems can notice them.
TEST(Tables, ValuesWithWhichNothingWorksAreFound) {
  config::Tables tables;
  tables.Initialize();
  tables.factories.Data.dict.At(config::IdNamed("juiceStand")).maxOutStackAmount = 6;
  tables.factories.Data.dict.At(config::IdNamed("sawmill")).maxInAmount = 2;
  tables.blueprints.Data.dict.At(config::IdNamed("armchair")).orderTimeS = 0;
  auto& actions = tables.actionGraph.Data.dict.At("Yard").actions;
  actions.At(config::IdNamed("installPorch")).requiredActionIds = {
      config::IdNamed("buildWorkbench")};
  // Each waits for the other.
  actions.At(config::IdNamed("blowLeaves")).requiredActionIds = {config::IdNamed("openGate")};
  // The record now carries another id than the key it is stored under.
  actions.At(config::IdNamed("breakCrates")).id = config::IdNamed("openGate");
  actions.At(config::IdNamed("buildWorkbench")).stageId = {};
  actions.Remove(config::IdNamed("repairFountain"));
  auto& missions = tables.missions.Data.dict.At("Yard").missions;
  missions[1].captionTemplate = "";
  std::vector<std::string> problems;
  for (const auto& problem : config::FindTableProblems(tables.All())) {
    // Keeps the part before the colon, so the test depends on who is named and not on the wording.
    problems.push_back(problem.text.substr(0, problem.text.find(':')));
  }
  // Nine changes give ten problems, since two actions that wait for each other are both named. The
  // missions are numbered from 1 in their names, so missions[1] appears as 02.
  EXPECT_THAT(problems, testing::UnorderedElementsAre(
                            "juiceStand", "sawmill", "dict.armchair.orderTimeS", "installPorch",
                            "openGate", "blowLeaves", "breakCrates", "buildWorkbench",
                            "Yard.02_unlock_blockage", "Yard.43_restore_repairable"));
}

// "dict.mailbox.repairTimeS", with numbers for places in lists.
Json& At(Json& json, std::string_view path) {
  // Takes one name off the path and calls itself with the rest; the last name has no dot after it.
  // In a list the name must be a number, and at() throws if it is too high. In an object a name
  // that isn't there yet is added, which lets a case add a misspelled member.
  const size_t end = path.find('.');
  const std::string_view name = path.substr(0, end);
  Json& member = json.IsArray() ? json.Items().at(std::stoul(std::string(name))) : json[name];
  return end == std::string_view::npos ? member : At(member, path.substr(end + 1));
}

// Each case puts one wrong value into otherwise sound tables and expects exactly one problem. A
// single mistake must not draw a tail of others behind it.
TEST(Tables, AWrongValueIsToldByOneLine) {
  struct Case {
    const char* table;
    const char* member;
    const char* value;
    const char* problem;
  };
  // The values are JSON, so a text needs its own quotes. They must be such that ReadDesignJson
  // still accepts them, because it would throw here; the problem has to come from
  // FindTableProblems.
  constexpr Case Cases[] = {
      {"FactoriesData", "dict.juiceStand.outCurrencyAmount", R"({"money": 0})",
       "dict.juiceStand.outCurrencyAmount: must be above 0"},
      {"GeneratorsData", "dict.appleTree.produceTimeS", "-1",
       "dict.appleTree.produceTimeS: must be above 0"},
      {"ConvertersData", "dict.woodTrader.inCurrency", "null",
       "dict.woodTrader.inCurrency: is missing"},
      {"PlayerLevelData", "levelById", "[]", "levelById: is missing"},
      {"PlayerLevelData", "levelById.1.xpTotal", "20",
       "levelById: xpTotal must not fall from level to level"},
      {"ActionGraphData", "dict.Yard.actions.openGate.requiredActionIds.0", "\"\"",
       "dict.Yard.actions.openGate.requiredActionIds[0]: names nothing"},
      {"ActionGraphData", "dict.Yard.actions.upgradeCrowbar2.args.Level", "9",
       "upgradeCrowbar2: nobody sells level 9 of crowbar"},
      {"AttributesData", "dict.playerAttributes.moveSpeed", "0",
       "playerAttributes: moveSpeed must be above 0"},
      {"AttributesData", "dict.crateAttributes.weaponLevel", "9",
       "crate: no tool of the player breaks Garbage of this level"},
      {"CharactersData", "dict.Player.weaponIds", R"(["broom", "hammer", "roller", "leafBlower"])",
       "hallWalls: the player never gets its cleanWeaponId sponge"},
      {"CharactersData", "dict.Player.weaponIds", "[]", "Player: must have weaponIds"},
      {"DecorSlotData", "dict.porchChair.blueprintType", "\"Char\"",
       "porchChair: no blueprint of the type \"Char\" has isDefault"},
      {"WeaponLootData", "weaponLootById.crowbarLoot.level", "9",
       "crowbarLoot: crowbar has no level 9"},
      {"WeaponsData", "weaponById.crowbar.array.0.dps", "0", "crowbar: dps must be above 0"},
      {"WeaponsData", "aimById.jackhammerAim.parametersJson", R"({"distance": 1, "radus": 1.8})",
       "jackhammerAim: parametersJson.radus: the record has no such member"},
      {"WeaponsData", "aimById.broomAim.parametersJson.radiusMax", "0.1",
       "broomAim: radiusMax must be above radiusMin"},
      {"BuffsData", "buffs.busyHands.variables", R"({"percent": 2})",
       "busyHands: variables.percent: the record has no such member"},
      {"BuffsData", "buffs.strongArm.variables", R"({"percents": 2})",
       "strongArm: must have damagePercent"},
      {"BuffsData", "buffs.heavyTool.variables.percents", "-0.3",
       "heavyTool: percents must not be below 0"},
      {"BuffsData", "buffs.heavyTool.variables.percents", "3",
       "heavyTool: nobody can walk with percents from 1"},
      {"MissionsData", "dict.Yard.missions.0.captionTemplate", "\"{0} leaves to go\"",
       "Yard.01_destroy_garbage_group: nothing is put into a place in its captionTemplate"},
      {"MissionsData", "dict.Yard.missions.6.captionTemplate", "\"Craft {1}\"",
       "Yard.07_craft_recipe: nothing is put into a place in its captionTemplate"},
  };
  config::Tables tables;
  tables.Initialize();
  for (const Case& wrong : Cases) {
    // Kept in a variable, so that the iterator found below points into a list that still exists.
    // The name in a case must match a ResourceName, as the result is used at once.
    const auto all = tables.All();
    const auto found = std::ranges::find_if(all, [&](config::IRemoteBase* base) {
      return dynamic_cast<config::RemoteBase&>(*base).ResourceName() == wrong.table;
    });
    auto& table = dynamic_cast<config::RemoteBase&>(**found);
    // The state before the change, read back at the end of the round because all cases share the
    // same tables. The expectation in between doesn't end the test when it fails, so the restoring
    // always follows it.
    const Json sound = table.ToDesignJson();
    Json json = sound;
    At(json, wrong.member) = Json::Parse(wrong.value);
    table.ReadDesignJson(json);
    std::vector<std::string> problems;
    for (const auto& problem : config::FindTableProblems(tables.All())) {
      problems.push_back(problem.text);
    }
    EXPECT_THAT(problems, ElementsAre(wrong.problem)) << wrong.member;
    table.ReadDesignJson(sound);
  }
}

TEST_F(RemoteTables, WhoMakesAnotherTableWrongGivesWay) {
  config::Tables packaged;
  packaged.Initialize();
  Json table = packaged.blueprints.ToRemoteJson();
  // Blueprints without a default are only missed by the decor slots, so the problem is reported
  // for a packaged table. The remote one that caused it must give way all the same.
  for (Json& blueprint : table["dict"]["values"].Items()) blueprint["isDefault"] = false;
  remote->texts["blueprints_data"] = table.Write();
  tables.Initialize();
  ASSERT_TRUE(tables.blueprints.IsRemote());
  config::RefuseUnfitRemoteTables(tables.All());
  EXPECT_FALSE(tables.blueprints.IsRemote());
  EXPECT_TRUE(config::FindTableProblems(tables.All()).empty());
}

TEST_F(RemoteTables, ABuffCanBeSwitchedOff) {
  config::Tables packaged;
  packaged.Initialize();
  const foundation::GlobalId id = config::IdNamed("heavyTool");
  // The variables are a JSON text inside the record. 0 is the lowest value of percents that is
  // allowed, so the remote table must stay; had it been refused, the packaged value would come
  // back.
  packaged.buffs.Data.buffs.At(id)->variables = R"({"percents": 0})";
  remote->texts["buffs_data"] = packaged.buffs.ToRemoteJson().Write();
  tables.Initialize();
  config::RefuseUnfitRemoteTables(tables.All());
  EXPECT_EQ(tables.buffs.Get(id)->GetVariables<config::BuffVariables>().percents, 0);
}

TEST_F(RemoteTables, FurnitureNeedsItsTemplate) {
  tables.Initialize();
  const auto problems = [&] { return config::FindTableProblems(tables.All()).size(); };
  // As long as no template is registered at all, the check for missing ones is left out. Tables
  // can thus be tested without any content.
  EXPECT_EQ(problems(), 0u) << "without any templates none is missing";
  // Looking for a template must not build it, and the throw would give that away. The return type
  // has to be written out, since a lambda that only throws would return void.
  const auto build = []() -> engine::SceneObject& { throw std::logic_error("Nobody builds it"); };
  for (const auto& [id, blueprint] : tables.blueprints.Data.dict) {
    engine::RegisterTemplateInfo({"Content/Furniture/" + blueprint.visualId, build});
  }
  EXPECT_EQ(problems(), 0u);
  // One letter short, so it matches none of the names registered above.
  tables.blueprints.Data.dict.At(config::IdNamed("armchair")).visualId = "Armchar";
  EXPECT_EQ(problems(), 1u);
}

TEST(Tables, ReadableAndRemoteFormAreTheSameData) {
  // The tables in copies are never initialized, so whatever they write out must have come through
  // the texts read here.
  config::Tables tables, copies;
  tables.Initialize();
  // These three changes bring in values that the conversion could lose: a caption with a place to
  // fill, a list and a reward that are empty.
  tables.missions.Data.dict.At("Yard").missions[0].captionTemplate = "{0} crates to go";
  tables.locations.Data.dict.At("Yard").levels[0].unlockedFeatures = {};  // left out
  tables.blockages.Data.dict.At(config::IdNamed("gate")).rewardCurrencies = {};
  for (size_t i = 0; i < tables.All().size(); ++i) {
    const auto& table = dynamic_cast<config::RemoteBase&>(*tables.All()[i]);
    auto& copy = dynamic_cast<config::RemoteBase&>(*copies.All()[i]);
    const Json remote = table.ToRemoteJson();
    // Goes through written text and back, so that mistakes in writing or parsing show up as well.
    // Afterwards the copy reads its own design form, and its remote form must still be the same.
    copy.ReadRemoteJson(Json::Parse(remote.Write()));
    // As lines, so that a failure shows those that differ.
    EXPECT_EQ(copy.ToRemoteJson().Write(2), remote.Write(2)) << table.ResourceName();
    copy.ReadDesignJson(copy.ToDesignJson());
    EXPECT_EQ(copy.ToRemoteJson().Write(2), remote.Write(2)) << table.ResourceName();
  }
}

TEST(Tables, PackedRecords) {
  // The packed texts are fixed to the letter, so a change of the format can't pass as long as Pack
  // and Unpack merely agree with each other.
  EXPECT_EQ(config::Pack(config::CleanConstructionParams{5001}), "AQABAA4AAACJEwAAAAAAAA==");
  EXPECT_EQ(config::Pack(config::UpgradeWeaponArgs{5001, 2}),
            "AgABABQAAAACABgAAACJEwAAAAAAAAIAAAA=");
  const std::string slots = "AQABABoAAAACAAAAWRsAAAAAAABaGwAAAAAAAA==";
  EXPECT_EQ(config::Pack(config::PlaceDecorInSlotParams{{7001, 7002}}), slots);
  EXPECT_THAT(config::Unpack<config::PlaceDecorInSlotParams>(slots).DecorSlotIds,
              ElementsAre(7001, 7002));
  // Besides an empty text and a stray character, these are the first eight characters of the first
  // packed text above, and that text with two characters changed.
  for (const char* text : {"", "?", "AQABAA4A", "AQABAP8AAACJEwAAAAAAAA=="}) {
    EXPECT_THROW(config::Unpack<config::CleanConstructionParams>(text), std::logic_error) << text;
  }
}

// Without a TolerantReading the first mistake throws. The exception is caught by hand to look at
// its message, and the line after the call is reached only if nothing was thrown.
TEST(Tables, DesignTextNamesMistakes) {
  config::Tables tables;
  const std::pair<const char*, const char*> cases[] = {
      {R"({"dict":{"mailbox":{"repairTime":4}}})", "repairTime: the record has no such member"},
      {R"({"dict":{"mailbox":{"rewardCurrency":{"mony":4}}}})", "nothing is named \"mony\""},
      {R"({"dict":{"mailbox":{},"mailbox":{}}})", "mailbox: stands there twice"},
  };
  for (const auto& [text, problem] : cases) {
    try {
      tables.repairables.ReadDesignJson(Json::Parse(text));
      ADD_FAILURE() << text;
    } catch (const engine::JsonException& exception) {
      EXPECT_THAT(exception.what(), testing::HasSubstr(problem));
    }
  }
}

TEST(Tables, WeaponLevels) {
  engine::LogCapture log;
  config::Tables tables;
  tables.weapons.ReadRemoteJson(Json::Parse(
      R"({"weaponById":{"keys":[{"value":1}],"values":[{"array":[{"dps":1},{"dps":2},{"dps":3}]}]}})"));
  const config::WeaponsBase& weapons = tables.weapons;
  // Levels count from 1, so level 2 is the second entry with dps 2.
  EXPECT_EQ(weapons.GetWeapon(1, 2).dps, 2);
  EXPECT_EQ(log.Errors(), 0);
  // Levels outside 1 to 3 give the last one, whether too high or 0. An unknown weapon has no such
  // substitute, and TryGetWeapon returns null for it.
  EXPECT_EQ(weapons.GetWeapon(1, 5).dps, 3);
  EXPECT_EQ(weapons.TryGetWeapon(1, 0)->dps, 3);
  EXPECT_EQ(log.Errors("[WeaponsBase]  No level '0' for weapon '1'. Return last level."), 1);
  EXPECT_EQ(weapons.TryGetWeapon(2, 1), nullptr);
  EXPECT_EQ(log.Errors(), 2);
}

TEST(Tables, LevelCurve) {
  config::Tables tables;
  // The xpTotal of a level is the most xp with which one is still in it: 100 is level 1 and 101 is
  // level 2. Beyond the last total, as with 401, the level stays 3.
  tables.playerLevels.Data.levelById = {{.xpTotal = 100}, {.xpTotal = 250}, {.xpTotal = 400}};
  const config::IPlayerLevelBase& levels = tables.playerLevels;
  const std::pair<int64_t, int> levelByXp[] = {{0, 1}, {100, 1}, {101, 2}, {401, 3}};
  for (const auto& [xp, level] : levelByXp) EXPECT_EQ(levels.GetLevelByTotalXp(xp), level);
  const std::pair<int, int64_t> next[] = {{0, 0}, {1, 100}, {3, 400}};
  for (const auto& [level, xp] : next) EXPECT_EQ(levels.GetNextLevelTotalXp(level), xp);
  // Asks where a level begins: level 2 does at 100, where level 1 ends. The last level and numbers
  // beyond it give 400, the end of the curve.
  const std::pair<int, int64_t> total[] = {{1, 0}, {2, 100}, {3, 400}, {9, 400}};
  for (const auto& [level, xp] : total) EXPECT_EQ(levels.GetLevelTotalXp(level), xp);
  EXPECT_TRUE(levels.IsLastLevel(3));
  EXPECT_FALSE(levels.IsLastLevel(2));
  // A level that is too high gives the last record, while 0 throws, because levels start at 1.
  EXPECT_EQ(levels.Get(7).xpTotal, 400);
  EXPECT_THROW(levels.Get(0), std::out_of_range);
  // The reference levels still looks at the same table and sees it empty. Then Get(1) must return
  // a level without a reward instead of throwing.
  tables.playerLevels.Data = {};
  EXPECT_EQ(levels.GetMaxTotalXp(), 0);
  EXPECT_TRUE(levels.Get(1).reward.IsEmpty());
}

// Covers the lookups that go from a property back to its records, with the packaged data. Finding
// nothing isn't an error: it gives an empty list, an empty record, GlobalId::Empty or null,
// depending on the lookup.
TEST(Tables, Indices) {
  config::Tables tables;
  tables.Initialize();
  const auto id = [](const char* name) { return config::IdNamed(name); };
  EXPECT_THAT(tables.garbage.GetGarbageWithCurrencyId(id("metal")),
              ElementsAre(id("scrap"), id("concrete")));
  EXPECT_THAT(tables.generators.GetGeneratorsWithOutCurrencyId(id("wood")), ElementsAre());
  EXPECT_THAT(tables.hireAssistants.GetUnlockedByRoomId("Porch"), ElementsAre("gardener"));
  EXPECT_EQ(tables.hireAssistants.TryGet("gardener")->GetExtraParam("Houses").entries.size(), 1u);
  EXPECT_EQ(tables.hireAssistants.TryGet("gardener")->GetExtraParam("None").entries.size(), 0u);
  EXPECT_EQ(tables.weaponUpgrades.GetUpgradeBuildingId(id("broom"), 3), id("cleaningCart"));
  EXPECT_EQ(tables.weaponUpgrades.GetUpgradeBuildingId(id("broom"), 9), GlobalId::Empty);
  EXPECT_EQ(tables.characters.Get(config::ECharacterType::Tenant).characterType,
            config::ECharacterType::Tenant);
  EXPECT_FALSE(tables.missions.HasMissionIndex("Yard", -1));
  EXPECT_EQ(tables.buffs.Get(7), nullptr);
}

TEST(Tables, MissingAssetsAreLoggedOnce) {
  engine::LogCapture log;
  // The cache is shared by the whole process. An earlier test may already have asked for the same
  // id, and then the error counted below would not be logged again.
  config::IconAssets::Clear();
  EXPECT_FALSE(config::IconAssets::Get("Nothing"));
  EXPECT_FALSE(config::IconAssets::Get("Nothing"));
  EXPECT_EQ(log.Errors("[IconAssets] No Sprite with id 'Nothing'"), 1);
  // An id that climbs out of its folder must not find a file elsewhere.
  EXPECT_FALSE(config::IconAssets::Get("../../RemoteConfigs/Ids"));
  config::IconAssets::Clear();
  log.Clear();

  config::CurrencyAssets::Clear();
  // An empty amount has no name but is no mistake, so it logs nothing. The unknown id 77 is asked
  // for twice, once for its name and once for its weight, and logged once.
  EXPECT_EQ(config::GetName({}), "");
  EXPECT_EQ(log.Errors(), 0);
  EXPECT_EQ(config::GetName({77, 1}), "");
  EXPECT_EQ(config::GetWeight({77, 1}), 0);
  EXPECT_EQ(log.Errors("[CurrencyAssets] No CurrencyData with id '77'"), 1);
}

TEST(Tables, DropSizeGrowsWhilePaying) {
  config::CurrenciesSetting setting;
  // The curve rises from 0 to 2.5 over a period of 2. An input of 20 lies far beyond it and stays
  // at the end value, which comes out as the whole number 2.
  setting.dropAmountCurve = engine::Curve::Line(0, 0, 1, 2.5f);
  setting.dropGrowPeriodS = 2;
  EXPECT_EQ(setting.EvaluateDropSize(0), 0);
  EXPECT_EQ(setting.EvaluateDropSize(20), 2);
}

TEST(Tables, SheetCells) {
  EXPECT_EQ(config::EntryValue("7").IntValue(), 7);
  EXPECT_EQ(config::EntryValue("x").IntValue(), 0);
  EXPECT_EQ(config::EntryValue("2.5").FloatValue(), 2.5f);
  // A comma counts as a decimal point, and a cell that is no number stays a text. The name that
  // comes twice turns into a list in the order of the cells, a single one stays a plain value, and
  // the empty cell is left out.
  const config::SchemaProperty cells[] = {{"a", "1,5"}, {"b", "42"}, {"c", ""}, {"a", "abc"}};
  EXPECT_EQ(config::ConvertToJsonObject(cells).Write(), R"({"a":[1.5,"abc"],"b":42})");
}

}  // namespace
