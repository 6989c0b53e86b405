// The generated code of the contexts, one test for each kind of thing it does.
#include "config/construction_type.h"
#include "foundation/pool.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/craft_systems.h"
#include "runtime/contexts/game_systems.h"
#include "runtime/contexts/input_context.h"
#include "runtime/contexts/marker_systems.h"
#include "runtime/contexts/offer_context.h"
#include "runtime/contexts/weapon_systems.h"
#include "runtime/ecs/exceptions.h"

using testing::ElementsAre;

// Stands in for the real one, which this layer knows only by name.
class presentation::AModelView : public engine::Object, public foundation::IPoolable {
 public:
  void SetRelease(std::function<void()>) override {}
  void Reset() override {}
  // Counts how often the view was given back; the test wants exactly one, as none would lose the
  // view and two would return it twice.
  void Dispose() override { ++returned; }
  int returned = 0;
};

namespace ecs {

struct ContextsTest : testing::Test {
  Contexts contexts;
  GameContext& game = contexts.Game();
  GameEntity& entity = game.CreateEntity();
};

TEST_F(ContextsTest, IndicesStayWhereTheyAre) {
  EXPECT_EQ(GameComponentsLookup::BeginInteractListener, 0);
  EXPECT_EQ(GameComponentsLookup::Player, 119);
  EXPECT_EQ(GameComponentsLookup::VelocityListener, 163);
  // The same component has 85 here and 1 among the weapons: an index belongs to its context and
  // can't be carried to another. -1 means that the context doesn't have the component.
  EXPECT_EQ(GameComponentsLookup::GetComponentIndex(typeid(LevelComponent)), 85);
  EXPECT_EQ(WeaponComponentsLookup::GetComponentIndex(typeid(LevelComponent)), 1);
  EXPECT_EQ(GameComponentsLookup::GetComponentIndex(typeid(AttackStageComponent)), -1);

  // More may come at the end.
  const std::map<std::string, int> known{
      {"Action", 16},  {"Ai", 24},     {"Attribute", 13},  {"Blueprint", 15}, {"Buff", 13},
      {"Craft", 20},   {"Damage", 13}, {"FloatingUi", 17}, {"Game", 164},     {"Input", 2},
      {"Location", 8}, {"Marker", 18}, {"Mission", 43},    {"Offer", 22},     {"Trajectory", 11},
      {"Wallet", 19},  {"Weapon", 27}};
  for (const ContextBase* context : contexts.AllContexts()) {
    const std::string& name = context->Info().name;
    // The call to at throws for a name that isn't in the table, so a new context needs its entry
    // there too.
    EXPECT_GE(context->TotalComponents(), known.at(name)) << name;
  }
}

TEST_F(ContextsTest, ValueComponents) {
  EXPECT_FALSE(entity.Level());
  EXPECT_THROW((void)entity.Level()->Value, VarnetException);
  EXPECT_TRUE(entity.TryAddLevel(3));
  // TryAdd leaves the 3 alone and says so by false, while Add throws in the same case.
  EXPECT_FALSE(entity.TryAddLevel(5));
  EXPECT_EQ(entity.Level()->Value, 3);
  EXPECT_EQ(entity.Level()->Next(), 4);
  EXPECT_THROW(entity.AddLevel(5), EntityAlreadyHasComponentException);
  const LevelComponent* before = entity.Level();
  // A replaced value sits in another object, so a pointer to the component must not be kept across
  // a Replace.
  entity.ReplaceLevel(4);
  EXPECT_NE(entity.Level(), before);
  EXPECT_TRUE(entity.TryRemoveLevel());
  EXPECT_FALSE(entity.TryRemoveLevel());

  // The entity has no Uid yet; Replace adds what is missing, and the index by Uid learns of it.
  entity.ReplaceUid(core::Uid(7));
  EXPECT_EQ(GetEntityWithUid(game, core::Uid(7)), &entity);
}

TEST_F(ContextsTest, FlagsShareTheirObject) {
  GameEntity& other = game.CreateEntity();
  entity.IsClean(true);
  entity.IsClean(true);
  other.IsClean(true);
  // Both entities point to one object, so a flag can hold no state of its own for an entity, and
  // clearing it on one leaves the other flagged.
  EXPECT_EQ(entity.FindComponent(GameComponentsLookup::Clean),
            other.FindComponent(GameComponentsLookup::Clean));
  entity.IsClean(false);
  EXPECT_FALSE(entity.IsClean());
  EXPECT_TRUE(other.IsClean());
}

TEST_F(ContextsTest, ComponentsLetGoOfWhatTheyHeld) {
  foundation::ArrayRef<config::CurrencyAmount> price{{5, 10}, {6, 1}};
  entity.AddPrice(price);
  EXPECT_EQ(entity.Price()->ToString(), "Price: [id: 5, value: 10, id: 6, value: 1]");
  // The component shares the array with whoever gave it, so a later change from outside shows in
  // it.
  price[0].value = 11;
  EXPECT_EQ(entity.Price()->Value[0].value, 11);
  // The object stays after the removal but empties its Value; otherwise it would keep the array
  // alive.
  PriceComponent& component = *entity.Price();
  entity.RemovePrice();
  EXPECT_FALSE(component.Value);
}

TEST_F(ContextsTest, PooledViewsReturnToTheirPool) {
  presentation::AModelView view;
  entity.AddModelView(view);
  entity.Destroy();
  EXPECT_EQ(view.returned, 1);
}

TEST_F(ContextsTest, Texts) {
  // Added first and printed last: the text follows the indices of the components, not the order of
  // adding.
  entity.AddUid(core::Uid(7));
  entity.AddPrimaryGlobalId(5);
  entity.AddConstructionType(config::EConstructionType::Wall);
  entity.IsConstructionPresent(true);
  entity.AddStageIndex(2);
  entity.AddCountdown(2.5f);
  EXPECT_EQ(entity.ToString(),
            "Entity_0(ConstructionType: Wall, IsConstruction, GlobalId: 5, Countdown: 2.5, "
            "StagesIndex: 2, Uid #7)");
  EXPECT_EQ(GameMatcher::Player().ToString(), "AllOf(Player)");

  AttributeEntity& attributes = contexts.Attribute().CreateEntity();
  // 2 * 1.5 + 1 makes the 4 below; (2 + 1) * 1.5 would be 4.5.
  attributes.AddMoveSpeed(2, 1, 1.5f);
  EXPECT_EQ(attributes.MoveSpeed()->ToString(), "MoveSpeed: 4");
}

TEST_F(ContextsTest, Copying) {
  entity.IsClean(true);
  entity.AddLevel(3);
  entity.AddPrice({{5, 10}});
  (void)entity.SubscribeLevel([](GameEntity&, int) {}, false);
  GameEntity& target = game.CreateEntity();
  // The flag and the values go over, the listeners don't. An array is copied with its elements, so
  // the 1 written to the target leaves the 10 here.
  entity.CopyTo(target, false);
  EXPECT_TRUE(target.IsClean());
  EXPECT_EQ(target.Level()->Value, 3);
  EXPECT_FALSE(target.HasGameLevelListener());
  target.Price()->Value[0].value = 1;
  EXPECT_EQ(entity.Price()->Value[0].value, 10);

  target.ReplaceLevel(7);
  // With false a component the target already has is kept, here 7; with true it is overwritten,
  // here by 3. Without the argument, as below, it is an error.
  entity.CopyTo(target, false);
  EXPECT_EQ(target.Level()->Value, 7);
  entity.CopyTo(target, true);
  EXPECT_EQ(target.Level()->Value, 3);

  GameEntity& occupied = game.CreateEntity();
  occupied.AddLevel(1);
  try {
    entity.CopyTo(occupied);
    FAIL();
  } catch (const EntityAlreadyHasComponentException& exception) {
    EXPECT_THAT(exception.what(), testing::StartsWith("Cannot copy component 'Level' to Entity_"));
  }
  // The copy stops halfway: Clean comes before Level, so it is already there when the exception is
  // thrown. The target of a failed copy is not put back as it was.
  EXPECT_TRUE(occupied.IsClean()) << "lower indices come first";

  GameEntity& clone = game.CloneEntity(entity, false, std::array{GameComponentsLookup::Level});
  EXPECT_TRUE(clone.HasLevel());
  EXPECT_FALSE(clone.IsClean());
  entity.CopyComponentTo(nullptr);
  EXPECT_THROW(entity.CopyTo(clone, true, std::array{game.TotalComponents()}), std::out_of_range);
}

TEST_F(ContextsTest, UniqueComponents) {
  EXPECT_FALSE(game.PlayerEntity());
  EXPECT_THROW((void)game.PlayerEntity()->IsPlayer(), VarnetException);
  // Clearing a flag that nobody has is no error, setting it creates the entity, setting it again
  // keeps that one, and clearing it destroys the entity.
  game.IsPlayer(false);
  game.IsPlayer(true);
  GameEntity* player = game.PlayerEntity();
  game.IsPlayer(true);
  ASSERT_EQ(game.PlayerEntity(), player);
  EXPECT_TRUE(player->IsPlayer());
  game.IsPlayer(false);
  EXPECT_FALSE(player->IsEnabled());

  CraftContext& craft = contexts.Craft();
  EXPECT_FALSE(craft.Allowed());
  auto recipes = std::make_shared<foundation::OrderedSet<foundation::GlobalId>>();
  craft.ReplaceAllowed(recipes);
  EXPECT_EQ(craft.Allowed()->Set, recipes);
  try {
    craft.SetAllowed(recipes);
    FAIL();
  } catch (const VarnetException& exception) {
    EXPECT_STREQ(exception.what(),
                 "Could not set Allowed!\nCraft already has an entity with ecs.AllowedComponent!\n"
                 "Test HasAllowed first, or call ReplaceAllowed.");
  }
  craft.RemoveAllowed();
  EXPECT_FALSE(craft.HasAllowed());
}

TEST_F(ContextsTest, EntityIndices) {
  const core::Uid owner(3);
  EXPECT_TRUE(GetEntitiesWithOwner(game, owner).empty());
  entity.AddOwner(owner);
  EXPECT_EQ(GetEntitiesWithOwner(game, owner).size(), 1);
  entity.ReplaceOwner(core::Uid(4));
  EXPECT_TRUE(GetEntitiesWithOwner(game, owner).empty());

  OfferEntity& offer = contexts.Offer().CreateEntity();
  offer.AddGuid("starter");
  EXPECT_EQ(GetEntityWithGuid(contexts.Offer(), "starter"), &offer);
  // The index by guid has one place for each key, so a second "starter" is refused, while the one
  // by owner answers with a set.
  EXPECT_THROW(contexts.Offer().CreateEntity().AddGuid("starter"), EntityIndexException);

  int count = 0;
  for (const ContextBase* context : contexts.AllContexts()) {
    for (int id = 0; id < context->TotalComponents(); ++id) {
      // A context throws where a component has no index, so the ids that don't throw are the ones
      // counted.
      try {
        (void)context->GetEntityIndex(id);
        ++count;
      } catch (const ContextEntityIndexDoesNotExistException&) {
      }
    }
  }
  EXPECT_GE(count, 33);
}

TEST_F(ContextsTest, ResetEmptiesEveryContext) {
  contexts.Input().IsSingleton(true);
  contexts.Reset();
  EXPECT_FALSE(contexts.Input().IsSingleton());
  EXPECT_TRUE(game.GetEntities().empty());
  // Counting starts over: the entity of the fixture already had 0.
  EXPECT_EQ(game.CreateEntity().CreationIndex(), 0);
}

struct ContextEventsTest : ContextsTest {
  GameEventSystems events{game};
  std::vector<std::string> told;

  OnGameLevel Level(std::string name) {
    return [this, name](GameEntity&, int value) { told.push_back(name + std::to_string(value)); };
  }
  OnGameLevelRemoved LevelRemoved() {
    return [this](GameEntity&) { told.push_back("removed"); };
  }
  // What was told is emptied first, so anything a subscription told at once has to be looked at
  // before the next Update.
  std::vector<std::string> Update() {
    told.clear();
    events.Update();
    return told;
  }
};

TEST_F(ContextEventsTest, TellsTheLastValueOnce) {
  (void)entity.SubscribeLevel(Level("a"), false);
  (void)entity.SubscribeLevelRemoved(LevelRemoved(), false);
  entity.AddLevel(1);
  entity.ReplaceLevel(2);
  EXPECT_THAT(Update(), ElementsAre("a2"));
  EXPECT_THAT(Update(), ElementsAre());
  // The value is the same, yet Replace alone is reason enough to tell it.
  entity.ReplaceLevel(2);
  EXPECT_THAT(Update(), ElementsAre("a2"));
  // Removed and added again within one run reads as a change to 3; the removal is told only if the
  // component is still gone at Update.
  entity.RemoveLevel();
  entity.AddLevel(3);
  EXPECT_THAT(Update(), ElementsAre("a3"));
  entity.RemoveLevel();
  EXPECT_THAT(Update(), ElementsAre("removed"));
}

TEST_F(ContextEventsTest, SubscribingTellsTheCurrentState) {
  (void)entity.SubscribeLevel(Level("a"), true);
  (void)entity.SubscribeLevelRemoved(LevelRemoved(), true);
  // With true a listener hears at once only if the present state is the one it waits for: without
  // a Level that is the removal, with a 3 it is "b3".
  EXPECT_THAT(told, ElementsAre("removed"));
  entity.AddLevel(3);
  (void)entity.SubscribeLevel(Level("b"), true);
  (void)entity.SubscribeLevelRemoved(LevelRemoved(), true);
  EXPECT_THAT(told, ElementsAre("removed", "b3"));

  const OnGameLevel failing = [](GameEntity&, int) { throw std::runtime_error("half built"); };
  // The listener threw while it was being subscribed, so it must not stay, or the next Update
  // would throw again.
  EXPECT_THROW((void)entity.SubscribeLevel(failing, true), std::runtime_error);
  entity.ReplaceLevel(4);
  EXPECT_THAT(Update(), ElementsAre("a4", "b4"));
}

TEST_F(ContextEventsTest, HandlesEndTheirSubscriptionOnly) {
  auto a = entity.SubscribeLevel(Level("a"), false);
  auto b = entity.SubscribeLevel(Level("b"), false);
  (void)entity.SubscribeLevel(Level("c"), false);
  a.Dispose();
  a.Dispose();
  entity.AddLevel(1);
  // The last listener took the place of a, so c is told before b, and the second Dispose of a
  // didn't take c away. The order of subscribing can't be relied on after a Dispose.
  EXPECT_THAT(Update(), ElementsAre("c1", "b1"));

  // The object serves another entity by then.
  entity.Destroy();
  GameEntity& next = game.CreateEntity();
  ASSERT_EQ(&next, &entity);
  auto d = next.SubscribeLevel(Level("d"), false);
  b.Dispose();
  next.AddLevel(2);
  EXPECT_THAT(Update(), ElementsAre("d2"));
  d.Dispose();
  EXPECT_FALSE(next.HasGameLevelListener());
}

TEST(ContextEvents, HandlesOutliveTheirContext) {
  engine::Subscription handle;
  {
    Contexts contexts;
    handle = contexts.Game().CreateEntity().SubscribeClean([](GameEntity&) {}, false);
  }
  // The entity is gone with its context, and Dispose must notice that instead of reaching for it.
  handle.Dispose();
}

// A listener may destroy, silence or change what comes later in the same run.
TEST_F(ContextEventsTest, ListenersMayDisturbTheRun) {
  GameEntity& second = game.CreateEntity();
  GameEntity& third = game.CreateEntity();
  (void)entity.SubscribePrice(
      [&](GameEntity& changed, const foundation::ArrayRef<config::CurrencyAmount>& price) {
        // The price is taken away while its listener is being told, but the array that was handed
        // in must still have its 2 elements below.
        changed.RemovePrice();
        second.Destroy();
        third.RemovePrice();
        told.push_back(std::to_string(price.Length()));
      },
      false);
  const OnGamePrice never = [&](GameEntity&, const auto&) { told.push_back("never"); };
  for (GameEntity* other : {&second, &third}) (void)other->SubscribePrice(never, false);
  for (GameEntity* any : {&entity, &second, &third}) any->AddPrice({{5, 10}, {6, 1}});
  EXPECT_THAT(Update(), ElementsAre("2"));
}

TEST_F(ContextsTest, AnyEventsReachListenersElsewhere) {
  CraftContext& craft = contexts.Craft();
  CraftEventSystems events(craft);
  CraftEntity* told = nullptr;
  (void)craft.CreateEntity().SubscribeAnyFastest([&](CraftEntity& order) { told = &order; }, true);
  // Nothing was the fastest when the listener subscribed, so its true told nothing. The flag is
  // told in Update, with the entity that has it and not the one that listens.
  CraftEntity& order = craft.CreateEntity();
  order.IsFastest(true);
  EXPECT_EQ(told, nullptr);
  events.Update();
  EXPECT_EQ(told, &order);
}

TEST_F(ContextsTest, LateEventsAreToldInTheirOwnPhase) {
  MarkerEventSystems events(contexts.Marker());
  MarkerEntity& marker = contexts.Marker().CreateEntity();
  int told = 0;
  (void)marker.SubscribeOnScreen([&](MarkerEntity&) { ++told; }, false);
  marker.IsOnScreen(true);
  events.Update();
  EXPECT_EQ(told, 0);
  events.LateUpdate();
  EXPECT_EQ(told, 1);
}

TEST_F(ContextsTest, CleanupDestroysTheFlagged) {
  GameCleanupSystems cleanup(game);
  GameEntity& spared = game.CreateEntity();
  GameEntity& second = game.CreateEntity();
  GameEntity& late = game.CreateEntity();
  for (GameEntity* flagged : {&entity, &second, &spared}) flagged->IsDestroyed(true);
  spared.IsDestroyed(false);
  // While the first is being destroyed, the second, flagged as well, is destroyed and a new one is
  // flagged. The run must pass over the one and leave the other for the next Cleanup.
  entity.OnBeforeDestroyEntity().AddListener([&](Entity&) {
    second.Destroy();
    late.IsDestroyed(true);
  });
  cleanup.Cleanup();
  EXPECT_FALSE(entity.IsEnabled());
  EXPECT_FALSE(second.IsEnabled());
  EXPECT_TRUE(spared.IsEnabled());
  EXPECT_TRUE(late.IsEnabled());
  cleanup.Cleanup();
  EXPECT_FALSE(late.IsEnabled());

  WeaponCleanupSystems weapons(contexts.Weapon());
  WeaponEntity& weapon = contexts.Weapon().CreateEntity();
  weapon.IsTryEquip(true);
  weapons.Cleanup();
  EXPECT_FALSE(weapon.IsTryEquip());
}

}  // namespace ecs
