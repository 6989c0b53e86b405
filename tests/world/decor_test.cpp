// Furniture that is ordered comes after its time, is paid out once, and no order is lost or stuck.
#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/entity_link.h"
#include "tests/world/standing_fixture.h"
#include "world/decor/decor_slot_systems.h"
#include "world/decor/decor_slot_view.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"

namespace world {
namespace {

using ecs::GameEntity;
using foundation::GlobalId;
using testing::ElementsAre;

// Unknown is kept out of the blueprint table on purpose, to stand for an order whose blueprint is
// gone.
constexpr GlobalId Porch = 20, Chair = 30, Stool = 31, Unknown = 99;

// Stands in for the slot's model in the level. It keeps a list of what was placed instead of
// showing it, so a test sees both which visual came and how often.
struct DecorPlace final : core::EntityPresent, IDecorSlotView {
  GlobalId DecorSlotId() const override { return Porch; }
  core::EntityPresent& Present() override { return *this; }
  void Place(const std::string& visualId) override { furniture.push_back(visualId); }
  void ShowKind(const std::string&) override {}
  std::vector<std::string> furniture;

 protected:
  // A slot restored from a save already has its primary id and may have other components, hence
  // TryAdd and Replace where a plain Add would be a second one.
  void OnBeforeSubscribe(GameEntity& entity, engine::SubscriptionSet&) override {
    entity.AddLinkable(this);
    entity.AddTransform(Transform());
    entity.ReplacePosition(Transform().Position());
    entity.TryAddPrimaryGlobalId(Porch);
    entity.IsDecorSlotPresent(true);
  }
};

// Counts only the player's surface, which is the one that has to change when something is put in
// the slot.
struct Surfaces : INavigationService {
  void BuildAllNavMesh() override {}
  void UpdateTrajectoryNavMesh() override {}
  void UpdatePlayerNavMesh() override { ++updates; }
  int updates = 0;
};

struct DecorTest : StandingTest {
  DecorTest() {
    slots.Data.dict.Add(Porch, {"porch", "Chair"});
    blueprints.Data.dict.Add(Chair, {.id = Chair,
                                     .name = "chair",
                                     .orderTimeS = 60,
                                     .reduceTimePerAdS = 20,
                                     .rewardAmounts = {{Stone, 7}},
                                     .visualId = "chair"});
    // Names no order time and no reward, unlike the chair. Its visual is the chair's, so visualId
    // and name are separate things.
    blueprints.Data.dict.Add(Stool, {.id = Stool, .name = "stool", .visualId = "chair"});
    holder.Value(engine::NewObject("Location").AddComponent<LocationView>());
    player.IsPlayer(true);
    // The systems run in this order within a frame: time passes first, then finished countdowns
    // and progress are handled, and the commands to speed up and unpack come after. The members
    // are declared further down but exist by the time this body runs.
    more.Add(countdown).Add(ready).Add(progress).Add(ordered).Add(speedUp).Add(unlock);
    more.Add(unpack).Add(complete);
  }
  // What was saved of the slot, if anything, before the level starts.
  GameEntity& Saved(GlobalId blueprint, float share) {
    GameEntity& saved = game.CreateEntity();
    saved.AddPrimaryGlobalId(Porch);
    saved.IsDecorSlotPresent(true);
    saved.AddBlueprintId(blueprint);
    saved.AddProgress(share);
    // Marks the slot as restored. Without a countdown of its own, it leaves the remaining time to
    // be worked out from its progress.
    saved.IsLoaded(true);
    return saved;
  }
  GameEntity& Start() {
    engine::SceneObject& object = engine::NewObject("Slot");
    object.AddComponent<core::EntityLink>();
    place = object.AddComponent<DecorPlace>();
    // Runs after the model exists, since this step ties models to entities. A test that needs a
    // saved slot calls Saved before Start.
    initialize.Initialize();
    return *place->Entity();
  }
  // Puts on the slot the three components that make up a running order: the full time, no progress
  // yet, and the blueprint they belong to.
  void Order(GameEntity& slot, GlobalId blueprint) {
    slot.AddCountdown(blueprints.Get(blueprint).orderTimeS);
    slot.AddProgress(0);
    slot.AddBlueprintId(blueprint);
  }

  GameEntity& player = NewCharacter({});
  ecs::MissionContext& missions = contexts.Mission();
  config::DecorSlotBase slots{appConfig};
  config::BlueprintBase blueprints{appConfig};
  LocationViewHolder holder;
  Surfaces surfaces;
  engine::Ref<DecorPlace> place;

  InitializeDecorSlotSystem initialize{game, holder, slots, blueprints};
  CountdownGameSystem countdown{game, contexts.Attribute(), time};
  CountdownRemovedDecorSlotSystem ready{game, slots, blueprints};
  ProgressDecorSlotSystem progress{game, blueprints};
  SetBlueprintDecorSlotSystem ordered{game, surfaces};
  SpeedUpDecorSlotCommandSystem speedUp{buffer, game, missions, blueprints};
  UnlockDecorSlotSystem unlock{game};
  UnpackDecorSlotCommandSystem unpack{buffer, game, currencyService, drops, ads, slots, blueprints};
  CompleteDecorSlotSystem complete{game, blueprints, surfaces};
};

TEST_F(DecorTest, FurnitureIsOrderedAwaitedAndUnpackedOnce) {
  GameEntity& slot = Start();
  EXPECT_TRUE(slot.IsLocked() && slot.IsIgnoreInteracting());
  slot.IsLocked(false);
  Frame();
  EXPECT_FALSE(slot.IsIgnoreInteracting());

  Order(slot, Chair);
  // 15 of 60 seconds make a progress of 0.25 and leave 45.
  Frames(15);
  EXPECT_TRUE(slot.IsIgnoreInteracting());
  EXPECT_NEAR(slot.Progress()->Value, 0.25f, 0.01f);
  // Each command takes 20 seconds off: 45, 25, 5, and then 0 rather than -15. The tolerance allows
  // for the time that the frames themselves take.
  for (const float left : {25.0f, 5.0f, 0.0f}) {
    core::CreateDecorSlotSpeedUp(buffer, Porch);
    Frame();
    EXPECT_NEAR(slot.HasCountdown() ? slot.Countdown()->Seconds : 0, left, 0.2f);
  }
  Frame();
  EXPECT_FALSE(slot.HasCountdown());
  // Ready is not the same as unpacked. Progress stands at exactly 1, but the slot isn't complete
  // and shows no furniture until somebody opens it.
  EXPECT_EQ(slot.Progress()->Value, 1);
  EXPECT_FALSE(slot.IsComplete());
  EXPECT_TRUE(place->furniture.empty());

  // Repeated taps must not pay or place anything twice: one chair and 7 stones, whatever the
  // number of commands.
  for (int tap = 0; tap < 3; ++tap) {
    core::CreateDecorSlotUnpack(buffer, Porch);
    Frames(0.5f);
  }
  EXPECT_TRUE(slot.IsComplete());
  EXPECT_THAT(place->furniture, ElementsAre("chair"));
  EXPECT_EQ(surfaces.updates, 2) << "for the parcel and the chair";
  EXPECT_EQ(currencyService.Get(player, Stone), 7);
  // The ad comes some time after unpacking. After the three taps it is still outstanding, and four
  // seconds later it has been shown exactly once.
  EXPECT_TRUE(ads.places.empty());
  Frames(4);
  EXPECT_THAT(ads.places, ElementsAre("ad_interstitial_decor_set"));
}

TEST_F(DecorTest, OrdersGoOnAfterARestart) {
  Saved(Chair, 0.25f);
  GameEntity& slot = Start();
  // A quarter was done, so 60 × (1 - 0.25) = 45 seconds remain.
  EXPECT_FLOAT_EQ(slot.Countdown()->Seconds, 45);
  EXPECT_FALSE(slot.IsLocked());
  // During the tutorial a single command ends the whole wait, where it would otherwise take off
  // just 20 of the 45 seconds.
  missions.IsTutorialActive(true);
  core::CreateDecorSlotSpeedUp(buffer, Porch);
  Frames(0.2f);
  EXPECT_FALSE(slot.HasCountdown());
  EXPECT_EQ(slot.Progress()->Value, 1);
}

TEST_F(DecorTest, UnpackedFurnitureStandsThereAgain) {
  // The complete flag tells this apart from an order that is ready but still packed, which also
  // has a progress of 1. The model must be placed again because the level starts empty.
  Saved(Chair, 1).IsComplete(true);
  const GameEntity& slot = Start();
  Frames(0.2f);
  EXPECT_THAT(place->furniture, ElementsAre("chair"));
  EXPECT_TRUE(slot.IsIgnoreInteracting());
  EXPECT_FALSE(slot.HasCountdown());
}

TEST_F(DecorTest, AnOrderThatLeftTheTablesFreesItsSlot) {
  // Nothing can finish this order, as its blueprint has no entry. The slot drops all three order
  // components and is locked again, so it can take a new order later.
  Saved(Unknown, 0.5f).AddCountdown(9);
  const GameEntity& slot = Start();
  EXPECT_TRUE(log.Has("[InitializeDecorSlotSystem] An order waits for its unknown blueprint: 99"));
  Frames(0.2f);
  EXPECT_TRUE(slot.IsLocked());
  EXPECT_FALSE(slot.HasBlueprintId() || slot.HasCountdown() || slot.HasProgress());
}

TEST_F(DecorTest, WhatTakesNoTimeIsReadyAtOnce) {
  GameEntity& slot = Start();
  slot.IsLocked(false);
  // The countdown starts at the stool's default order time, and two frames are enough to get from
  // there to ready.
  Order(slot, Stool);
  Frame();
  Frame();
  EXPECT_FALSE(slot.HasCountdown());
  EXPECT_EQ(slot.Progress()->Value, 1);
}

}  // namespace
}  // namespace world
