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
  const fs::path aside = WithSuffix(path, ".damaged");
  fs::path free = aside;
  for (int i = 2; fs::exists(free); ++i) free = WithSuffix(aside, std::to_string(i).c_str());
  Move(path, free);
}

// Files still in their places, though they could not be used: saves wait until they are moved. Read
// and written by one thread at a time, as loading waits for saves.
std::set<fs::path>& Unusable() {
  static std::set<fs::path> paths;
  return paths;
}

void Write(const fs::path& path, const fs::path& backup, std::string_view bytes) {
  for (const fs::path& taken : {path, backup}) {
    if (!Unusable().contains(taken)) continue;
    KeepAside(taken);
    Unusable().erase(taken);
  }
  Move(path, backup);
  engine::ReplaceFile(path, bytes, engine::Flush::Now);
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

bool BytesStorageDao::Load(const std::function<void(std::string_view bytes)>& use) {
  FinishSaves();
  for (const fs::path& path : {_path, _backup}) {
    Unusable().erase(path);
    if (!IsThere(path)) continue;
    try {
      use(engine::ReadFile(path));
      return true;
    } catch (const std::exception& exception) {
      engine::LogError(engine::Format("[BytesStorageDao] {0} is damaged and kept aside: {1}",
                                      path.filename().string(), exception.what()));
    }
    try {
      KeepAside(path);
    } catch (const fs::filesystem_error& error) {
      engine::LogError(engine::Format("[BytesStorageDao] {0}", error.what()));
      Unusable().insert(path);
    }
  }
  return false;
}

void BytesStorageDao::Remove() {
  FinishSaves();
  for (const fs::path& path : {WithSuffix(_path, ".tmp"), _path, _backup}) fs::remove(path);
}

void FinishSaves() {
  engine::BackgroundFile::FinishAll();
}

}  // namespace persistence
