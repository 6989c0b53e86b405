/*
 * Checks a pool that creates items on demand and keeps released ones for reuse, and a holder that
 * is written and read through separate interfaces. The test pool numbers its items in order of
 * creation and logs its hooks, so one string shows both which item was used and which hooks ran.
 */
#include "foundation/pool.h"

#include <gtest/gtest.h>

#include "foundation/holder.h"

namespace foundation {
namespace {

class NumberPool : public APool<int> {
 public:
  explicit NumberPool(int capacity) : APool(capacity) {}
  std::string calls;

 protected:
  int AllocNew() override { return ++_last; }
  void OnCreated(int& item) override { calls += "created " + std::to_string(item) + ";"; }
  void OnSpawned(int& item) override { calls += "spawned " + std::to_string(item) + ";"; }
  void OnRelease(int& item) override { calls += "released " + std::to_string(item) + ";"; }

 private:
  int _last = 0;
};

TEST(Pool, CreatesOnlyWhenEmptyAndReusesTheLastReleased) {
  NumberPool pool(4);
  const int first = pool.Spawn();
  pool.Release(first);
  EXPECT_EQ(pool.Spawn(), first);
  // The second Spawn reuses item 1 and therefore skips the creation hook.
  EXPECT_EQ(pool.calls, "created 1;spawned 1;released 1;spawned 1;");
}

TEST(Pool, FilledPoolHandsOutItsItemsFromTheEnd) {
  NumberPool pool(3);
  pool.Initialize();
  EXPECT_EQ(pool.calls, "created 1;created 2;created 3;");
  // Initialize stored 1, 2 and 3 without spawning them. They leave from the end, and once the pool
  // is empty a fourth is created.
  for (int expected : {3, 2, 1, 4}) EXPECT_EQ(pool.Spawn(), expected);
}

class NumberHolder : public AHolder<int*> {};

TEST(Holder, HoldsNothingUntilSet) {
  NumberHolder holder;
  int number = 0;
  EXPECT_EQ(holder.Value(), nullptr);
  static_cast<IHolder<int*>&>(holder).Value(&number);
  EXPECT_EQ(static_cast<IHolderReadOnly<int*>&>(holder).Value(), &number);
}

}  // namespace
}  // namespace foundation
