/*
 * Follows shared saves from their names, through upload and download, to the files they replace on
 * disk. The network tests run the storage class against a local store and step the application
 * until its tasks are done. The bundle tests build records in the real file format and check that
 * a sound bundle replaces everything, while an unsound one leaves the data untouched. The last
 * test covers the remembered picks.
 */
#include <gmock/gmock.h>

#include "debug/saves/cloud_storage.h"
#include "debug/saves/save_file_tool.h"
#include "debug/saves/save_history.h"
#include "debug/saves/save_info.h"
#include "engine/application.h"
#include "engine/log.h"
#include "persistence/dao/versioned_bytes.h"
#include "persistence/serializer/base64.h"
#include "persistence/serializer/bytes.h"
#include "persistence/serializer/values.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/location_state_vo.h"
#include "tests/debug/save_store.h"
#include "tests/engine/temporary_folder.h"

namespace {

using debug::SaveFileTool;
using debug::SaveInfo;
using engine::Json;
using testing::ElementsAre;

TEST(SaveInfo, IsReadFromTheName) {
  struct Case {
    std::string id, version;
    int32_t level, mission;
  };
  // Version parts may be joined by dots or underscores, and text around them is ignored. An L or M
  // counts when digits follow, so "Lost" gives no level and M5x gives 5. Numbers too large count
  // as missing: 2147483648 is one more than int32_t holds. The name of 100,000 digits checks that
  // length alone does no harm.
  for (const Case& expected : {
           Case{"1_4_2 House L7 M12", "1.4.2", 7, 12},
           Case{"1_10_15-House-L7-M12", "1.10.15", 7, 12},
           Case{"of 2.0.13, Lost L3 Map, not M5x L", "2.0.13", 3, 5},
           Case{"nothing 1_2", "0.0.0", 0, 0},
           Case{"1_99999999999_2 L99999999999 M2147483648", "0.0.0", 0, 0},
           Case{"", "0.0.0", 0, 0},
           Case{std::string(100'000, '1'), "0.0.0", 0, 0},
       }) {
    const SaveInfo info(expected.id);
    EXPECT_EQ(info.Version.ToString(), expected.version) << expected.id;
    EXPECT_EQ(info.Level, expected.level) << expected.id;
    EXPECT_EQ(info.Mission, expected.mission) << expected.id;
  }
}

struct SavesTest : testing::Test {
  // A saved file as it lies in a bundle.
  static std::string FileOf(std::span<const uint8_t> payload) {
    // A saved file has three layers: the record's bytes, a header with version 2.0.0 around them,
    // and Base64 as the outer text.
    persistence::ByteWriter writer;
    persistence::VersionedBytes{{2, 0, 0}, payload}.Write(writer);
    return persistence::ToBase64(writer.AsSpan());
  }
  template <class T>
  static std::string SavedFile(const std::string& version = "2.0.0") {
    // The version set here lies inside the record, apart from the one in the header. An empty one
    // yields a file that is well formed outside but unusable as a save.
    persistence::ByteWriter writer;
    T record;
    record.AppVersion = version;
    persistence::ToByte(record, writer);
    return FileOf(writer.AsSpan());
  }
  // The task makes progress while the application steps, so it cannot simply be waited for. After
  // 2000 rounds, at least two seconds, the result is asked for regardless. An exception of the
  // task comes out of Result, which the tests for failures rely on.
  template <class T>
  T Await(const engine::Task<T>& task) {
    for (int i = 0; i < 2000 && !task.IsDone(); ++i) {
      app.Step(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return task.Result();
  }
  static std::vector<std::string> FilesIn(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
      names.push_back(entry.path().filename().string());
    }
    // A directory is listed in no particular order, so the names are sorted before they are
    // compared.
    std::ranges::sort(names);
    return names;
  }

  const TemporaryFolder folder;
  engine::LogCapture log;
  engine::Application app{{.dataFolder = folder.path}};
  debug::FirebaseCloudStorage storage;
};

TEST_F(SavesTest, AreKeptUnderAnyName) {
  SaveStore store;
  // The empty store answers null, which is not the object of names that is expected.
  EXPECT_THROW(Await(storage.GetFileNames()), engine::JsonException);
  // Slashes, dots, a question mark, quotes, a percent sign and a letter outside ASCII would each
  // disturb a path or JSON if they were not escaped.
  const std::string name = "1_4_2 L7/../?\"%ü";
  Await(storage.Save(name, "{}"));
  EXPECT_THAT(store.Saves(), ElementsAre(testing::Pair(name, "{}")));
  EXPECT_EQ(Await(storage.Load(name)), "{}");
  EXPECT_EQ(Await(storage.Load("unknown")), "null");
  EXPECT_THROW(Await(storage.Save("", "{}")), std::invalid_argument);
  store.Put("b", "{}");
  store.Put("a", "{}");
  EXPECT_THAT(Await(storage.GetFileNames()), ElementsAre(name, "a", "b"));
  // The last save is the one with the greatest name: b is returned, although a was stored after
  // it.
  EXPECT_EQ(Await(storage.LoadLast()).Write(), R"({"b":{}})");
}

TEST_F(SavesTest, FailuresNeverTellTheToken) {
  const auto fail = [&]() -> std::string {
    try {
      Await(storage.Load("any"));
    } catch (const std::exception& exception) {
      return exception.what();
    }
    return "";
  };
  EXPECT_THAT(fail(), testing::StartsWith("Not configured"));
  const auto settings = engine::DataFolder().parent_path() / "saveStore.json";
  // The four settings fail at different points: no connection, a bad host name, an empty project
  // and text that is not JSON. In the last case a parser could easily quote the token in its
  // message.
  for (const char* text :
       {R"({"projectId": "saves", "domain": "localhost:1", "token": "Secret"})",
        R"({"projectId": "saves", "domain": "no such domain", "token": "Secret"})",
        R"({"projectId": "", "domain": "localhost:1", "token": "Secret"})",
        R"({"token: "Secret"})"}) {
    engine::ReplaceFile(settings, text);
    const std::string message = fail();
    EXPECT_NE(message, "");
    EXPECT_THAT(message, testing::Not(testing::HasSubstr("Secret")));
  }
  EXPECT_TRUE(log.Messages().empty());
}

TEST_F(SavesTest, ABundleReplacesAllThatWasSaved) {
  const std::filesystem::path data = engine::DataFolder();
  const std::string yard = SavedFile<persistence::LocationStateVo>();
  engine::ReplaceFile(data / "old.data", "old");
  engine::ReplaceFile(data / "old.data.bak", "older");
  engine::preferences::SetInt("old", 1);

  const auto replaceSaves = SaveFileTool::ExportFromJObject(
      Json::Object{{"Yard", yard}, {"generalState", SavedFile<persistence::GeneralStateVo>()}});
  // Checking the bundle and replacing the saves are separate steps. Up to the call of the returned
  // function the old files are all still there.
  EXPECT_THAT(FilesIn(data), ElementsAre("old.data", "old.data.bak"));
  replaceSaves();
  // Backups and preferences go as well, so nothing of the earlier progress can mix with the
  // imported one.
  EXPECT_THAT(FilesIn(data), ElementsAre("Yard.data", "generalState.data"));
  EXPECT_EQ(engine::preferences::GetInt("old"), 0);
  EXPECT_FALSE(std::filesystem::exists(data.parent_path() / "import"));

  // A folder with the ending of a save, and the uid file, must both be left out of the bundle,
  // which therefore has two members.
  std::filesystem::create_directory(data / "more.data");
  engine::ReplaceFile(data / "uid", "1234");
  const Json bundle = SaveFileTool::ConvertToJObject();
  ASSERT_EQ(bundle.Members().size(), 2u);
  EXPECT_EQ(bundle.Members()[0].first, "Yard");
  EXPECT_EQ(bundle["Yard"].AsText(), yard);
}

TEST_F(SavesTest, AnUnsoundBundleChangesNothing) {
  const std::filesystem::path data = engine::DataFolder();
  engine::ReplaceFile(data / "Yard.data", "mine");
  const std::string general = SavedFile<persistence::GeneralStateVo>();
  const std::string good = SavedFile<persistence::LocationStateVo>();
  std::string damaged = good;
  // Exchanges one character for another that is valid in Base64, so the text still decodes but its
  // content is changed.
  damaged[24] = damaged[24] == 'A' ? 'B' : 'A';
  Json::Object many{{"generalState", general}};
  // These entries are sound one by one, so their number is the reason for the refusal.
  for (int i = 0; i < 1000; ++i) many.emplace_back(std::to_string(i), good);
  std::vector<Json> bundles{Json(), Json("text"), Json(Json::Array{good}), Json(Json::Object{}),
                            Json(many)};
  using File = std::pair<std::string, Json>;
  // Each of these is added to a bundle that would otherwise be accepted, so the refusal is due to
  // this entry: its content in the first four, its name in the rest. Names that lead out of the
  // folder are among them.
  for (const File& file : {
           File{"House", 7},
           {"House", "no Base64!"},
           {"House", damaged},
           {"House", "aGVsbG8="},
           {"../preferences", good},
           {"/tmp/House", good},
           {"..", good},
           {"", good},
           {std::string(300, 'x'), good},
       }) {
    bundles.push_back(Json::Object{{"generalState", general}, {"Yard", good}, file});
  }
  for (const std::string& empty :
       {FileOf(persistence::AsBytes("no record")), FileOf(std::vector<uint8_t>(2)),
        SavedFile<persistence::LocationStateVo>("")}) {
    // The unusable record is tried once as the location and once as the general state, since both
    // have to be checked.
    bundles.push_back(Json::Object{{"generalState", general}, {"Yard", empty}});
    bundles.push_back(Json::Object{{"generalState", empty}, {"Yard", good}});
  }
  // Neither part is enough alone: a general state needs a location, and locations need a general
  // state.
  bundles.push_back(Json::Object{{"generalState", general}});
  bundles.push_back(Json::Object{{"Yard", good}, {"House", good}});
  for (const Json& bundle : bundles) {
    EXPECT_ANY_THROW((void)SaveFileTool::ExportFromJObject(bundle))
        << bundle.Write().substr(0, 100);
    // Checked after each bundle, so a partial import would be seen at the bundle that caused it.
    EXPECT_THAT(FilesIn(data), ElementsAre("Yard.data"));
    EXPECT_EQ(engine::ReadFile(data / "Yard.data"), "mine");
  }
}

TEST_F(SavesTest, TheLastPicksAreRemembered) {
  debug::HistoryHolder history;
  // Five picks are kept, newest last. After a to e, the second b moves to the end and gives a, c,
  // d, e, b; then f pushes out a.
  for (const char* pick : {"a", "b", "c", "d", "e", "b", "f"}) history.Fresh(pick);
  history.Save();
  std::vector<std::string> picks;
  for (const auto& pick : debug::HistoryHolder::Load().values) picks.push_back(pick.text);
  EXPECT_THAT(picks, ElementsAre("c", "d", "e", "b", "f"));
  // Stored text that cannot be parsed counts as an empty history and does not throw.
  engine::preferences::SetString("Debug.Saves.History", "{");
  EXPECT_TRUE(debug::HistoryHolder::Load().values.empty());
}

}  // namespace
