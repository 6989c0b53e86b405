/*
 * Saves small records through a versioned DAO into a fresh data folder, harms the files on disk
 * between calls, and checks what the next load or save makes of them. Saves are queued, so the
 * fixture waits for them before it looks at a file itself. The main file, its backup, the
 * half-written file and the damaged ones set aside differ only in suffix. Later tests cover
 * migration, JSON records, a killed process, version parsing and preferences.
 */
#include "persistence/dao/versioned_dao.h"

#include <csignal>
#include <fstream>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/log.h"
#include "engine/storage.h"
#include "persistence/preference_values.h"
#include "tests/persistence/failing_files.h"
#include "tests/persistence/temporary_data_folder.h"

namespace persistence {
namespace {

namespace fs = std::filesystem;

struct Progress {
  int64_t Number = 0;
  std::string Filling;
  template <class V>
  void Keys(V& v) {
    v(1, Number), v(2, Filling);
  }
};

// The version can be changed after the DAO is built; the next save or load goes by the new one.
struct FixedVersion : IAppVersionService {
  persistence::Version version{2, 1, 3};
  persistence::Version Version() const override { return version; }
};

struct ProgressDao : AVersionedDao<Progress> {
  explicit ProgressDao(const IAppVersionService& version, std::vector<DaoMigrator> migrators = {})
      : AVersionedDao("progress.data", version, std::move(migrators)) {}
};

// The filling letter follows from the number (1 gives 'b', 27 gives 'b' again), so a loaded record
// can be checked against its own number.
Progress Numbered(int64_t number, size_t filling = 0) {
  return {number, std::string(filling, static_cast<char>('a' + number % 26))};
}

class VersionedDaoTest : public testing::Test {
 protected:
  fs::path Path(const std::string& suffix = "") const {
    return engine::DataFolder() / ("progress.data" + suffix);
  }
  static void Write(const fs::path& path, std::string_view content) {
    std::ofstream(path, std::ios::binary) << content;
  }
  // To the disk: of saves that come faster than it takes them, only the newest is written.
  void Save(const Progress& progress) {
    dao.Save(progress);
    FinishSaves();
  }
  // Waits first, because a queued save could still change the file while it is read directly.
  std::string Content(const std::string& suffix = "") {
    FinishSaves();
    return engine::ReadFile(Path(suffix));
  }

  // Declared first, so the data location is set before the DAO exists and reset only after it is
  // gone.
  TemporaryDataFolder folder;
  FixedVersion version;
  ProgressDao dao{version};
  engine::LogCapture log;
};

TEST_F(VersionedDaoTest, TheFileHoldsVersionLengthAndPayload) {
  EXPECT_FALSE(dao.Exists());
  Save(Numbered(5, 9));
  // Shorter than the save before, so bytes left over from the longer file would show.
  Save(Numbered(5));
  using namespace std::string_literals;
  // Three version parts and the payload length (0x1A = 26) take four bytes each. The payload has a
  // key count, two keys with the ends of their values counted from behind that count (20 and 24),
  // then eight bytes of number and four of string length. The last four bytes are the checksum.
  EXPECT_EQ(Content(),
            "\2\0\0\0\1\0\0\0\3\0\0\0\x1A\0\0\0"
            "\2\0\1\0\x14\0\0\0\2\0\x18\0\0\0\5\0\0\0\0\0\0\0\0\0\0\0"
            "\x7f\xbf\x5d\x40"s);
  // A version part that is not given is written as zero.
  version.version = {2, 0};
  dao.Save(Numbered(5));
  EXPECT_EQ(Content().substr(0, 12), "\2\0\0\0\0\0\0\0\0\0\0\0"s);
  EXPECT_EQ(dao.Load().Number, 5);
  // Older versions wrote no checksum.
  Write(Path(), Content().substr(0, 16 + 26));
  EXPECT_EQ(dao.Load().Number, 5);
  EXPECT_EQ(log.Errors(), 0);
}

TEST_F(VersionedDaoTest, TheSaveBeforeIsTheBackup) {
  dao.Save(Numbered(1));
  EXPECT_FALSE(fs::exists(Path(".bak")));
  const std::string first = Content();
  dao.Save(Numbered(2));
  EXPECT_EQ(Content(".bak"), first);
  EXPECT_FALSE(fs::exists(Path(".tmp")));
  EXPECT_EQ(dao.Load().Number, 2);

  // As after a save that was cut off half way.
  fs::remove(Path());
  Write(Path(".tmp"), std::string(1000, 'x'));
  EXPECT_TRUE(dao.Exists());
  EXPECT_EQ(dao.Load().Number, 1);
  // There is no main file to turn into a backup now, so the good backup has to stay as it is.
  dao.Save(Numbered(3));
  EXPECT_EQ(Content(".bak"), first);
  EXPECT_EQ(Content().size(), first.size());

  dao.Remove();
  EXPECT_TRUE(fs::is_empty(engine::DataFolder()));
  dao.Remove();
  try {
    dao.Load();
    FAIL();
  } catch (const std::exception& exception) {
    EXPECT_STREQ(exception.what(),
                 "[ProgressDao] Cannot load saved data from file, file does not exists.");
  }
}

TEST_F(VersionedDaoTest, ADamagedFileGivesWayToItsBackup) {
  Save(Numbered(1, 3));
  Save(Numbered(2, 3));
  const std::string sound = Content(), backup = Content(".bak");
  // A sound file here has 49 bytes: 16 of header, 29 of payload, 4 of checksum. Byte 15 is the
  // highest of the length, so 0xFF there makes it negative.
  const std::pair<const char*, std::string> cases[] = {
      {"empty", ""},
      {"header only", sound.substr(0, 16)},
      {"truncated", sound.substr(0, sound.size() - 1)},
      {"zeros", std::string(sound.size(), '\0')},
      {"zeros in place of the end", sound.substr(0, 24) + std::string(sound.size() - 24, '\0')},
      {"with a tail", sound + '\0'},
      {"negative length", sound.substr(0, 15) + "\xFF" + sound.substr(16)},
      {"text", "<html>what is this</html> and some more of it"},
  };
  for (const auto& [name, damaged] : cases) {
    SCOPED_TRACE(name);
    Write(Path(), damaged);
    Write(Path(".bak"), backup);
    // Frees the plain name; while it is taken, the damaged file would get a numbered one, as at
    // the end of this test.
    fs::remove(Path(".damaged"));
    log.Clear();
    EXPECT_EQ(dao.Load().Number, 1);
    EXPECT_EQ(log.Errors("progress.data is damaged"), 1);
    EXPECT_EQ(Content(".damaged"), damaged);
    // The next saves must not put the damaged file in the good one's place.
    dao.Save(Numbered(3));
    EXPECT_EQ(Content(".bak"), backup);
  }

  // What was kept is not replaced: it may be all that is left.
  Write(Path(".damaged"), "older");
  Write(Path(), "x");
  Write(Path(".bak"), "y");
  // With both files damaged nothing can be loaded, and both are moved aside, so Exists turns
  // false.
  EXPECT_THROW(dao.Load(), std::runtime_error);
  EXPECT_FALSE(dao.Exists());
  EXPECT_EQ(Content(".damaged"), "older");
  EXPECT_EQ(Content(".damaged2"), "x");
  EXPECT_EQ(Content(".bak.damaged"), "y");
}

TEST_F(VersionedDaoTest, NoSingleFailureLosesProgress) {
  bool hasFailed = true;
  int turn = 0;
  // Each turn lets a later file call fail, until a turn passes in which none did because the work
  // needed fewer calls.
  for (; hasFailed; ++turn) {
    SCOPED_TRACE("call " + std::to_string(turn));
    dao.Remove();
    Save(Numbered(1));
    Save(Numbered(2));
    {
      const FailingFiles failing(turn);
      const std::optional<Progress> loaded = LoadIfExists(dao);
      ASSERT_TRUE(loaded);
      Save(Numbered(loaded->Number + 2));
      // Asked after Save has waited for the disk, so that failures during the writing count too.
      hasFailed = failing.HasFailed();
    }
    EXPECT_GE(dao.Load().Number, 1);
    Save(Numbered(9));
    EXPECT_EQ(dao.Load().Number, 9);
  }
  // Guards against a loop that ends early: at least ten different calls must have failed.
  EXPECT_GT(turn, 10);
}

TEST_F(VersionedDaoTest, WhatCantBeReadIsNotReplaced) {
  Save(Numbered(1));
  Save(Numbered(2));
  FinishSaves();
  const std::string newest = Content(), backup = Content(".bak");
  // Plays a game start during which no read succeeds. Reads work again once it returns, but the
  // DAO still holds the files as unreadable.
  const auto start = [&] {
    const FailingFiles failing(FailingFiles::EveryRead);
    EXPECT_TRUE(dao.Exists());
    EXPECT_FALSE(LoadIfExists(dao));
    EXPECT_TRUE(dao.IsUnreadable());
  };
  start();
  // So a new game begins, and the files can be read again while it goes on.
  ProgressDao sameFile(version);
  // The saves of both DAOs are held back, the second one's too, although it never tried to load.
  for (int save = 0; save < 3; ++save) {
    Save(Numbered(10));
    sameFile.Save(Numbered(11));
  }
  EXPECT_EQ(Content(), newest);
  EXPECT_EQ(Content(".bak"), backup);
  // A load that succeeds lifts the block, so the save after it reaches the disk.
  EXPECT_EQ(dao.Load().Number, 2);
  Save(Numbered(3));
  EXPECT_EQ(dao.Load().Number, 3);

  start();
  // Removing lifts the block as well, without any load.
  dao.Remove();
  Save(Numbered(4));
  EXPECT_EQ(dao.Load().Number, 4) << "who wants to begin anew can";
}

// Neither may be moved: the one is damaged, but the other may be sound.
TEST_F(VersionedDaoTest, ADamagedFileStaysBesideAnUnreadableOne) {
  for (const char* unreadable : {"", ".bak"}) {
    SCOPED_TRACE(std::string("progress.data") + unreadable);
    const std::string other = *unreadable ? "" : ".bak";
    Save(Numbered(1));
    Save(Numbered(2));
    const std::string sound = Content(unreadable);
    Write(Path(other), "damaged");
    // Even looking at it fails.
    fs::remove(Path(unreadable));
    // A link to itself cannot be resolved, so even asking for its status ends in an error and not
    // in "not found".
    fs::create_symlink(Path(unreadable), Path(unreadable));
    EXPECT_TRUE(dao.Exists());
    EXPECT_FALSE(LoadIfExists(dao));
    Save(Numbered(10));
    EXPECT_EQ(Content(other), "damaged");
    EXPECT_TRUE(fs::is_symlink(Path(unreadable)));
    fs::remove(Path(unreadable));
    Write(Path(unreadable), sound);
    // If the backup was unreadable, the damaged main file gives way to it and 1 comes back;
    // otherwise the main file is sound again and holds 2.
    EXPECT_EQ(dao.Load().Number, *unreadable ? 1 : 2);
    fs::remove(Path(other + ".damaged"));
  }
}

TEST_F(VersionedDaoTest, WhatIsNoFileIsSetAside) {
  Save(Numbered(1));
  Save(Numbered(2));
  FinishSaves();
  fs::remove(Path());
  // Opening a named pipe to read blocks until someone writes to it, so a plain open would hang
  // here.
  ASSERT_EQ(mkfifo(Path().c_str(), 0600), 0);
  EXPECT_EQ(dao.Load().Number, 1);
  Save(Numbered(3));
  EXPECT_EQ(dao.Load().Number, 3);
  for (const char* name : {"", "../Yard.data", "a/b", ".data", "C:x"}) {
    EXPECT_THROW(BytesStorageDao{name}, std::invalid_argument) << name;
  }
}

TEST_F(VersionedDaoTest, AFailedSaveIsLoggedAndLosesNothing) {
  Save(Numbered(1));
  Save(Numbered(2));
  {
    SCOPED_TRACE("disk full");
    FinishSaves();
    // The link opens like a file, but every write to it fails for lack of space.
    fs::create_symlink("/dev/full", Path(".tmp"));
    dao.Save(Numbered(3));
    // Load waits for the queued save, so the failure is already logged when the next line counts
    // it.
    EXPECT_EQ(dao.Load().Number, 2);
    // The 26 bytes are the payload alone, without header and checksum.
    EXPECT_EQ(log.Errors("[ProgressDao] Save f: progress.data s: 26B complete with "), 1);
  }
  fs::remove(Path(".tmp"));
  dao.Save(Numbered(4));
  EXPECT_EQ(dao.Load().Number, 4);
  {
    SCOPED_TRACE("folder gone");
    log.Clear();
    fs::remove_all(folder.path / "renovation");
    dao.Save(Numbered(5));
    EXPECT_FALSE(dao.Exists());
    EXPECT_EQ(log.Errors("[ProgressDao] Save f: "), 1);
  }
  // Called for its effect: it brings the folder back, without which the next save would fail like
  // the last.
  engine::DataFolder();
  dao.Save(Numbered(6));
  EXPECT_EQ(dao.Load().Number, 6);
}

TEST_F(VersionedDaoTest, AnUnwritableFolderIsOnlyRead) {
  Save(Numbered(1));
  Save(Numbered(2));
  FinishSaves();
  // Another user must be able to pass through the outer folder to reach the data folder.
  fs::permissions(folder.path, fs::perms(0755));
  fs::permissions(engine::DataFolder(), fs::perms(0555));
  // Root may write everywhere.
  const auto actAs = [isRoot = geteuid() == 0](uid_t user) {
    if (isRoot) {
      ASSERT_EQ(seteuid(user), 0);
    }
  };
  actAs(65534);
  dao.Save(Numbered(3));
  EXPECT_EQ(dao.Load().Number, 2);
  EXPECT_EQ(log.Errors("[ProgressDao] Save f: "), 1);
  actAs(0);
  fs::permissions(engine::DataFolder(), fs::perms(0755));
  Write(Path(), "damaged");
  fs::permissions(engine::DataFolder(), fs::perms(0555));
  actAs(65534);
  // The damaged file cannot be moved away here, yet the backup must still load.
  EXPECT_EQ(dao.Load().Number, 1);
  actAs(0);
  fs::permissions(engine::DataFolder(), fs::perms(0755));
}

TEST_F(VersionedDaoTest, OldFilesAreMigratedOnce) {
  std::string steps;
  // Builds a migrator that appends a digit to the number and its name to steps, so both show which
  // steps ran and in what order.
  const auto step = [&](const char* name, int64_t number) {
    return [&steps, name, number](std::span<const uint8_t> payload) {
      KelvaneConverter<Progress> converter;
      Progress progress = converter.FromBytes(payload);
      progress.Number = progress.Number * 10 + number;
      steps += name;
      const auto bytes = converter.ToBytes(progress);
      return std::vector<uint8_t>(bytes.begin(), bytes.end());
    };
  };
  version.version = {1, 9, 0};
  dao.Save(Numbered(1));
  version.version = {3, 0, 0};
  // Steps run by ascending version, and those of one version in the order given: 1, 11, 112, 1123.
  // The file is already at 1.9.0, so the step for that version is left out.
  ProgressDao migrating(version, {{{2, 1, 0}, step("c", 3)},
                                  {{2, 0, 0}, step("a", 1)},
                                  {{2, 0, 0}, step("b", 2)},
                                  {{1, 9, 0}, step("never", 9)}});
  EXPECT_EQ(migrating.Load().Number, 1123);
  EXPECT_EQ(steps, "abc");
  // The migrated record has been written back under the new version, which is why the second load
  // runs no step.
  EXPECT_EQ(Content()[0], 3);
  EXPECT_EQ(migrating.Load().Number, 1123);
  EXPECT_EQ(steps, "abc");
}

struct Sounds {
  bool musicMute = false, sfxMute = false;
  template <class V>
  void Fields(V& v) {
    v("musicMute", musicMute), v("sfxMute", sfxMute);
  }
};
struct SoundsDao : AVersionedDao<Sounds, EngineJsonByteConverter> {
  explicit SoundsDao(const IAppVersionService& version) : AVersionedDao("sounds.data", version) {}
};

TEST_F(VersionedDaoTest, RecordsMayBeKeptAsJson) {
  SoundsDao sounds(version);
  sounds.Save({true, false});
  FinishSaves();
  // The JSON starts behind the 16 header bytes, and the checksum follows it, hence only a prefix
  // is compared.
  EXPECT_TRUE(engine::ReadFile(engine::DataFolder() / "sounds.data")
                  .substr(16)
                  .starts_with(R"({"musicMute":true,"sfxMute":false})"));
  EXPECT_TRUE(sounds.Load().musicMute);
}

// Kills a saving process at random moments: the last save or the one before it must be there.
TEST_F(VersionedDaoTest, KillingTheProcessLosesNoSave) {
  constexpr size_t Filling = 1'000'000;  // so that writing takes its time
  int64_t saved = 0;
  uint32_t random = 1;
  int cutOff = 0;
  for (int round = 0; round < 30; ++round) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t child = fork();
    if (child == 0) {
      while (true) {
        Save(Numbered(++saved, Filling));
        // A number is reported only once its save is on the disk.
        if (write(pipes[1], &saved, sizeof(saved)) < 0) _exit(1);
      }
    }
    // While the parent held the writing end, the loop that drains the pipe would never see its
    // end.
    close(pipes[1]);
    int64_t reported = 0;
    // Waits for the first save of the round, so there is a file before the kill.
    ASSERT_GT(read(pipes[0], &reported, sizeof(reported)), 0);
    random = random * 1664525 + 1013904223;
    usleep(random >> 17);  // up to 32 ms
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Empties the pipe; the last number read stays in reported.
    while (read(pipes[0], &reported, sizeof(reported)) > 0) {
    }
    close(pipes[0]);

    cutOff += fs::exists(Path(".tmp"));
    const Progress loaded = dao.Load();
    EXPECT_GE(loaded.Number, reported);
    // The child may die between finishing a save and reporting it, so after a report of 7 the file
    // holds 7 or 8.
    EXPECT_LE(loaded.Number, reported + 1);
    EXPECT_EQ(loaded.Filling, Numbered(loaded.Number, Filling).Filling);
    // The child counted in its own copy of the variable, so the parent takes the count from the
    // file.
    saved = loaded.Number;
  }
  EXPECT_EQ(log.Errors(), 0);
  EXPECT_GT(cutOff, 0) << "no save was ever hit";
}

TEST(VersionTest, IsComparedPartByPart) {
  // Parts compare as numbers (2.0.10 comes before 2.10), and a part that is absent sorts before a
  // zero.
  const char* ascending[] = {"0.1", "1.9.9", "2.0", "2.0.0", "2.0.0.0", "2.0.10", "2.10", "10.0"};
  for (size_t i = 0; i + 1 < std::size(ascending); ++i) {
    EXPECT_LT(Version::Parse(ascending[i]), Version::Parse(ascending[i + 1])) << ascending[i];
    EXPECT_EQ(Version::Parse(ascending[i]).ToString(), ascending[i]);
  }
  EXPECT_EQ(Version::Parse("02.00.1").ToString(), "2.0.1");
  // Two to four parts of plain digits are accepted; 3000000000 does not fit a signed 32-bit part.
  for (const char* text :
       {"", "2", "2.", ".2", "2.0.0.0.0", "2.-1", "2.0 ", "2.a", "3000000000.0"}) {
    EXPECT_THROW(Version::Parse(text), std::invalid_argument) << text;
  }
}

TEST(PreferenceValuesTest, AreReadOnceAndWrittenAtOnce) {
  const TemporaryDataFolder folder;
  StringPrefs first("First", "none"), second("First", "other");
  EXPECT_EQ(first.Value(), "none");
  second.Value("2.0.0");
  // The first object keeps the value it has read, even though the second has since stored another
  // under the same key.
  EXPECT_EQ(first.Value(), "none");
  BoolPrefs flag("Flag", true);
  EXPECT_TRUE(flag.Value());
  engine::preferences::SetInt("Flag", 2);
  // A stored 2 reads as false, and the default of true does not step in because the key exists.
  EXPECT_FALSE(BoolPrefs("Flag", true).Value());
  IntPrefs("Number", 0).Value(7);
  // Setting the location again drops what is held in memory, so the values below must come from
  // the disk.
  engine::DataLocation(folder.path);  // as at the next start
  EXPECT_EQ(StringPrefs("First", "").Value(), "2.0.0");
  EXPECT_EQ(IntPrefs("Number", 0).Value(), 7);
}

}  // namespace
}  // namespace persistence
