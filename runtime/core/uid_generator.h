// Issues uids that were never used in this installation. The last one is kept in the file "uid" of
// the data folder: four bytes, lowest first.
#pragma once

#include "runtime/core/uid.h"

namespace core {

struct UidGenerator {
  // A missing or damaged file counts as 0; loaded state lifts the counter again. So does one that
  // can't be read, which stays as it is for this run.
  static void Init();

  static Uid Next();

  // Loading tells every uid it meets, and in the end makes sure that none comes again. Those
  // near the last possible one don't count: damage made them, and none would be left.
  static void UpdateMaxLoadedUid(Uid uid);
  static void RewriteUidIfLoadedGreater();

  // Once a frame, which does not wait for the disk. A write that fails is tried again.
  static void WriteChanges();
};

}  // namespace core
