/*
 * Checks that uids go on across restarts by way of a four-byte file in the data folder. The
 * generator's state is static, so the tests call Init to load the file before they ask for uids.
 * Changes reach the disk through WriteChanges and a background writer, which has to finish before
 * a test looks at the file.
 */
#include "runtime/core/uid_generator.h"

#include <filesystem>
#include <gmock/gmock.h>

#include "engine/background_file.h"
#include "engine/log.h"
#include "engine/storage.h"

namespace {

using core::Uid;
using core::UidGenerator;
namespace fs = std::filesystem;

class UidGeneratorTest : public testing::Test {
 protected:
  void SetUp() override {
    // The directory carries the process id, so test runs side by side do not share a uid file.
    fs::create_directories(place);
    engine::DataLocation(place);
    file = engine::DataFolder() / "uid";
  }
  void TearDown() override {
    engine::DataLocation({});
    fs::remove_all(place);
  }

  static void WriteToDisk() {
    UidGenerator::WriteChanges();
    engine::BackgroundFile::FinishAll();
  }

  fs::path place = fs::temp_directory_path() / ("uid_test_" + std::to_string(getpid()));
  fs::path file;
};

TEST_F(UidGeneratorTest, GoesOnWhereTheFileEnds) {
  const struct {
    std::string content;
    uint32_t next;
    int errors;
  } cases[] = {
      {std::string("\x29\0\0\0", 4), 42, 0},
      {std::string("\xff\x01\0\x80", 4), 0x80000200, 0},
      {std::string("\x29\0\0", 3), 1, 1},
      {std::string("\x29\0\0\0\0", 5), 1, 1},
      {"", 1, 1},
      {"\xff\xff\xff\xff", 1, 1},
  };
  for (const auto& [content, next, errors] : cases) {
    engine::ReplaceFile(file, content);
    engine::LogCapture log;
    UidGenerator::Init();
    EXPECT_EQ(log.Errors("[UidGenerator] Uid data corrupted"), errors);
    EXPECT_EQ(engine::ReadFile(file).size(), 4u);
    EXPECT_EQ(UidGenerator::Next(), Uid(next));
    UidGenerator::WriteChanges();
    // No FinishAll comes before this Init, so it must find the value just handed to the writer.
    UidGenerator::Init();
    EXPECT_EQ(UidGenerator::Next(), Uid(next + 1)) << "after a restart";
  }
}

TEST_F(UidGeneratorTest, LoadedStateLiftsTheCounter) {
  UidGenerator::Init();
  EXPECT_EQ(engine::ReadFile(file), std::string(4, '\0'));
  // The highest usable value counts, not the latest: 0xffffffff is passed over and 7 is below 12,
  // so 13 follows.
  for (const uint32_t loaded : {10u, 12u, 0xffffffffu, 7u})
    UidGenerator::UpdateMaxLoadedUid(Uid(loaded));
  UidGenerator::RewriteUidIfLoadedGreater();
  EXPECT_EQ(UidGenerator::Next(), Uid(13));
  // The loaded maximum of 12 is now below the counter, which must not go back and give 13 twice.
  UidGenerator::RewriteUidIfLoadedGreater();
  EXPECT_EQ(UidGenerator::Next(), Uid(14));
}

TEST_F(UidGeneratorTest, StopsAtTheLastUid) {
  engine::ReplaceFile(file, std::string("\0\0\xf0\xff", 4));
  UidGenerator::Init();
  // Makes 0xfffff calls, the last of which gives 0xffffffff.
  for (uint32_t last = 0xfff00000; last < 0xffffffff; ++last) UidGenerator::Next();
  EXPECT_THROW(UidGenerator::Next(), std::runtime_error);
}

TEST_F(UidGeneratorTest, AFailedWriteIsToldOnceAndTriedAgain) {
  UidGenerator::Init();
  // In the way of every user.
  const fs::path temporary = file.string() + ".tmp";
  // A directory that is not empty cannot be opened or replaced as a file, so writes through this
  // path fail.
  fs::create_directories(temporary / "in the way");
  UidGenerator::Next();
  engine::LogCapture log;
  for (int frame = 0; frame < 5; ++frame) WriteToDisk();
  EXPECT_EQ(log.Errors(), 1);
  fs::remove_all(temporary);
  // No new uid is taken here, so the pending 1 must have survived the failures.
  for (int frame = 0; frame < 2; ++frame) WriteToDisk();
  EXPECT_EQ(engine::ReadFile(file), std::string("\1\0\0\0", 4));
}

TEST_F(UidGeneratorTest, AnUnreadableFileCountsAsNone) {
  // What it holds may be higher than what was loaded.
  fs::create_symlink(file, file);
  engine::LogCapture log;
  UidGenerator::Init();
  EXPECT_GT(log.Errors(), 0);
  EXPECT_EQ(UidGenerator::Next(), Uid(1));
  WriteToDisk();
  EXPECT_TRUE(fs::is_symlink(file));
}

TEST_F(UidGeneratorTest, WhatIsNoFileMakesWay) {
  fs::create_directories(file / "in the way");
  UidGenerator::Init();
  EXPECT_EQ(UidGenerator::Next(), Uid(1));
  WriteToDisk();
  UidGenerator::Init();
  EXPECT_EQ(UidGenerator::Next(), Uid(2));
  // The directory was renamed with its content rather than deleted, which freed the path for the
  // new file.
  EXPECT_TRUE(fs::exists(file.string() + ".damaged/in the way"));
}

}  // namespace
