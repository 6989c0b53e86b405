/*
 * Checks preferences, file replacement, folder emptying and the data lock on a real disk, inside a
 * temporary folder made for each test. The fixture points the data location there, and calling
 * DataLocation again plays a restart: unsaved values are gone and the preferences come from the
 * disk anew. Several tests put links or folders where a file belongs to bring about errors.
 */
#include "engine/storage.h"

#include <fstream>

#include "engine/application.h"
#include "engine/data_lock.h"
#include "engine/log.h"
#include "tests/engine/temporary_folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct StorageTest : testing::Test {
  StorageTest() { DataLocation(folder.path); }
  // Runs before the member folder is destroyed, so the location is reset while the folder still
  // exists.
  ~StorageTest() override { DataLocation({}); }
  TemporaryFolder folder;
};

TEST_F(StorageTest, PreferencesSurviveARestartAndAWipeOfTheDataFolder) {
  EXPECT_EQ(preferences::GetInt("Session", 7), 7);
  preferences::SetInt("Session", -3);
  // Quotes, a letter beyond ASCII and a line break have to survive the file format.
  preferences::SetString("Version", "2.0.0 \"ü\"\n");
  preferences::Save();
  preferences::SetInt("Unsaved", 1);
  // The preferences lie beside the data folder, not in it, and so outlast this.
  EmptyFolder(DataFolder());

  DataLocation(folder.path);
  EXPECT_EQ(preferences::GetInt("Session"), -3);
  EXPECT_EQ(preferences::GetString("Version"), "2.0.0 \"ü\"\n");
  EXPECT_EQ(preferences::GetInt("Unsaved", 5), 5);
  // A value of another kind counts as missing and gives the default.
  EXPECT_EQ(preferences::GetString("Session", "other kind"), "other kind");

  preferences::DeleteAll();
  preferences::Save();
  DataLocation(folder.path);
  EXPECT_EQ(preferences::GetInt("Session"), 0);
}

TEST_F(StorageTest, AnApplicationMayKeepItsFilesElsewhere) {
  {
    Application application({.dataFolder = folder.path / "there"});
    EXPECT_TRUE(fs::is_directory(DataFolder()));
    EXPECT_EQ(DataFolder().string().find((folder.path / "there").string()), 0u);
    // The application puts a folder of its own below the given one.
    EXPECT_NE(DataFolder(), folder.path / "there");
  }
}

TEST_F(StorageTest, UnreadablePreferencesAreNotReplaced) {
  preferences::SetInt("Session", 1);
  preferences::Save();
  const auto file = DataFolder().parent_path() / "preferences.json";
  std::filesystem::rename(file, file.string() + "2");
  // A link to itself is there but can't be opened, which makes the file unreadable rather than
  // missing.
  std::filesystem::create_symlink(file, file);
  DataLocation(folder.path);
  preferences::SetInt("Session", 2);
  preferences::Save();
  // Without a readable file the values still work in memory.
  EXPECT_EQ(preferences::GetInt("Session"), 2);
  std::filesystem::remove(file);
  std::filesystem::rename(file.string() + "2", file);
  DataLocation(folder.path);
  EXPECT_EQ(preferences::GetInt("Session"), 1);
}

TEST_F(StorageTest, DamagedPreferencesDontStopTheGame) {
  preferences::SetInt("Session", 1);
  preferences::Save();
  for (const auto& entry : fs::recursive_directory_iterator(folder.path)) {
    // Opening for writing empties the file, so what stays is JSON that breaks off within a key.
    if (entry.is_regular_file()) std::ofstream(entry.path()) << "{\"Sess";
  }
  DataLocation(folder.path);
  LogCapture log;
  EXPECT_EQ(preferences::GetInt("Session", 9), 9);
  EXPECT_TRUE(log.Has("[Preferences]"));
}

TEST_F(StorageTest, WhatIsNoFileMakesWayAgainAndAgain) {
  const fs::path file = folder.path / "uid";
  for (const char* aside : {"uid.damaged", "uid.damaged2", "uid.damaged3"}) {
    // A folder takes the file's place. The one inside bears the expected new name, so the last
    // check proves that this very folder was moved, contents and all.
    fs::create_directories(file / aside);
    EXPECT_FALSE(PrepareFile(file));
    EXPECT_FALSE(fs::exists(file));
    EXPECT_TRUE(fs::exists(folder.path / aside / aside));
  }
}

TEST_F(StorageTest, EmptyFolderKeepsToItsFolder) {
  const fs::path outside = folder.path / "outside";
  fs::create_directories(outside);
  std::ofstream(outside / "precious") << "x";
  const fs::path data = DataFolder();
  fs::create_directories(data / "deep" / "er");
  // Emptying must remove the link itself and not follow it to the precious file.
  fs::create_directory_symlink(outside, data / "deep" / "link");
  EmptyFolder(data);
  EXPECT_TRUE(fs::is_empty(data));
  EXPECT_TRUE(fs::exists(outside / "precious"));

  fs::create_directory_symlink(outside, folder.path / "link");
  // A folder made up as home, so that a fault can't hurt the real one.
  const std::string home = std::getenv("HOME") ? std::getenv("HOME") : "";
  setenv("HOME", outside.c_str(), 1);
  // Refused are an empty path, a link, the same link with a slash that would resolve it, the home
  // folder in two spellings, and a folder that contains it. EXPECT_THROW doesn't leave the test,
  // so HOME is put back in the end.
  for (const fs::path& refused : {fs::path(), folder.path / "link", folder.path / "link/", outside,
                                  outside / ".", folder.path}) {
    EXPECT_THROW(EmptyFolder(refused), std::system_error) << refused;
  }
  setenv("HOME", home.c_str(), 1);
  EXPECT_TRUE(fs::exists(outside / "precious"));
}

TEST_F(StorageTest, AFailedReplacementLeavesTheOldFile) {
  const fs::path path = folder.path / "uid";
  // The length is given because the text begins with a zero byte.
  ReplaceFile(path, std::string_view("\0\1\2\3", 4));
  ReplaceFile(path, "second", Flush::Now);
  EXPECT_EQ(ReadFile(path), "second");

  // The temporary file can't be opened, as in a full or read-only folder.
  fs::create_directory(path.string() + ".tmp");
  EXPECT_THROW(ReplaceFile(path, "third"), std::system_error);
  EXPECT_EQ(ReadFile(path), "second");
  EXPECT_THROW(ReadFile(folder.path / "missing"), std::system_error);

  if (fs::exists("/dev/full")) {
    fs::remove(path.string() + ".tmp");
    // Here opening succeeds and writing fails for lack of space, the other way a replacement can
    // break. The folder of that name had to go first.
    fs::create_symlink("/dev/full", path.string() + ".tmp");
    EXPECT_THROW(ReplaceFile(path, "third"), std::system_error);
    EXPECT_EQ(ReadFile(path), "second");
  }
}

TEST_F(StorageTest, OnlyOneGameHasTheSaves) {
  auto first = std::make_unique<DataLock>();
  EXPECT_TRUE(first->Held());
  // The lock excludes a second holder within the same process too.
  EXPECT_FALSE(DataLock().Held());
  EmptyFolder(DataFolder());
  // Emptying the data folder must not let go of the lock.
  EXPECT_FALSE(DataLock().Held());
  first.reset();
  EXPECT_TRUE(DataLock().Held());
}

}  // namespace
}  // namespace engine
