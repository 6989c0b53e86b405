#include "persistence/dao/bytes_storage_dao.h"

#include <cerrno>
#include <fcntl.h>
#include <unistd.h>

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

int FlushToDisk(const fs::path& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return errno;
  const int error = fsync(file) == 0 ? 0 : errno;
  close(file);
  return error;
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
      _backup(WithSuffix(_path, ".bak")) {}

bool BytesStorageDao::Exists() const {
  return IsThere(_path) || IsThere(_backup);
}

void BytesStorageDao::Save(std::string_view bytes) {
  // Long done, unless two saves come at once.
  if (const int error = _flushed.valid() ? _flushed.get() : 0) {
    engine::LogWarning(engine::Format("[BytesStorageDao] {0} is not flushed: {1}", _fileName,
                                      std::generic_category().message(error)));
  }
  if (IsThere(_path)) fs::rename(_path, _backup);
  engine::ReplaceFile(_path, bytes);
  _flushed = std::async(std::launch::async, FlushToDisk, _path);
}

bool BytesStorageDao::Load(const std::function<void(std::string_view bytes)>& use) {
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
  for (const fs::path& path : {WithSuffix(_path, ".tmp"), _path, _backup}) fs::remove(path);
}

}  // namespace persistence
