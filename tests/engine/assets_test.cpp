/*
 * Writes small files into a temporary folder and loads them as typed assets by path, without the
 * extension. The tests cover sharing one instance per path, forgetting the unused, refusing paths
 * that lead outside, reporting damaged files and picking a class by name. The assets folder is a
 * global setting, so the fixture sets it for each test and takes it back afterwards.
 */
#include "engine/assets.h"

#include <fstream>

#include "engine/log.h"
#include "engine/storage.h"
#include "engine/texture.h"
#include "tests/engine/temporary_folder.h"

namespace assets_test {

// Refers to another asset of its own type, which lets two files point at each other in a ring.
struct Tool : engine::SettingsAsset {
  int32_t damage = 1;
  engine::AssetRef<Tool> next;
  template <class V>
  void Fields(V& v) {
    v("damage", damage);
    v("next", next);
  }
};

struct Step {
  virtual ~Step() = default;
  virtual int32_t Run() const = 0;
};
struct Add : Step {
  int32_t amount = 0;
  int32_t Run() const override { return amount; }
  template <class V>
  void Fields(V& v) {
    v("amount", amount);
  }
};
// The name given here is what a file has to put in "type" to become an Add.
void RegisterTypes(engine::JsonTypes<Step>& types) {
  types.Add<Add>("Add");
}

}  // namespace assets_test

namespace engine {
namespace {

using assets_test::Step;
using assets_test::Tool;
namespace fs = std::filesystem;

// The destructor's body runs before the members go, so the setting is withdrawn while the
// temporary folder still exists.
struct AssetsTest : testing::Test {
  AssetsTest() { AssetsFolder(folder.path / "assets"); }
  ~AssetsTest() override { AssetsFolder({}); }

  // Paths start at the temporary folder, not at the assets inside it, so that tests can also put
  // files where loading must not reach.
  void Write(const std::string& path, const std::string& text) {
    const fs::path file = folder.path / path;
    fs::create_directories(file.parent_path());
    ReplaceFile(file, text);
  }

  TemporaryFolder folder;
};

// Changes the loaded broom to 4 and comes back to it by reference, by an untidy path and by
// listing the folder. Each way must give the same object, not a fresh copy with 3.
TEST_F(AssetsTest, OneSharedInstancePerPath) {
  Write("assets/Tools/Broom.json", R"({"damage": 3, "next": "Tools/Hammer"})");
  Write("assets/Tools/Hammer.json", R"({"damage": 8, "next": "Tools/Broom"})");
  const auto broom = Load<Tool>("Tools/Broom");
  ASSERT_TRUE(broom);
  EXPECT_EQ(broom->assetName, "Broom");
  broom->damage = 4;
  // Round in a circle, and written differently.
  EXPECT_EQ(broom->next.Get()->next.Get(), broom);
  EXPECT_EQ(Load<Tool>("Tools//Broom"), broom);
  EXPECT_EQ(LoadAll<Tool>("Tools/"), (std::vector{broom, Load<Tool>("Tools/Hammer")}));
  broom->next = {};  // a ring would outlive the test
}

TEST_F(AssetsTest, ForgetsOnlyWhatNobodyHolds) {
  Write("assets/A.json", R"({"damage": 3})");
  Write("assets/B.json", R"({"damage": 3})");
  const auto held = Load<Tool>("A");
  // The second tool is held just until the end of this statement. Forgetting drops it, so loading
  // reads 3 from the file again, while the held one stays the same object.
  held->damage = Load<Tool>("B")->damage = 5;
  ForgetUnusedAssets();
  EXPECT_EQ(Load<Tool>("A"), held);
  EXPECT_EQ(Load<Tool>("B")->damage, 3);
}

// The files outside are valid and would load if they were reached, and one good file is loaded
// first to show that the folder works. Parent steps, backslashes, absolute paths and links are
// refused, and so is a name with a zero byte, which must not be cut to "Here". Nothing is logged
// for any of them.
TEST_F(AssetsTest, PathsFromOutsideCannotLeaveTheFolder) {
  Write("secret.json", "{}");
  Write("other/secret.json", "{}");
  Write("assets/Here.json", "{}");
  fs::create_symlink(folder.path / "secret.json", folder.path / "assets" / "link.json");
  fs::create_directory_symlink(folder.path / "other", folder.path / "assets" / "folder");
  ASSERT_TRUE(Load<Tool>("Here"));
  LogCapture log;
  for (const std::string& path :
       {std::string("../secret"), std::string("Tools/../../secret"), std::string("..\\secret"),
        (folder.path / "secret").string(), std::string("link"), std::string("folder/secret"),
        std::string(""), std::string("Missing"), std::string("Here\0", 5), std::string("Here/")}) {
    EXPECT_FALSE(Load<Tool>(path)) << path;
  }
  for (const char* path : {"..", "folder", "/", "Missing"}) {
    EXPECT_TRUE(LoadAll<Tool>(path).empty()) << path;
  }
  EXPECT_TRUE(log.Messages().empty());
}

// A bad file costs an error that names it, and the others in the folder still load. A reference to
// a missing asset is reported once, however often it is asked for.
TEST_F(AssetsTest, DamagedFilesAreNamedAndLeftOut) {
  Write("assets/Tools/Bad.json", "{\"damage\": \"much\"}");
  Write("assets/Tools/Good.json", "{\"next\": \"Tools/Gone\"}");
  Write("assets/Icon.png", "no picture");
  LogCapture log;
  const auto tools = LoadAll<Tool>("Tools");
  ASSERT_EQ(tools.size(), 1u);
  EXPECT_EQ(log.Errors("Tools/Bad"), 1);
  EXPECT_FALSE(Load<Sprite>("Icon"));
  EXPECT_GE(log.Errors("Icon"), 1);
  EXPECT_FALSE(tools[0]->next);
  EXPECT_FALSE(tools[0]->next);
  EXPECT_EQ(log.Errors("Tools/Gone"), 1);
}

// The file's name has to equal the type's, in whichever folder it lies; Other.json does not count.
// None gives null, but two are an error, as choosing one would be arbitrary.
TEST_F(AssetsTest, TheSingleAssetOfATypeIsNamedAsIt) {
  EXPECT_FALSE(LoadSingle<Tool>());
  Write("assets/Other.json", "{}");
  Write("assets/Settings/Tool.json", "{}");
  EXPECT_EQ(LoadSingle<Tool>(), Load<Tool>("Settings/Tool"));
  Write("assets/Tool.json", "{}");
  EXPECT_THROW(LoadSingle<Tool>(), std::runtime_error);
}

// Step itself cannot be created, so the "type" in the file decides the class, and the fields are
// then read by that class.
TEST_F(AssetsTest, AbstractSettingsNameTheirClass) {
  Write("assets/Steps/1.json", R"({"type": "Add", "amount": 7})");
  const auto steps = LoadAll<Step>("Steps");
  ASSERT_EQ(steps.size(), 1u);
  EXPECT_EQ(steps[0]->Run(), 7);
}

}  // namespace
}  // namespace engine
