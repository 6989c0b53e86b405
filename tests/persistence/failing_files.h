// Lets file calls of this process fail as they do on damaged, full or locked disks, or end it.
#pragma once

#include <cstdint>

// While it lives, calls fail with an input/output error: one in its turn, or all that read. Or the
// process is killed when it is the turn of a call that writes.
class FailingFiles {
 public:
  static constexpr int EveryRead = -1;

  enum class Fate : uint8_t { Error, Kill };
  explicit FailingFiles(int turn, Fate fate = Fate::Error);
  ~FailingFiles();
  // Whether any call failed.
  bool HasFailed() const;
};
