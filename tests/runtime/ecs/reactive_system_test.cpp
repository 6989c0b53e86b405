/*
 * Checks how reactive systems collect changed entities and hand them out on Update, with small
 * subclasses that record what reaches them. A system collects from its construction on, so it
 * matters in each test whether entities are made before or after it. Most rules are tested by one
 * parameterized fixture, both for systems that watch a group and for those that watch a single
 * component, and for additions as well as removals. Expected numbers are slots, counted from 0 in
 * order of creation.
 */
#include "runtime/ecs/reactive_system.h"

#include <gmock/gmock.h>

#include "runtime/ecs/component_replaced_system.h"
#include "tests/runtime/ecs/test_context.h"

namespace ecs::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Runs a reactive system on demand and returns the slots it was given. Filter and execute can be
// exchanged by a test at any time, also between two runs.
class Recorder : public ReactiveSystem<TestEntity> {
 public:
  using ReactiveSystem::ReactiveSystem;

  std::vector<int> Run() {
    // Cleared first, so that a run that delivers nothing does not return the result of the one
    // before.
    executed.clear();
    Update();
    return executed;
  }

  // Empty: as the base class has it.
  std::function<bool(TestEntity&)> filter = [](TestEntity&) { return true; };
  // Called for each delivered entity after the slots were recorded, so whatever it changes has no
  // effect on the result of the same run.
  std::function<void(TestEntity&)> execute = [](TestEntity&) {};
  std::vector<int> executed;

 private:
  bool Filter(TestEntity& entity) override {
    return filter ? filter(entity) : ReactiveSystem::Filter(entity);
  }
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
// The text becomes part of the test's name, so it must differ for each case and consist of letters
// and digits: "Added", "AddedSlim", "Removed", "RemovedSlim".
void PrintTo(const Case& value, std::ostream* out) {
  *out << (value.event == EventType::Added ? "Added" : "Removed") << (value.slim ? "Slim" : "");
}

class WatchedComponent : public testing::TestWithParam<Case> {
 protected:
  // Builds the system for the current case. Called in the test and not in the constructor, because
  // what happens before it is not collected.
  std::unique_ptr<Recorder> Make() {
    const auto [event, slim] = GetParam();
    if (slim) return std::make_unique<Recorder>(context, A, event);
    const TestMatcher matcher = TestMatcher::AllOf({A});
    return std::make_unique<Recorder>(
        context, std::vector{event == EventType::Added ? matcher.Added() : matcher.Removed()});
  }
  bool IsAdded() const { return GetParam().event == EventType::Added; }

  // A member, so it outlives the systems, which are local to the tests.
  TestContext context;
};

TEST_P(WatchedComponent, DeliversEachChangedEntityOnceInOrderOfFirstChange) {
  TestEntity& first = context.Create({A});
  const auto system = Make();
  TestEntity& second = context.Create({A});
  context.Create({B});
  // Removing and setting again raises both kinds of event, so the same steps serve every case. For
  // additions slot 1 is collected at its creation, for removals here; either way it comes before
  // slot 0, and its second turn adds nothing.
  for (TestEntity* entity : {&second, &first, &second}) {
    entity->RemoveComponent(A);
    entity->Set(A, 1);
  }
  EXPECT_THAT(system->Run(), ElementsAre(1, 0));
  EXPECT_THAT(system->Run(), IsEmpty());
}

TEST_P(WatchedComponent, LeavesOutWhatIsNoMoreAsItsTriggerWants) {
  TestEntity& stays = context.Create({A});
  TestEntity& changesBack = context.Create({A});
  const auto system = Make();
  // Brings back the base class's own filter, which looks at the state at the time of the run and
  // not at the event.
  system->filter = nullptr;
  for (TestEntity* entity : {&stays, &changesBack}) {
    entity->RemoveComponent(A);
    entity->Set(A, 1);
  }
  (IsAdded() ? changesBack : stays).RemoveComponent(A);
  // Both entities were collected and have A again after the loop. For additions slot 1 then loses
  // it and drops out; for removals slot 0 loses it and is the one that still fits. So the answer
  // is 0 in both cases.
  EXPECT_THAT(system->Run(), ElementsAre(0));
}

TEST_P(WatchedComponent, ForgetsDestroyedEntitiesEvenWhenTheirSlotIsUsedAgain) {
  const auto system = Make();
  TestEntity& entity = context.Create({A});
  entity.RemoveComponent(A);
  entity.Set(A, 1);
  entity.Destroy();
  // The object comes back at once, so being collected does not keep an entity from reuse. The new
  // entity has only B and must not inherit the place of the old one among the collected.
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
  // Empty although the first change was made while active: deactivating also drops what was
  // collected before.
  EXPECT_THAT(system->Run(), IsEmpty());
  system->Activate();
  // Activating an active system must do no harm.
  system->Activate();
  change();
  EXPECT_THAT(system->Run(), ElementsAre(0));
}

TEST_P(WatchedComponent, LeavesChangesOfItsOwnRunToTheNext) {
  const auto system = Make();
  context.Create({A}).RemoveComponent(A);
  TestEntity& other = context.Create({});
  system->execute = [&](TestEntity& entity) {
    // Without this the second run would change the entity again and queue it for a third.
    if (&entity == &other) return;
    // Adding and removing at once triggers either kind of system and leaves the entity without A.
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
                                         Case{EventType::Removed, true}),
                         testing::PrintToStringParamName());

TEST(ReactiveSystem, TreatsReplacementAsAddition) {
  TestContext context;
  Recorder byGroup(context, {TestMatcher::AllOf({A}).Added()});
  Recorder byComponent(context, A, EventType::Added);
  TestEntity& entity = context.Create({A, B});
  // Takes out the creation, so that the checks below see only what comes after it.
  byGroup.Run();
  byComponent.Run();

  entity.Set(B, 1);
  EXPECT_THAT(byGroup.Run(), IsEmpty());
  EXPECT_THAT(byComponent.Run(), IsEmpty());
  // The entity has A already and stays in the group; the exchange of the component alone must
  // count as an addition.
  entity.Set(A, 1);
  EXPECT_THAT(byGroup.Run(), ElementsAre(0));
  EXPECT_THAT(byComponent.Run(), ElementsAre(0));
}

TEST(ReactiveSystem, WhatIsLoadedIsNoNewsInPlay) {
  TestContext context;
  Recorder all(context, {TestMatcher::AllOf({A}).Added()});
  Recorder news(context, {TestMatcher::AllOf({A}).Added().InPlay()});
  {
    // Loading lasts as long as this object lives, so slot 0 is made while loading and slot 1 in
    // play.
    const Loading loading;
    context.Create({A});
  }
  context.Create({A});
  EXPECT_THAT(all.Run(), ElementsAre(0, 1));
  EXPECT_THAT(news.Run(), ElementsAre(1));
}

TEST(ReactiveSystem, SaysWhatItIs) {
  TestContext context;
  const TestMatcher a = TestMatcher::AllOf({A}), b = TestMatcher::AllOf({B});
  EXPECT_EQ(Recorder(context, {a.Added()}).ToString(), "ReactiveSystem(Recorder)");
  EXPECT_EQ(Recorder(context, A, EventType::Added).ToString(), "SlimReactiveSystem(Recorder)");
  auto &first = context.GetGroup(a), &second = context.GetGroup(b);
  // The text lists the groups whatever event is watched; here one watches additions and the other
  // removals.
  EXPECT_EQ(
      Collector(context, {{&first, GroupEvent::Added}, {&second, GroupEvent::Removed}}).ToString(),
      "Collector(" + first.ToString() + ", " + second.ToString() + ")");
  EXPECT_EQ(Collector(context, B, EventType::Removed).ToString(), "SlimCollector(B)");
}

TEST(ReactiveSystem, DropsWhatItsFilterRejects) {
  TestContext context;
  Recorder system(context, A, EventType::Added);
  context.Create({A});
  system.filter = [](TestEntity&) { return false; };
  EXPECT_THAT(system.Run(), IsEmpty());
  // The entity would pass now, but the run before has used it up; a rejected entity is not kept
  // for later.
  system.filter = [](TestEntity&) { return true; };
  EXPECT_THAT(system.Run(), IsEmpty());
}

// Records each replacement as text, with -1 for an entity that has no component, be it before or
// after the change.
class ReplacedSystem : public ComponentReplacedReactiveSystem<TestEntity, NumberComponent, int> {
 public:
  explicit ReplacedSystem(TestContext& context) : ComponentReplacedReactiveSystem(context, A) {}

  std::vector<std::string> Run() {
    Update();
    // Returns the records and empties them in one step, so each run gives only its own.
    return std::exchange(_told, {});
  }
  std::function<void()> onReplaced = [] {};

 private:
  int Default() const override { return -1; }
  int GetValue(const NumberComponent& component) const override { return component.value; }
  void OnReplaced(TestEntity& entity, const int& last, const int& next) override {
    _told.push_back(engine::Format("{0}: {1} to {2}", entity.Id().index, last, next));
    onReplaced();
  }

  std::vector<std::string> _told;
};

TEST(ComponentReplacedReactiveSystem, TellsTheLastChangeOfEachEntity) {
  TestContext context;
  ReplacedSystem system(context);
  TestEntity& first = context.Create({A}, 3);
  TestEntity& second = context.Create({A}, 7);
  first.Set(A, 5);
  // Slot 0 went from nothing to 3 and then to 5. Only the last step is told, as 3 to 5 and not as
  // -1 to 5.
  EXPECT_THAT(system.Run(), ElementsAre("0: 3 to 5", "1: -1 to 7"));
  second.RemoveComponent(A);
  EXPECT_THAT(system.Run(), ElementsAre("1: 7 to -1"));

  // What it changes itself comes next time; what it destroys does not come at all.
  first.Set(A, 1);
  second.Set(A, 2);
  system.onReplaced = [&] {
    // Already destroyed in the second run; going on would change slot 0 again and destroy a
    // destroyed entity, which throws.
    if (!second.IsEnabled()) return;
    first.Set(A, 10);
    second.Destroy();
  };
  // Slot 1 was due in this run too, with -1 to 2, but the callback for slot 0 destroys it before
  // its turn.
  EXPECT_THAT(system.Run(), ElementsAre("0: 5 to 1"));
  EXPECT_THAT(system.Run(), ElementsAre("0: 1 to 10"));
}

}  // namespace
}  // namespace ecs::test
