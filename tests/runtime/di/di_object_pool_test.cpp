/*
 * Checks that a pool injects the copies it makes of a template from the given container, and hands
 * out a released copy again.
 */
#include "runtime/di/di_object_pool.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "runtime/di/container_builder.h"

namespace {

struct Purse {
  int coins = 7;
};

struct Loot : engine::Component, di::IInjectable {
  Purse* purse = nullptr;
  void InjectMembers(di::Container& container) override { purse = &container.Resolve<Purse>(); }
};

TEST(DiObjectPool, InjectsNewCopies) {
  engine::Application application;
  // The template's own purse stays null, so a set purse on the spawned copy can only come from
  // injection.
  engine::RegisterTemplate(
      "Loot", []() -> Loot& { return engine::NewObject("Loot").AddComponent<Loot>(); });
  di::ContainerBuilder builder;
  builder.AddSingleton<Purse>();
  const auto container = builder.Build();
  di::DiObjectPool<Loot> pool(*container, engine::Template<Loot>("Loot"), 4);
  const engine::Ref<Loot> loot = pool.Spawn();
  ASSERT_TRUE(loot->purse);
  EXPECT_EQ(loot->purse->coins, 7);
  pool.Release(loot);
  EXPECT_TRUE(pool.Spawn() == loot);
}

}  // namespace
