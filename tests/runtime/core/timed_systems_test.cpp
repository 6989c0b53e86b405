/*
 * Drives the interval and countdown systems with a fake clock whose delta the tests set by hand
 * before calling Update. The countdown tests put Timer components into a test context, and a
 * Countdown subclass records what elapsed and can freeze an entity, keep its component or run a
 * callback.
 */
#include <gmock/gmock.h>

#include "engine/application.h"
#include "runtime/core/add_uid_entity_system.h"
#include "runtime/core/component_dispose_system.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/interval_system.h"
#include "tests/runtime/core/fake_time.h"
#include "tests/runtime/ecs/test_context.h"

namespace {

using core::FakeTime;

struct Ticker : core::IntervalUpdateSystem {
  using IntervalUpdateSystem::IntervalUpdateSystem;
  void UpdateInterval() override { ++ticks; }
  int ticks = 0;
};

TEST(IntervalSystem, WorksAtMostOnceAFrameAndDropsTheExcess) {
  FakeTime time;
  Ticker system(time, 1);
  std::vector<int> ticks;
  // 0.6 + 0.6 passes the interval of 1 and gives the first tick. The 3.5 frame covers several
  // intervals but ticks once, and the 0.5 after it adds none, so missed intervals are not made up.
  for (const float delta : {0.6f, 0.6f, 0.6f, 3.5f, 0.5f, 0.5f}) {
    time.delta = delta;
    system.Update();
    ticks.push_back(system.ticks);
  }
  EXPECT_THAT(ticks, testing::ElementsAre(0, 1, 1, 2, 2, 3));
  EXPECT_THROW(system.Interval(0), std::invalid_argument);
}

struct Timer : ecs::IComponent {
  float Seconds = 0;
};

struct Countdown : core::ACountdownSystem<ecs::test::TestEntity, Timer> {
  Countdown(ecs::test::TestContext& context, FakeTime& time)
      : ACountdownSystem(context, time, ecs::test::A) {}
  bool CleanupComponent() const override { return cleanup; }
  bool Filter(ecs::test::TestEntity& entity) override { return &entity != frozen; }
  // Gets the component as it was before the last step, so Seconds is what was left then and not
  // zero.
  void OnCountdownElapsed(const Timer& removed, ecs::test::TestEntity& entity) override {
    elapsed.push_back(removed.Seconds);
    if (onElapsed) onElapsed(entity);
  }
  bool cleanup = true;
  ecs::test::TestEntity* frozen = nullptr;
  std::vector<float> elapsed;
  std::function<void(ecs::test::TestEntity&)> onElapsed;
};

struct CountdownTest : testing::Test {
  ecs::test::TestEntity& Entity(float seconds) {
    auto& entity = context.CreateEntity();
    auto& timer = entity.CreateComponent<Timer>(ecs::test::A);
    timer.Seconds = seconds;
    // Added after Seconds is set, so the component enters the entity with its final value.
    entity.AddComponent(ecs::test::A, timer);
    return entity;
  }
  ecs::test::TestContext context;
  FakeTime time;
  // Declared last because it is constructed from references to context and time.
  Countdown system{context, time};
};

TEST_F(CountdownTest, CountsDownToZeroAndRemovesTheComponent) {
  time.delta = 0.5f;
  auto& entity = Entity(1);
  // 0.1 is less than one step of 0.5, so just the filter keeps this timer from elapsing.
  system.frozen = &Entity(0.1f);
  system.Update();
  EXPECT_TRUE(system.elapsed.empty());
  system.Update();
  EXPECT_THAT(system.elapsed, testing::ElementsAre(0.5f));
  EXPECT_FALSE(entity.HasComponent(ecs::test::A));
  EXPECT_TRUE(system.frozen->HasComponent(ecs::test::A));
}

TEST_F(CountdownTest, AKeptComponentElapsesAgain) {
  time.delta = 1;
  system.cleanup = false;
  Entity(0.5f);
  system.Update();
  system.Update();
  // The second 0.5 shows that elapsing does not lower a timer that is kept.
  EXPECT_THAT(system.elapsed, testing::ElementsAre(0.5f, 0.5f));
}

TEST_F(CountdownTest, OthersMayEndWhileOneElapses) {
  time.delta = 1;
  ecs::test::TestEntity* entities[] = {&Entity(1), &Entity(1), &Entity(1)};
  system.onElapsed = [&](auto&) {
    if (entities[1]->IsEnabled()) entities[1]->Destroy();
    // Takes the destroyed one's place.
    if (context.GetEntities().size() == 2) Entity(9);
  };
  system.Update();
  // Three timers were due, but one entity is destroyed by the first callback, and its replacement
  // with 9 seconds is not due.
  EXPECT_EQ(system.elapsed.size(), 2u);
}

}  // namespace
