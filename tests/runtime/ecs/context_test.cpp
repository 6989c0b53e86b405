/*
 * Checks the entity context with its groups, matchers and indices. Entities live in numbered slots
 * that are reused once nobody retains them. Adding, replacing or removing a component updates the
 * groups whose matchers it concerns, and indices follow their group. Many tests compare slot
 * numbers, which show both who is a member and in which order.
 */
#include "runtime/ecs/context.h"

#include <gmock/gmock.h>

#include "runtime/ecs/entity_index.h"
#include "runtime/ecs/exceptions.h"
#include "tests/runtime/ecs/test_context.h"

namespace ecs::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Context, UsesTheSlotFreedLastFirst) {
  // Creation indices start at 7, so the four entities take 7 to 10 and the next two get 11 and 12.
  // Slot 3 was freed last and is used before slot 1.
  TestContext context(7);
  std::vector<TestEntity*> entities;
  for (int i = 0; i < 4; ++i) entities.push_back(&context.Create({}));
  entities[1]->Destroy();
  entities[3]->Destroy();
  EXPECT_THAT(Slots(context.GetEntities()), ElementsAre(0, 2));
  EXPECT_EQ(context.Create({}).Id(), (GenId{3, 11}));
  EXPECT_EQ(context.Create({}).Id(), (GenId{1, 12}));
}

TEST(Context, DoesNotReuseWhatSomebodyRetains) {
  TestContext context;
  TestEntity& entity = context.Create({});
  entity.Retain(&context);
  entity.Destroy();
  EXPECT_NE(&context.Create({}), &entity);
  // The destroyed entity keeps slot 0 while it is retained and is still listed, so
  // DestroyAllEntities comes upon an entity that is not enabled and throws.
  EXPECT_THAT(Slots(context.GetEntities()), ElementsAre(0, 1));
  EXPECT_THROW(context.DestroyAllEntities(), EntityIsNotEnabledException);
  entity.Release(&context);
  // With the last retain gone, the slot and its object are free for the next Create.
  EXPECT_EQ(&context.Create({}), &entity);
}

TEST(Context, NamesWhoKeepsEntitiesFromBeingReset) {
  // Owners are recorded in this mode, so the exception can name who still holds an entity.
  TestContext context(0, RetainCounting::TrackOwners);
  const GenId owner{1, 2};
  context.Create({A}).Retain(&owner);
  try {
    context.Reset();
    FAIL();
  } catch (const ContextStillHasRetainedEntitiesException& exception) {
    // The brackets after Entity_0 are empty because Reset has already taken its components away.
    EXPECT_THAT(exception.what(), testing::HasSubstr("Entity_0() - Index: 1, CreationIndex: 2"));
  }
}

TEST(Context, StartsCountingAnewAfterReset) {
  TestContext context(5);
  context.Create({A});
  context.Reset();
  EXPECT_THAT(Slots(context.GetEntities()), IsEmpty());
  // Reset starts at 0 and not at the 5 given to the constructor.
  EXPECT_EQ(context.Create({}).CreationIndex(), 0);
}

TEST(Context, DoesNotLetOthersReleaseALiveEntityInItsName) {
  TestContext context;
  // The context itself retains a live entity, and that hold may only end through Destroy.
  EXPECT_THROW(context.Create({}).Release(&context), EntityIsNotDestroyedException);
}

TEST(Matcher, IsEqualToTheSameQuestionAskedDifferently) {
  TestContext context;
  const auto& names = context.Info().componentNames;
  const TestMatcher a = TestMatcher::Component(A, names), b = TestMatcher::Component(B, names),
                    c = TestMatcher::Component(C, names);
  // Indices are sorted and repeats dropped, so b, a, b becomes A, B. Names come along from the
  // single matchers; a matcher made from bare numbers prints numbers.
  const TestMatcher matcher = TestMatcher::AllOf(b, a, b).NoneOf(c);
  EXPECT_EQ(matcher.ToString(), "AllOf(A, B).NoneOf(C)");
  EXPECT_EQ(TestMatcher::AnyOf({2, 1}).ToString(), "AnyOf(1, 2)");
  // Groups are shared between equal matchers, and having names or not makes no difference to that.
  EXPECT_EQ(&context.GetGroup(matcher), &context.GetGroup(TestMatcher::AllOf({0, 1}).NoneOf({2})));
  EXPECT_NE(&context.GetGroup(matcher), &context.GetGroup(TestMatcher::AllOf({0, 1})));
  EXPECT_NE(&context.GetGroup(TestMatcher::AllOf({0, 1})),
            &context.GetGroup(TestMatcher::AnyOf({0, 1})));
  // AllOf takes matchers of a single component, and the inner one here holds two.
  EXPECT_THROW(TestMatcher::AllOf(a, TestMatcher::AllOf(a, b)), MatcherException);
}

TEST(Group, HoldsWhatMatchesAtAnyMoment) {
  TestContext context;
  // Created before the groups, so it shows that a new group also collects entities that already
  // exist.
  context.Create({A});
  auto& all = context.GetGroup(TestMatcher::AllOf({A, B}));
  auto& any = context.GetGroup(TestMatcher::AnyOf({A, B}));
  auto& without = context.GetGroup(TestMatcher::AllOf({A}).NoneOf({B}));
  context.Create({B});
  TestEntity& entity = context.Create({A, B});
  context.Create({A, B});
  context.Create({C});
  EXPECT_THAT(Slots(all.GetEntities()), ElementsAre(2, 3));
  EXPECT_THAT(Slots(any.GetEntities()), ElementsAre(0, 1, 2, 3));
  EXPECT_THAT(Slots(without.GetEntities()), ElementsAre(0));

  // Leaves slot 2 with A alone, so one change takes it out of the first group and into the one
  // that excludes B.
  entity.RemoveComponent(B);
  EXPECT_THAT(Slots(all.GetEntities()), ElementsAre(3));
  EXPECT_THAT(Slots(without.GetEntities()), ElementsAre(0, 2));
  entity.Destroy();
  // The newest member takes the free place.
  EXPECT_THAT(Slots(any.GetEntities()), ElementsAre(0, 1, 3));
}

TEST(Group, LetsGoOfDestroyedEntitiesThatHadNothingToLose) {
  TestContext context;
  TestEntity& entity = context.Create({});
  // Matches an entity without components. Destroying it removes no component, so the group must
  // learn of it from the destruction itself or it would go on retaining the entity.
  auto& group = context.GetGroup(TestMatcher::AllOf(std::vector<int>{}).NoneOf({A}));
  EXPECT_EQ(group.Count(), 1);
  entity.Destroy();
  EXPECT_EQ(group.Count(), 0);
  EXPECT_EQ(entity.RetainCount(), 0);
}

TEST(Group, CanBeEmptiedByALoopOverIt) {
  TestContext context;
  for (int i = 0; i < 5; ++i) context.Create({A}, i);
  auto& group = context.GetGroup(TestMatcher::AllOf({A}));
  std::vector<int> left;
  // The group shrinks with each Destroy, yet the loop must neither skip an entity nor visit one
  // twice.
  for (TestEntity& entity : group.GetEntities()) {
    entity.Destroy();
    left.push_back(static_cast<int>(group.GetEntities().size()));
  }
  EXPECT_THAT(left, ElementsAre(4, 3, 2, 1, 0));
}

TEST(Group, TellsOnlyOnceAllGroupsAreUpToDate) {
  TestContext context;
  auto& first = context.GetGroup(TestMatcher::AllOf({A}));
  auto& second = context.GetGroup(TestMatcher::AllOf({A}).NoneOf({B}));
  std::vector<std::string> told;
  const auto listen = [&](Event<GroupChanged>& event, std::string name) {
    // The name is copied because the parameter is gone once listen returns, while the listener is
    // called later.
    event.AddListener([&, name](GroupBase&, Entity&, int index, IComponent& component) {
      told.push_back(engine::Format("{0} {1} {2}: {3} {4}", name, index, component, first.Count(),
                                    second.Count()));
    });
  };
  listen(first.OnEntityAdded(), "first+");
  listen(first.OnEntityRemoved(), "first-");
  listen(second.OnEntityAdded(), "second+");
  TestEntity& entity = context.Create({A}, 1);
  // The first listener already sees a count of 1 in the second group, so both groups were changed
  // before anybody was told.
  EXPECT_THAT(told, ElementsAre("first+ 0 Number 1: 1 1", "second+ 0 Number 1: 1 1"));

  told.clear();
  entity.Set(A, 2);
  // Replacing a component is told as a removal with the old one and an addition with the new one.
  // The entity stays a member throughout, so both counts remain 1.
  EXPECT_THAT(told, ElementsAre("first- 0 Number 1: 1 1", "first+ 0 Number 2: 1 1",
                                "second+ 0 Number 2: 1 1"));
}

TEST(Group, GivesASingleEntityOrFails) {
  TestContext context;
  auto& group = context.GetGroup(TestMatcher::AllOf({A}));
  // No entity gives null; more than one is an error that lists them.
  EXPECT_EQ(group.GetSingleEntity(), nullptr);
  TestEntity& entity = context.Create({A}, 1);
  EXPECT_EQ(group.GetSingleEntity(), &entity);
  context.Create({A}, 2);
  try {
    group.GetSingleEntity();
    FAIL();
  } catch (const GroupSingleEntityException& exception) {
    EXPECT_STREQ(exception.what(),
                 "Cannot get the single entity from Group(AllOf(0))!\nGroup contains 2 entities:\n"
                 "Entity_0(Number 1)\nEntity_1(Number 2)");
  }
}

// Takes the key from the given component if there is one, and otherwise from the entity, which
// must then have A. The component must be a NumberComponent, as the cast is not checked.
int KeyOf(const TestEntity& entity, const IComponent* component) {
  return component ? static_cast<const NumberComponent*>(component)->value : entity.Value(A);
}

class EntityIndexTest : public testing::Test {
 protected:
  template <class Index>
  Index& Add() {
    auto index = std::make_unique<Index>(A, context.GetGroup(TestMatcher::AllOf({A})), &KeyOf);
    // Taken before the index is moved into the context, which owns it from then on. The reference
    // stays valid as long as the context keeps the index.
    Index& added = *index;
    context.AddEntityIndex(std::move(index));
    return added;
  }

  TestContext context;
};

TEST_F(EntityIndexTest, FindsEntitiesByTheirPresentKey) {
  context.Create({A}, 10);
  context.Create({A}, 10);
  // Two entities are already there, so the index has to start from the group's present members.
  auto& index = Add<EntityIndex<TestEntity, int>>();
  context.Create({A}, 20);
  context.Create({A}, 10);
  EXPECT_THAT(Slots(index.GetEntities(10)), ElementsAre(0, 1, 3));
  EXPECT_THAT(Slots(index.GetEntities(30)), IsEmpty());

  context.GetEntities()[1].Set(A, 20);
  EXPECT_THAT(Slots(index.GetEntities(10)), ElementsAre(0, 3));
  // The entity in slot 1 left key 10 and joined key 20 behind the one already there.
  EXPECT_THAT(Slots(index.GetEntities(20)), ElementsAre(2, 1));
  for (TestEntity& entity : index.GetEntities(20)) entity.Destroy();
  EXPECT_THAT(Slots(index.GetEntities(20)), IsEmpty());
  // Both slots are free again: the index retains nobody.
  EXPECT_THAT(Slots(context.GetEntities()), ElementsAre(0, 3));
}

TEST_F(EntityIndexTest, KeepsTheRightfulOwnerOfAPrimaryKey) {
  auto& index = Add<PrimaryEntityIndex<TestEntity, int>>();
  TestEntity& owner = context.Create({A}, 1);
  EXPECT_EQ(index.GetEntity(1), &owner);
  EXPECT_EQ(index.GetEntity(2), nullptr);

  TestEntity& second = context.Create({});
  EXPECT_THROW(second.Set(A, 1), EntityIndexException);
  // The key was refused, so destroying this entity must not remove the owner's entry for the same
  // key.
  second.Destroy();
  EXPECT_EQ(index.GetEntity(1), &owner);
  EXPECT_EQ(second.RetainCount(), 0);
}

TEST_F(EntityIndexTest, IsRegisteredUnderItsIdOnce) {
  auto& index = Add<EntityIndex<TestEntity, int>>();
  EXPECT_EQ(&context.GetEntityIndex(A), &index);
  EXPECT_THROW(context.GetEntityIndex(B), ContextEntityIndexDoesNotExistException);
  // The id is taken whatever the type of the index. The extra brackets keep the comma in the
  // template arguments from splitting the macro's arguments.
  EXPECT_THROW((Add<PrimaryEntityIndex<TestEntity, int>>()),
               ContextEntityIndexDoesAlreadyExistException);
}

}  // namespace
}  // namespace ecs::test
