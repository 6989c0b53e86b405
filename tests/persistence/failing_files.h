// Lets file calls of this process fail as they do on damaged, full or locked disks.
#pragma once

#include <cstdint>

// While it lives, calls fail with an input/output error: one in its turn, or all that read.
class FailingFiles {
 public:
  static constexpr int EveryRead = -1;

  explicit FailingFiles(int turn);
  ~FailingFiles();
  // Whether any call failed.
  bool HasFailed() const;
};
