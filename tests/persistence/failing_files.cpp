/*
 * Puts its own versions of six file functions in front of the system's. Each asks Fails whether
 * this call is to fail and otherwise hands it to the real function, looked up once with dlsym.
 * What FailingFiles sets is shared by all threads of the process, so a second object alive at the
 * same time would overwrite the turn of the first.
 */
#include "tests/persistence/failing_files.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdarg>
#include <dlfcn.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

constexpr int Never = -2;
std::atomic<int> failingTurn = Never, calls = 0;
std::atomic<bool> hasFailed = false, isDeadly = false;

bool Fails(bool reads) {
  const int turn = failingTurn;
  if (turn == Never || (isDeadly && reads)) return false;
  // EveryRead spares the counter. Otherwise calls count from 0, so turn 2 fails the third call and
  // no later one. With Kill, reads have already left above and take no number.
  if (turn == FailingFiles::EveryRead ? !reads : calls++ != turn) return false;
  if (isDeadly) kill(getpid(), SIGKILL);
  hasFailed = true;
  errno = EIO;
  return true;
}

// The system's own function behind one of these.
template <class T>
T* Real(T*, const char* name) {
  return reinterpret_cast<T*>(dlsym(RTLD_NEXT, name));
}

}  // namespace

FailingFiles::FailingFiles(int turn, Fate fate) {
  calls = 0;
  isDeadly = fate == Fate::Kill;
  hasFailed = false;
  // Set last, as this arms the failing: the counter must be at 0 before.
  failingTurn = turn;
}
FailingFiles::~FailingFiles() {
  failingTurn = Never;
}
bool FailingFiles::HasFailed() const {
  return hasFailed;
}

// Found before those of the system, also by its libraries.
extern "C" {

int open(const char* path, int flags, ...) {
  va_list rest;
  va_start(rest, flags);
  // A caller passes a mode only along with O_CREAT; taking an argument that isn't there would be
  // undefined.
  const int mode = flags & O_CREAT ? va_arg(rest, int) : 0;
  va_end(rest);
  static const auto real = Real<int(const char*, int, ...)>(nullptr, "open");
  return Fails((flags & O_ACCMODE) == O_RDONLY) ? -1 : real(path, flags, mode);
}
ssize_t read(int file, void* bytes, size_t count) {
  static const auto real = Real<ssize_t(int, void*, size_t)>(nullptr, "read");
  return Fails(true) ? -1 : real(file, bytes, count);
}
ssize_t write(int file, const void* bytes, size_t count) {
  static const auto real = Real<ssize_t(int, const void*, size_t)>(nullptr, "write");
  return Fails(false) ? -1 : real(file, bytes, count);
}
int fsync(int file) {
  static const auto real = Real<int(int)>(nullptr, "fsync");
  return Fails(false) ? -1 : real(file);
}
int rename(const char* from, const char* to) noexcept {
  static const auto real = Real<int(const char*, const char*)>(nullptr, "rename");
  return Fails(false) ? -1 : real(from, to);
}
int stat(const char* path, struct stat* status) noexcept {
  static const auto real = Real<int(const char*, struct stat*)>(nullptr, "stat");
  return Fails(true) ? -1 : real(path, status);
}

}  // extern "C"
