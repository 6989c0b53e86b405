#include "persistence/dao/bytes_storage_dao.h"

#include <set>

#include "engine/log.h"
#include "engine/storage.h"

namespace persistence {
namespace {

namespace fs = std::filesystem;
using namespace std::string_view_literals;

fs::path WithSuffix(fs::path path, const char* suffix) {
  path += suffix;
  return path;
}

// What can't be looked at may well be there.
bool IsThere(const fs::path& path) {
  std::error_code ignored;
  return fs::status(path, ignored).type() != fs::file_type::not_found;
}

// Nothing to move is fine.
void Move(const fs::path& from, const fs::path& to) {
  std::error_code error;
  fs::rename(from, to, error);
  if (error && error != std::errc::no_such_file_or_directory) {
    throw fs::filesystem_error("Can't move", from, to, error);
  }
}

// Only files with the plain name are taken along by backups and imports. One kept before may be the
// player's only good one, so none is replaced.
void KeepAside(const fs::path& path) {
  Move(path, engine::PlaceAside(path));
}

// What a load found and could not use, while it is still in its place.
struct LeftFiles {
  // Saves wait until these are moved.
  std::set<fs::path> damaged;
  // Storage may still have been locked, or another program held the file: it may be the player's
  // only progress, and nothing takes its place. By the name of the save, not of its backup.
  std::set<fs::path> unreadable;
};
// Changed by one thread at a time, as loading waits for saves.
LeftFiles& Left() {
  static LeftFiles files;
  return files;
}

void KeepAsideOrLater(const fs::path& path) {
  try {
    KeepAside(path);
  } catch (const fs::filesystem_error& error) {
    engine::LogError(engine::Format("[BytesStorageDao] {0}", error.what()));
    Left().damaged.insert(path);
  }
}

void Write(const fs::path& path, const fs::path& backup, std::string_view bytes) {
  for (const fs::path& taken : {path, backup}) {
    if (!Left().damaged.contains(taken)) continue;
    KeepAside(taken);
    Left().damaged.erase(taken);
  }
  Move(path, backup);
  engine::ReplaceFile(path, bytes, engine::Flush::Now);
}

enum class Found : uint8_t { Nothing, Sound, Damaged, Unreadable };

Found Use(const fs::path& path, const std::function<void(std::string_view bytes)>& use) {
  const auto tell = [&](const char* problem, const std::exception& cause) {
    engine::LogError(engine::Format("[BytesStorageDao] {0} {1}: {2}", path.filename().string(),
                                    problem, cause.what()));
  };
  std::string content;
  try {
    const fs::file_status status = fs::status(path);
    if (!fs::exists(status)) return Found::Nothing;
    if (fs::is_regular_file(status)) content = engine::ReadFile(path);
  } catch (const fs::filesystem_error& error) {
    tell("can't be read", error);
    return Found::Unreadable;
  }
  try {
    use(content);
    return Found::Sound;
  } catch (const std::exception& exception) {
    tell("is damaged", exception);
    return Found::Damaged;
  }
}

const std::string& CheckedName(const std::string& name) {
  if (name.empty() || name.starts_with('.') || name.find_first_of("/\\:\0"sv) != name.npos) {
    throw std::invalid_argument(
        engine::Format("[BytesStorageDao] \"{0}\" can't be a file's name", name));
  }
  return name;
}

}  // namespace

BytesStorageDao::BytesStorageDao(std::string fileName)
    : _fileName(std::move(fileName)),
      _path(engine::DataFolder() / CheckedName(_fileName)),
      _backup(WithSuffix(_path, ".bak")),
      _file([path = _path, backup = _backup](std::string_view bytes) {
        Write(path, backup, bytes);
      }) {}

bool BytesStorageDao::Exists() const {
  FinishSaves();
  return IsThere(_path) || IsThere(_backup);
}

bool BytesStorageDao::IsUnreadable() const {
  // Somebody may have deleted all saves since.
  return Left().unreadable.contains(_path) && (IsThere(_path) || IsThere(_backup));
}

void BytesStorageDao::Save(std::string_view bytes) {
  if (!IsUnreadable()) _file.Save(bytes);
}

bool BytesStorageDao::Load(const std::function<void(std::string_view bytes)>& use) {
  FinishSaves();
  Left().unreadable.erase(_path);
  std::vector<fs::path> useless;
  bool isAnyUnreadable = false, isLoaded = false;
  for (const fs::path& path : {_path, _backup}) {
    Left().damaged.erase(path);
    const Found found = Use(path, use);
    isLoaded = found == Found::Sound;
    if (isLoaded) break;
    isAnyUnreadable |= found == Found::Unreadable;
    if (found != Found::Nothing) useless.push_back(path);
  }
  if (isLoaded || !isAnyUnreadable) {
    for (const fs::path& path : useless) KeepAsideOrLater(path);
  } else {
    Left().unreadable.insert(_path);
  }
  return isLoaded;
}

void BytesStorageDao::Remove() {
  FinishSaves();
  for (const fs::path& path : {WithSuffix(_path, ".tmp"), _path, _backup}) fs::remove(path);
}

void FinishSaves() {
  engine::BackgroundFile::FinishAll();
}

}  // namespace persistence
