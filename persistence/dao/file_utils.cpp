/*
 * Makes the parent folder, then leaves the writing to engine::ReplaceFile; bytes take the same way
 * as text.
 */
#include "persistence/dao/file_utils.h"

#include "engine/storage.h"
#include "persistence/serializer/bytes.h"

namespace persistence {

bool FileUtils::CreateDirectory(const std::filesystem::path& path) {
  // A bare name such as "a.sav" has no parent. A folder that already exists counts as success.
  if (!path.has_parent_path()) return false;
  std::filesystem::create_directories(path.parent_path());
  return true;
}

bool FileUtils::WriteAllText(const std::filesystem::path& path, std::string_view text) {
  if (!CreateDirectory(path)) return false;
  engine::ReplaceFile(path, text);
  return true;
}

bool FileUtils::WriteAllBytes(const std::filesystem::path& path, std::span<const uint8_t> bytes) {
  return WriteAllText(path, AsText(bytes));
}

bool FileUtils::DeleteIfExists(const std::filesystem::path& path) {
  // std::filesystem::remove would also take an empty folder, so folders are ruled out first.
  return !std::filesystem::is_directory(path) && std::filesystem::remove(path);
}

}  // namespace persistence
