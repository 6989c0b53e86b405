/*
 * Checks entities, their events and references to them through a small test context that creates,
 * destroys and reuses them. Component indices A and B are 0 and 1 and slots count from 0 in order
 * of creation, which is where the numbers in the expected texts come from. A destroyed entity goes
 * back to its context, and the same object may be handed out again, so several tests compare
 * addresses to see whether that happened. A C++ reference to a destroyed entity therefore stays
 * usable here as long as its context lives.
 */
#include "runtime/ecs/entity.h"

#include <gmock/gmock.h>

#include "runtime/ecs/entity_ref.h"
#include "runtime/ecs/exceptions.h"
#include "tests/runtime/ecs/test_context.h"

namespace ecs::test {
namespace {

using testing::ElementsAre;

// The text of what an operation throws.
template <class Operation>
std::string ErrorOf(Operation operation) {
  try {
    operation();
  } catch (const std::exception& exception) {
    return exception.what();
  }
  // Empty when nothing was thrown, so an operation that wrongly succeeds fails the comparison with
  // the expected text.
  return "";
}

TEST(Entity, RefusesWrongChangesAndTellsWhy) {
  TestContext context;
  TestEntity& entity = context.Create({A}, 5);
  TestEntity& dead = context.Create({});
  // Nothing is created after this, so the object is not reused and stays destroyed for the checks
  // below.
  dead.Destroy();
  // Lives on the stack and dies before the context does. The calls that get it must all refuse it,
  // or the entity would keep a component that is gone.
  NumberComponent component;

  const std::string notEnabled =
      "\nEntity is not enabled!\nThe entity is destroyed; destroyed entities can't be changed.";
  EXPECT_EQ(ErrorOf([&] { entity.AddComponent(A, component); }),
            "Cannot add component 'A' to Entity_0(Number 5)!\n"
            "Entity already has a component at index 0!\n"
            "Test HasComponent first, or call ReplaceComponent.");
  EXPECT_EQ(ErrorOf([&] { entity.RemoveComponent(B); }),
            "Cannot remove component 'B' from Entity_0(Number 5)!\n"
            "Entity does not have a component at index 1!\nTest HasComponent before removing it.");
  EXPECT_EQ(ErrorOf([&] { entity.GetComponent(B); }),
            "Cannot get component 'B' from Entity_0(Number 5)!\n"
            "Entity does not have a component at index 1!\nTest HasComponent before reading it.");
  EXPECT_EQ(ErrorOf([&] { dead.AddComponent(A, component); }),
            "Cannot add component 'A' to Entity_1()!" + notEnabled);
  EXPECT_EQ(ErrorOf([&] { dead.ReplaceComponent(A, component); }),
            "Cannot replace component 'A' on Entity_1()!" + notEnabled);
  EXPECT_EQ(ErrorOf([&] { dead.RemoveComponent(A); }),
            "Cannot remove component 'A' from Entity_1()!" + notEnabled);
  EXPECT_EQ(ErrorOf([&] { dead.Destroy(); }), "Cannot destroy Entity_1()!" + notEnabled);
  // The refused addition offered a component with value 0; the old one with 5 must still be in
  // place.
  EXPECT_EQ(entity.Value(A), 5);
}

TEST(Entity, RecyclesAReplacedComponentOnceListenersHaveSeenIt) {
  TestContext context;
  TestEntity& entity = context.Create({});
  // Set goes through ReplaceComponent, which adds when there is nothing to replace. The listener
  // below is added later and would not be told of this in any case.
  NumberComponent& first = entity.Set(A, 1);
  std::vector<std::string> seen;
  entity.OnComponentReplaced().AddListener(
      [&](Entity&, int index, IComponent& previous, IComponent& next) {
        EXPECT_FALSE(static_cast<NumberComponent&>(previous).disposed);
        seen.push_back(engine::Format("{0}: {1}, {2}", index, previous, next));
      });

  entity.Set(A, 2);
  EXPECT_TRUE(first.disposed);
  // Takes the first component back out of the pool, which is why the pool can be expected to be
  // empty further down.
  EXPECT_EQ(&entity.CreateComponent<NumberComponent>(A), &first);

  // Replaced by itself: told, neither disposed nor given away.
  IComponent& second = entity.GetComponent(A);
  entity.ReplaceComponent(A, second);
  EXPECT_FALSE(static_cast<NumberComponent&>(second).disposed);
  EXPECT_TRUE(entity.GetComponentPool(A).empty());
  EXPECT_THAT(seen, ElementsAre("0: Number 1, Number 2", "0: Number 2, Number 2"));
}

TEST(Entity, TellsOfItsDestructionStepByStep) {
  TestContext context;
  TestEntity& entity = context.Create({A, C});
  std::vector<std::string> steps;
  // Notes the state at the moment of each call: the name of the step, whether the entity is still
  // enabled and how many components it has left.
  const auto note = [&](std::string_view what) {
    steps.push_back(
        engine::Format("{0} {1} {2}", what, entity.IsEnabled(), entity.GetComponents().size()));
  };
  entity.OnBeforeDestroyEntity().AddListener([&](Entity&) { note("before"); });
  entity.OnComponentRemoved().AddListener([&](Entity&, int, IComponent&) { note("removed"); });
  entity.OnDestroyEntity().AddListener([&](Entity&) { note("destroyed"); });
  entity.OnEntityReleased().AddListener([&](Entity&) { note("released"); });
  // A second hold besides the context's own. It puts off the release until the call of Release
  // below, so that step can be seen apart from the destruction.
  entity.Retain(&steps);

  entity.Destroy();
  // Listeners before the destruction still see the whole entity. Then it is disabled first, and
  // each removal is told after the count has gone down: 2, then 1, then 0.
  EXPECT_THAT(steps, ElementsAre("before True 2", "removed False 1", "removed False 0",
                                 "destroyed False 0"));
  steps.clear();
  entity.Release(&steps);
  EXPECT_THAT(steps, ElementsAre("released False 0"));

  // The next use of the object has none of these listeners.
  steps.clear();
  ASSERT_EQ(&context.Create({A}), &entity);
  entity.Destroy();
  EXPECT_TRUE(steps.empty());
}

TEST(Entity, KeepsListenersOfItsNextUseMadeWhileItIsDestroyed) {
  TestContext context;
  TestEntity& entity = context.Create({});
  int calls = 0;
  // The object can be handed out again by the time this listener runs, so a listener of the next
  // use is added while the old raise is still going on. Clearing the listeners after that raise
  // would lose it, and calls would stay 0.
  entity.OnDestroyEntity().AddListener([&](Entity&) {
    TestEntity& next = context.Create({});
    ASSERT_EQ(&next, &entity);
    next.OnComponentAdded().AddListener([&](Entity&, int, IComponent&) { ++calls; });
  });
  entity.Destroy();
  entity.Set(A, 1);
  EXPECT_EQ(calls, 1);
}

TEST(Entity, MayBeDestroyedByItsOwnBeforeDestroyListener) {
  TestContext context;
  TestEntity& entity = context.Create({A});
  bool again = true;
  entity.OnBeforeDestroyEntity().AddListener([&](Entity& dying) {
    // The exchange gives true the first time only. The inner Destroy raises this event again,
    // finds false and runs to its end; the outer one then continues with an entity that is already
    // destroyed.
    if (std::exchange(again, false)) dying.Destroy();
  });
  entity.Destroy();
  EXPECT_EQ(entity.RetainCount(), 0);
  // Had the entity been put back for reuse twice, both calls would return the same object.
  EXPECT_NE(&context.Create({}), &context.Create({}));
}

TEST(Entity, FindsWrongOwnersWhenTheyAreTracked) {
  TestContext context(0, RetainCounting::TrackOwners);
  TestEntity& entity = context.Create({});
  const GenId owner{3, 4};
  entity.Retain(&owner);
  EXPECT_EQ(ErrorOf([&] { entity.Retain(&owner); }),
            "'Index: 3, CreationIndex: 4' cannot retain Entity_0()!\n"
            "Entity is already retained by this object!\n"
            "This object retains the entity already; release it first.");
  entity.Release(&owner);
  EXPECT_THROW(entity.Release(&owner), EntityIsNotRetainedByOwnerException);
  // What is left is the hold the entity has had since its creation; the refused calls changed
  // nothing.
  EXPECT_EQ(entity.RetainCount(), 1);
}

TEST(Event, CallsWhoListenedWhenTheRaiseBegan) {
  Event<engine::Delegate<void()>> event;
  std::string calls;
  const engine::Delegate<void()> added = [&] { calls += "+"; };
  const engine::Delegate<void()> b = [&] { calls += "b"; };
  // Removes a listener that is still to be called and adds a new one, both during the raise. The
  // listeners were added as copies, so a copy must compare equal to its original for the removal
  // to find it.
  const engine::Delegate<void()> a = [&] {
    calls += "a";
    event.RemoveListener(b);
    event.AddListener(added);
  };
  const engine::Delegate<void()> c = [&] { calls += "c"; };
  for (const auto& listener : {a, b, c}) event.AddListener(listener);

  event.Raise();
  EXPECT_EQ(calls, "abc");
  calls.clear();
  // After the first raise c has moved into the place of b and the new one stands last: a, c, +.
  // Removing a moves + to the front, which gives "+c".
  event.RemoveListener(a);  // the last takes its place
  event.Raise();
  EXPECT_EQ(calls, "+c");
}

TEST(EntityRef, IsEmptyOnceItsEntityOrContextIsGone) {
  auto context = std::make_unique<TestContext>();
  TestEntity& entity = context->Create({});
  const EntityRef<TestEntity> ref(entity);
  EXPECT_EQ(ref.Get(), &entity);
  entity.Destroy();
  EXPECT_EQ(ref.Get(), nullptr);
  // The same object is in use again, so its address alone can't tell the reference that its entity
  // is gone.
  ASSERT_EQ(&context->Create({}), &entity);
  EXPECT_EQ(ref.Get(), nullptr);

  const EntityRef<TestEntity> next(entity);
  // Destroys the entity too. Only the EntityRef may be asked after this, and it must answer
  // without touching the context.
  context.reset();
  EXPECT_EQ(next.Get(), nullptr);
}

}  // namespace
}  // namespace ecs::test
