#include "persistence/dao/bytes_storage_dao.h"

#include "engine/log.h"
#include "engine/storage.h"

namespace persistence {
namespace {

namespace fs = std::filesystem;

fs::path WithSuffix(fs::path path, const char* suffix) {
  path += suffix;
  return path;
}

// A place that can't be looked at counts as empty; writing there will tell.
bool IsThere(const fs::path& path) {
  std::error_code ignored;
  return fs::exists(path, ignored);
}

void Write(const fs::path& path, const fs::path& backup, std::string_view bytes) {
  if (IsThere(path)) fs::rename(path, backup);
  engine::ReplaceFile(path, bytes, engine::Flush::Now);
}

// Only files with the plain name are taken along by backups and imports.
void KeepAside(const fs::path& path) {
  std::error_code error;
  fs::rename(path, WithSuffix(path, ".damaged"), error);
  if (error) {
    engine::LogError(engine::Format("[BytesStorageDao] Cannot keep {0} aside: {1}", path.string(),
                                    error.message()));
  }
}

}  // namespace

BytesStorageDao::BytesStorageDao(std::string fileName)
    : _fileName(std::move(fileName)),
      _path(engine::DataFolder() / _fileName),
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
    if (!IsThere(path)) continue;
    try {
      use(engine::ReadFile(path));
      return true;
    } catch (const std::exception& exception) {
      engine::LogError(engine::Format("[BytesStorageDao] {0} is damaged and kept aside: {1}",
                                      path.filename().string(), exception.what()));
      KeepAside(path);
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
