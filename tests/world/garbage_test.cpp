// Junk: what it spills, what stays of it, and what its groups know.
#include "combat/attributes.h"
#include "config/attributes_base.h"
#include "config/garbage_base.h"
#include "config/target_group.h"
#include "config/weapons_base.h"
#include "economy/currency_drop_service.h"
#include "engine/transform.h"
#include "runtime/contexts/action_context.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/entity_link.h"
#include "services/ads_service.h"
#include "tests/world/world_fixture.h"
#include "world/garbage/garbage_group.h"
#include "world/garbage/outside_garbage_systems.h"
#include "world/garbage/outside_garbage_view.h"
#include "world/garbage/spilled_currency.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"

namespace world {
namespace {

using config::CurrencyAmount;
using foundation::GlobalId;
using testing::ElementsAre;

// The crate and its attributes have ids of their own, as they come from two different tables.
constexpr GlobalId Wood = 1, Crate = 10, CrateAttributes = 11, Hammer = 12;

struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// A bare crate from the level that counts its highlights. A test can change id before Start to get
// a piece the tables don't know.
struct Piece final : core::EntityPresent, IOutsideGarbageView {
  GlobalId id = Crate;
  int highlights = 0;

  GlobalId Id() const override { return id; }
  core::EntityPresent& Present() override { return *this; }
  void OnHighlight() override { ++highlights; }
  void OnUnhighlight() override {}

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    entity.AddLinkable(this);
    entity.AddTransform(Transform());
    entity.ReplacePosition(Transform().Position());
    entity.AddGlobalId(id);
    entity.IsOutsideGarbagePresent(true);
  }
};

// Records amounts instead of making piles. The overload that must return an entity has none to
// give and aborts, so a system that takes that way stops the test.
struct Ground : economy::ICurrencyDropService {
  float GetMaxDropRadius() const override { return 1; }
  void DropOnGround(const CurrencyAmount& amount, engine::Vector3, int) override {
    dropped.push_back(amount.value);
  }
  ecs::GameEntity& DropOnGround(const CurrencyAmount&, engine::Vector3) override { std::abort(); }
  bool Move(const ecs::GameEntity&, const ecs::GameEntity&, const CurrencyAmount&) override {
    return false;
  }
  // Empties the record as it returns it, so each check sees only what fell since the one before.
  std::vector<int64_t> Take() { return std::exchange(dropped, {}); }

  std::vector<int64_t> dropped;
};

// Counts interstitials and never calls the callbacks back.
struct NoAds : services::IAdsService {
  void ShowInterstitial(std::string_view, std::function<void()>) override { ++shown; }
  void ShowRewarded(std::string_view, std::function<void()>, std::function<void()>) override {}
  int shown = 0;
};

struct Surfaces : INavigationService {
  void BuildAllNavMesh() override { ++builds; }
  void UpdateTrajectoryNavMesh() override {}
  void UpdatePlayerNavMesh() override { ++updates; }
  int builds = 0, updates = 0;
};

// Builds a level with one kind of garbage and the systems that start, spill and end it. A test
// adds pieces with NewPiece, calls Start once, then alternates Hit and Frame and reads the results
// from the fakes. Changes to the tables or to health have to come before Start.
struct GarbageTest : WorldTest {
  GarbageTest() {
    // Each crate holds 100 wood, of which a fifth is kept back until it breaks for good.
    garbageBase.Data.garbageById.Add(Crate, {"crate", CrateAttributes, 0.2f, 3, 2, {{Wood, 100}}});
    attributesBase.Data.dict.Add(CrateAttributes, {config::ETargetGroup::Garbage, 2, 100});
    auto& location = engine::NewObject("Location").AddComponent<LocationView>();
    location.playerNavMeshSurface = location.trajectoryNavigation =
        location.Owner().AddComponent<engine::NavMeshSurface>();
    holder.Value(location);
  }
  Piece& NewPiece() {
    engine::SceneObject& object = engine::NewObject("Crate");
    object.AddComponent<core::EntityLink>();
    return object.AddComponent<Piece>();
  }
  // Attributes come between the two systems.
  void Start() {
    initialize.Initialize();
    // Takes the place of the system that would make the attributes. Entities that already have
    // some under their uid are skipped, and the others start with the fixture's health out of 100.
    for (ecs::GameEntity& garbage : game.GetGroup(ecs::GameMatcher::AttributeId()).GetEntities()) {
      if (GetEntityWithUid(attributes, garbage.Uid()->Value)) continue;
      ecs::AttributeEntity& entity = attributes.CreateEntity();
      entity.AddUid(garbage.Uid()->Value);
      Add(entity, combat::EAttributeType::HealthMax, 100);
      entity.AddHealth(health);
    }
    initializeDrops.Initialize();
    // A first pass over the starting health, so that later frames spill only for damage done after
    // Start.
    byHealth.Update();
  }
  // Health lives in the attribute context and the dead flag in the game context, so both are
  // looked up by uid. The flag is set here because no system in this fixture turns zero health
  // into death.
  void Hit(const ecs::GameEntity& garbage, float left) {
    GetEntityWithUid(attributes, garbage.Uid()->Value)->ReplaceHealth(left);
    if (left <= 0) GetEntityWithUid(game, garbage.Uid()->Value)->IsDead(true);
  }
  // What a piece still holds has to be spilled before the last system ends it. The walkable system
  // isn't part of this; its test calls it directly.
  void Frame() {
    byHealth.Update();
    onDead.Update();
    dead.Update();
  }

  float health = 100;  // at the start
  PackagedOnly packaged;
  config::GarbageBase garbageBase{packaged};
  config::AttributesBase attributesBase{packaged};
  config::WeaponsBase weaponsBase{packaged};
  ecs::AttributeContext& attributes = contexts.Attribute();
  LocationViewHolder holder;
  Ground ground;
  Surfaces surfaces;
  NoAds ads;
  OutsideGarbageInitializeSystem initialize{game,        contexts.Action(), holder,
                                            garbageBase, attributesBase,    surfaces};
  OutsideGarbageDropInitializeSystem initializeDrops{game, attributes, garbageBase};
  OutsideGarbageWalkableInitializeSystem walkable{contexts.Weapon(), game, weaponsBase,
                                                  attributesBase, surfaces};
  DropCurrencyByHealthSystem byHealth{attributes, game, ground};
  DropCurrencyOnDeadSystem onDead{game, ground};
  DeadOutsideGarbageSystem dead{game, garbageBase, surfaces, ads};
};

TEST_F(GarbageTest, SpillsWhatItHoldsAsItBreaks) {
  Piece &first = NewPiece(), &second = NewPiece();
  Start();
  Hit(*first.Entity(), 50);
  Hit(*second.Entity(), 75);
  Frame();
  // The 80 wood not kept back fall in step with the lost health: half of it gives 40, a quarter
  // gives 20.
  EXPECT_THAT(ground.Take(), ElementsAre(40, 20));
  // The same health once more must spill nothing, because only new damage counts.
  Hit(*first.Entity(), 50);
  Frame();
  EXPECT_THAT(ground.Take(), ElementsAre());
  Hit(*first.Entity(), 0);
  Hit(*second.Entity(), 0);
  Frame();
  // The first had 40 left and the second 60, and each adds the 20 that were kept.
  EXPECT_THAT(ground.Take(), ElementsAre(60, 80)) << "the rest, and what was kept for the end";
  // Two crates broke in the same frame, but there is one ad and one update of the navigation.
  EXPECT_EQ(ads.shown, 1);
  EXPECT_EQ(surfaces.updates, 1);
}

TEST_F(GarbageTest, HalfBrokenBeforeItHoldsWhatIsLeft) {
  config::GarbageVo& kind = garbageBase.Data.garbageById.At(Crate);
  kind.currencies = {{Wood, 7}};
  kind.finalDropPercent = 0;
  // At 33 of 100 health, 67 percent is gone: 7 × 0.67 = 4.69, rounded down to 4, leaving 3. Start
  // itself drops nothing, as those 4 count as spilled already.
  health = 33;
  const Piece& piece = NewPiece();
  Start();
  EXPECT_THAT(ground.Take(), ElementsAre());
  Hit(*piece.Entity(), 0);
  Frame();
  EXPECT_THAT(ground.Take(), ElementsAre(3)) << "4 were spilled on the way to a third";
}

TEST_F(GarbageTest, NothingNewLiesWhereItIsTidy) {
  constexpr GlobalId Cleared = 1, Waiting = 2;
  auto done = std::make_shared<foundation::OrderedSet<GlobalId>>();
  done->Add(Cleared);
  // Holds the actions that are already done. A group whose action is in this set loses its pieces
  // at the start, while the one still waiting keeps them.
  contexts.Action().CreateEntity().AddGlobalIdSet(done);
  std::vector<engine::Ref<Piece>> pieces;
  for (const GlobalId action : {Cleared, Waiting}) {
    pieces.push_back(NewPiece());
    auto& group = engine::NewObject("Group").AddComponent<GarbageGroup>();
    group.actionId = action;
    group.outsideGarbages = {pieces.back()->Owner()};
  }
  Start();
  // Destroyed objects go at the end of a step, so the references turn empty only after it.
  app.Step(0.1f);
  EXPECT_FALSE(pieces[0]);
  EXPECT_TRUE(pieces[1]);
}

TEST_F(GarbageTest, StaysBrokenAndIsFoundByItsPlaceInTheLevel) {
  const engine::Ref<Piece> broken = NewPiece(), whole = NewPiece(), unknown = NewPiece();
  unknown->id = 99;
  ecs::GameEntity& saved = game.CreateEntity();
  // The save carries only an index and no garbage id, so the place among the pieces is all there
  // is to match by. Index 0 is the first piece, which therefore goes, and the next one gets index
  // 1.
  saved.AddIndex(0);
  saved.IsOutsideGarbagePresent(true);
  saved.IsComplete(true);
  Start();
  // An id without an entry is logged and gets no entity, and the other pieces still start
  // normally.
  EXPECT_TRUE(log.Has("[OutsideGarbageInitializeSystem] Cannot initialize garbage with id '99'"));
  app.Step(0.1f);
  EXPECT_FALSE(broken);
  EXPECT_EQ(whole->Entity()->Index()->Value, 1);
  EXPECT_EQ(unknown->Entity(), nullptr);
}

TEST_F(GarbageTest, TheWayLeadsThroughWhatAToolCanBreak) {
  weaponsBase.Data.weaponById.Add(Hammer, {});
  auto& levels = weaponsBase.Data.weaponById.At(Hammer).array;
  levels = std::vector<config::WeaponLevelVo>(2);
  // Both levels target garbage, so the group alone doesn't explain the result: the crate becomes
  // walkable only when the tool reaches level 2.
  for (config::WeaponLevelVo& level : levels) level.targetGroups = {config::ETargetGroup::Garbage};
  const Piece& piece = NewPiece();
  Start();
  ecs::WeaponEntity& tool = contexts.Weapon().CreateEntity();
  for (const int level : {1, 2}) {
    tool.ReplaceLevel(level);
    tool.ReplaceWeaponId(Hammer);
    walkable.Update();
    EXPECT_EQ(piece.Entity()->IsWalkable(), level == 2);
  }
}

TEST_F(GarbageTest, GroupsEndWithTheLastOrTheFirstPiece) {
  const engine::Ref<Piece> first = NewPiece(), second = NewPiece();
  auto& group = engine::NewObject("Group").AddComponent<GarbageGroup>();
  // An empty group answers like any other empty set: all of its pieces are gone, but not any one
  // of them.
  EXPECT_TRUE(group.IsDestroyAll());
  EXPECT_FALSE(group.IsDestroyAny());
  group.outsideGarbages = {first->Owner(), second->Owner()};
  Start();
  const auto ends = [&] { return std::pair(group.IsDestroyAny(), group.IsDestroyAll()); };
  EXPECT_EQ(ends(), std::pair(false, false));
  // A piece counts as gone in two ways, by being complete or by its object being destroyed. The
  // first is complete and the second is destroyed below.
  first->Entity()->IsComplete(true);
  EXPECT_EQ(ends(), std::pair(true, false));
  engine::Destroy(second->Owner());
  app.Step(0.1f);
  EXPECT_EQ(ends(), std::pair(true, true));
  // With highlighting switched off, the group must not pass the call on to its pieces.
  group.useHighlight = false;
  group.OnHighlighted();
  EXPECT_EQ(first->highlights, 0);
}

}  // namespace
}  // namespace world
