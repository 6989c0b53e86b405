/*
 * Checks that writing a file creates the folders above it, replaces earlier content, and reports
 * failure for an empty path.
 */
#include "persistence/dao/file_utils.h"

#include "engine/storage.h"
#include "tests/engine/temporary_folder.h"

namespace persistence {
namespace {

TEST(FileUtilsTest, MakesTheFolderOfAFile) {
  const TemporaryFolder folder;
  const std::filesystem::path file = folder.path / "new" / "deep" / "file";
  // The second text is shorter, so a rest of the first would show.
  for (const char* text : {"first", "2nd"}) {
    EXPECT_TRUE(FileUtils::WriteAllText(file, text));
    EXPECT_EQ(engine::ReadFile(file), text);
  }
  EXPECT_TRUE(FileUtils::WriteAllBytes(file, std::vector<uint8_t>{0, 255}));
  // The length is given because the text starts with a null byte.
  EXPECT_EQ(engine::ReadFile(file), std::string("\0\xff", 2));
  EXPECT_FALSE(FileUtils::WriteAllText("no folder", "text"));
  EXPECT_FALSE(std::filesystem::exists("no folder"));
}

}  // namespace
}  // namespace persistence
