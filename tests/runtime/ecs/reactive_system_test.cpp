#include "runtime/ecs/reactive_system.h"

#include <gmock/gmock.h>

#include "tests/runtime/ecs/test_context.h"

namespace ecs::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Recorder : public ReactiveSystem<TestEntity> {
 public:
  using ReactiveSystem::ReactiveSystem;

  std::vector<int> Run() {
    executed.clear();
    Update();
    return executed;
  }

  std::function<bool(TestEntity&)> filter = [](TestEntity&) { return true; };
  std::function<void(TestEntity&)> execute = [](TestEntity&) {};
  std::vector<int> executed;

 private:
  bool Filter(TestEntity& entity) override { return filter(entity); }
  void Execute(const Entities<TestEntity>& entities) override {
    executed = Slots(entities);
    for (TestEntity& entity : entities) execute(entity);
  }
};

// Both ways to watch a component must deliver the same.
struct Case {
  EventType event;
  bool slim;
};

class WatchedComponent : public testing::TestWithParam<Case> {
 protected:
  std::unique_ptr<Recorder> Make() {
    const auto [event, slim] = GetParam();
    if (slim) return std::make_unique<Recorder>(context, A, event);
    const TestMatcher matcher = TestMatcher::AllOf({A});
    return std::make_unique<Recorder>(
        context, std::vector{event == EventType::Added ? matcher.Added() : matcher.Removed()});
  }
  bool IsAdded() const { return GetParam().event == EventType::Added; }

  TestContext context;
};

TEST_P(WatchedComponent, DeliversEachChangedEntityOnceInOrderOfFirstChange) {
  TestEntity& first = context.Create({A});
  const auto system = Make();
  TestEntity& second = context.Create({A});
  context.Create({B});
  for (TestEntity* entity : {&second, &first, &second}) {
    entity->RemoveComponent(A);
    entity->Set(A, 1);
  }
  EXPECT_THAT(system->Run(), ElementsAre(1, 0));
  EXPECT_THAT(system->Run(), IsEmpty());
}

TEST_P(WatchedComponent, ForgetsDestroyedEntitiesEvenWhenTheirSlotIsUsedAgain) {
  const auto system = Make();
  TestEntity& entity = context.Create({A});
  entity.RemoveComponent(A);
  entity.Set(A, 1);
  entity.Destroy();
  EXPECT_EQ(&context.Create({B}), &entity);
  EXPECT_THAT(system->Run(), IsEmpty());
}

TEST_P(WatchedComponent, CollectsNothingWhileInactive) {
  const auto system = Make();
  TestEntity& entity = context.Create({A});
  const auto change = [&] {
    entity.RemoveComponent(A);
    entity.Set(A, 1);
  };
  change();
  system->Deactivate();
  change();
  EXPECT_THAT(system->Run(), IsEmpty());
  system->Activate();
  system->Activate();
  change();
  EXPECT_THAT(system->Run(), ElementsAre(0));
}

TEST_P(WatchedComponent, LeavesChangesOfItsOwnRunToTheNext) {
  const auto system = Make();
  context.Create({A}).RemoveComponent(A);
  TestEntity& other = context.Create({});
  system->execute = [&](TestEntity& entity) {
    if (&entity == &other) return;
    other.Set(A, 1);
    other.RemoveComponent(A);
  };
  EXPECT_THAT(system->Run(), ElementsAre(0));
  EXPECT_THAT(system->Run(), ElementsAre(1));
}

INSTANTIATE_TEST_SUITE_P(Triggers, WatchedComponent,
                         testing::Values(Case{EventType::Added, false},
                                         Case{EventType::Added, true},
                                         Case{EventType::Removed, false},
                                         Case{EventType::Removed, true}));

TEST(ReactiveSystem, TreatsReplacementAsAddition) {
  TestContext context;
  Recorder byGroup(context, {TestMatcher::AllOf({A}).Added()});
  Recorder byComponent(context, A, EventType::Added);
  TestEntity& entity = context.Create({A, B});
  byGroup.Run();
  byComponent.Run();

  entity.Set(B, 1);
  EXPECT_THAT(byGroup.Run(), IsEmpty());
  EXPECT_THAT(byComponent.Run(), IsEmpty());
  entity.Set(A, 1);
  EXPECT_THAT(byGroup.Run(), ElementsAre(0));
  EXPECT_THAT(byComponent.Run(), ElementsAre(0));
}

TEST(ReactiveSystem, DropsWhatItsFilterRejects) {
  TestContext context;
  Recorder system(context, A, EventType::Added);
  context.Create({A});
  system.filter = [](TestEntity&) { return false; };
  EXPECT_THAT(system.Run(), IsEmpty());
  system.filter = [](TestEntity&) { return true; };
  EXPECT_THAT(system.Run(), IsEmpty());
}

}  // namespace
}  // namespace ecs::test
