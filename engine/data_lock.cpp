#include "engine/data_lock.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>

#include "engine/log.h"
#include "engine/storage.h"
#include "engine/text.h"

namespace engine {

DataLock::DataLock() {
  // Beside the data folder, which may be emptied at any time. The file itself means nothing.
  const auto path = DataFolder().parent_path() / "running";
  _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (_file >= 0 && flock(_file, LOCK_EX | LOCK_NB) == 0) return;
  _held = _file < 0 || errno != EWOULDBLOCK;
  // Some file systems know no locks; that shall keep nobody from playing.
  if (_held) {
    LogWarning(
        Format("[DataLock] Can't lock the saves: {0}", std::generic_category().message(errno)));
  }
}

DataLock::~DataLock() {
  if (_file >= 0) close(_file);
}

}  // namespace engine
