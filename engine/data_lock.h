// Keeps two running games off the same saves: the later one to close would undo what the other did.
#pragma once

namespace engine {

// Held while it lives, by one process at a time. The system lets go of it when the process ends,
// however it ends.
class DataLock {
 public:
  // For the present data location.
  DataLock();
  ~DataLock();
  DataLock(const DataLock&) = delete;
  DataLock& operator=(const DataLock&) = delete;

  // False when another game has it.
  bool Held() const { return _held; }

 private:
  int _file = -1;
  bool _held = true;
};

}  // namespace engine
