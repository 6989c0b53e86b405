// What bars the way is paid for and cleared once, what is broken is repaired once, and no reward is
// lost.
#include "config/blockages_base.h"
#include "config/repairable_base.h"
#include "runtime/core/entity_link.h"
#include "tests/world/standing_fixture.h"
#include "world/blockages/blockage_systems.h"
#include "world/blockages/blockage_view.h"
#include "world/interaction/interactable_actions.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"
#include "world/payment/currency_drop_place_values.h"
#include "world/repairables/repairable_systems.h"
#include "world/repairables/repairable_view.h"

namespace world {
namespace {

using ecs::GameEntity;
using foundation::GlobalId;
using testing::ElementsAre;

// Unknown is never entered in the blockages' data.
constexpr GlobalId Gate = 20, Mailbox = 30, Unknown = 99;

struct Gates final : core::EntityPresent, IBlockageView {
  GlobalId id = Gate;
  GlobalId BlockageId() const override { return id; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(GameEntity& entity, engine::SubscriptionSet&) override {
    entity.AddTransform(Transform());
    entity.ReplacePosition(Transform().Position());
    // Only tried, because a saved entity that the view is joined to already has its id.
    entity.TryAddPrimaryGlobalId(id);
    entity.IsBlockagePresent(true);
  }
};

struct BrokenThing final : core::EntityPresent, IRepairableView {
  // Its values are empty until a test sets them, which has to happen before the repairables are
  // initialized.
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  GlobalId RepairsObjectId() const override { return Mailbox; }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(GameEntity& entity, engine::SubscriptionSet&) override {
    entity.AddTransform(Transform());
    entity.ReplacePosition(Transform().Position());
    entity.TryAddPrimaryGlobalId(Mailbox);
    entity.IsRepairablePresent(true);
  }
};

// Counts the full rebuilds, since a cleared way should cause exactly one.
struct Surfaces : INavigationService {
  void BuildAllNavMesh() override { ++builds; }
  void UpdateTrajectoryNavMesh() override {}
  void UpdatePlayerNavMesh() override {}
  int builds = 0;
};

// Notes the begin and end of interactions in order, so that a test can compare the whole sequence.
struct Body : IInteractableActionHandler {
  EInteractableActions Type() const override { return EInteractableActions::Interact; }
  void Begin(GameEntity&) override { told.emplace_back("begin"); }
  void End(GameEntity&) override { told.emplace_back("end"); }
  std::vector<std::string> told;
};

struct ObstaclesTest : StandingTest {
  ObstaclesTest() {
    // The gate costs 25 Money and gives 20 Stone. The mailbox costs no money, takes 1 s to repair
    // and gives 7 Stone.
    blockagesBase.Data.dict.Add(Gate, {"gate", {{Money, 25}}, {{Stone, 20}}});
    repairableBase.Data.dict.Add(Mailbox, {{Stone, 7}, 1});
    holder.Value(engine::NewObject("Location").AddComponent<LocationView>());
    // The repair is processed before its completion is checked, and the character's actions come
    // last.
    more.Add(repairProcess).Add(completeRepairable).Add(actions);
    // Without a model the piles wouldn't stay.
    loot.Deactivate();
    currencyService.Add(player, config::CurrencyAmount{Money, 100});
  }
  template <class T>
  T& New() {
    engine::SceneObject& object = engine::NewObject("Obstacle");
    object.AddComponent<core::EntityLink>();
    return object.AddComponent<T>();
  }
  // An entity as loading would leave it. It has to exist before the initializing system runs, so
  // that the view is joined to it and not to a new one.
  GameEntity& Saved(GlobalId id) {
    GameEntity& saved = game.CreateEntity();
    saved.AddPrimaryGlobalId(id);
    saved.IsLoaded(true);
    return saved;
  }
  // Lies at the origin, where the player stands from the start, so paying begins as soon as the
  // owner has a price. The filter takes only what that price asks for.
  void AddPayZone(const GameEntity& owner) {
    GameEntity& zone = NewInteractable({});
    zone.AddOwner(owner.Uid()->Value);
    zone.AddCurrencyDropPlace(std::make_shared<CurrencyDropPlaceValues>());
    zone.CurrencyDropPlace()->Value->currencyFilter = ECurrencyDropFilter::OwnerPrice;
  }
  void Run(float seconds) {
    // Time goes by in slices of 0.05 s, so Run(0.5f) makes 10 passes. The bound just above 0 keeps
    // a rounding remainder from adding another. Payments happen in Frame, so clear sees them in
    // the next pass.
    for (; seconds > 0.001f; seconds -= 0.05f) {
      unlock.Update();
      clear.Update();
      Frame();
    }
  }
  int64_t Held(GlobalId id) { return currencyService.Get(player, id); }
  int64_t OnGround() {
    int64_t sum = 0;
    for (const GameEntity& pile : groups.GetCurrencyLoot()) sum += pile.CurrencyLoot()->Value.value;
    return sum;
  }

  GameEntity& player = [this]() -> GameEntity& {
    GameEntity& character = NewCharacter({});
    character.IsPlayer(true);
    return character;
  }();
  config::BlockagesBase blockagesBase{appConfig};
  config::RepairableBase repairableBase{appConfig};
  LocationViewHolder holder;
  Surfaces surfaces;
  Body body;

  BlockageInitializeSystem initializeBlockages{game, holder, blockagesBase, surfaces};
  BlockageUnlockSystem unlock{game, blockagesBase};
  BlockageCompleteByPriceSystem clear{game, currencyService, drops, ads, blockagesBase, surfaces};
  RepairableInitializeSystem initializeRepairables{game, holder, repairableBase};
  RepairableInteractProcessor repair;
  ProcessInteractingSystem repairProcess{game, {&repair}};
  CompleteRepairableSystem completeRepairable{game, repairableBase, currencyService, drops};
  InteractableActionCharacterGameSystem actions{game, {&body}};
};

TEST_F(ObstaclesTest, TheWayIsPaidForOnceItIsUnlocked) {
  // Both views are made before the initialization, which has to skip the unknown one with a
  // message and still set up the other.
  Gates &present = New<Gates>(), &unknown = New<Gates>();
  unknown.id = Unknown;
  initializeBlockages.Initialize();
  EXPECT_TRUE(log.Has("[BlockageInitializeSystem] No blockage with id: 99"));
  EXPECT_FALSE(unknown.Entity());
  GameEntity& gate = *present.Entity();
  AddPayZone(gate);
  Run(3);
  // The player stood in the pay zone for 3 s, but a locked gate has no price and takes nothing.
  EXPECT_EQ(Held(Money), 100);

  gate.IsLocked(false);
  Run(4);
  EXPECT_TRUE(gate.IsComplete());
  EXPECT_FALSE(gate.HasPrice() || gate.IsCurrencyDropActive());
  EXPECT_EQ(Held(Money), 75);
  // The 25 paid are used up and don't stay in the gate's own wallet.
  EXPECT_EQ(currencyService.Get(gate, Money), 0);
  EXPECT_EQ(Held(Stone), 20);
  EXPECT_EQ(surfaces.builds, 1);
  EXPECT_EQ(ads.places.size(), 1u);
}

TEST_F(ObstaclesTest, RewardsThatDontFitLieOnTheGround) {
  // Only 5 of the 20 stones fit, so the rest must lie in piles; the sum shows that none is lost or
  // doubled.
  economy::SetLimit(currencyService.GetOrCreateWallet(player), Stone, 5);
  Saved(Gate);
  const GameEntity& gate =
      (New<Gates>(), initializeBlockages.Initialize(), *GetEntityWithPrimaryGlobalId(game, Gate));
  AddPayZone(gate);
  Run(4);
  EXPECT_TRUE(gate.IsComplete()) << "saved unlocked, so it has its price at once";
  EXPECT_EQ(Held(Stone) + OnGround(), 20);
  EXPECT_GT(OnGround(), 0);
}

TEST_F(ObstaclesTest, ClearedWaysStayOpen) {
  Saved(Gate).IsComplete(true);
  const Gates& present = New<Gates>();
  initializeBlockages.Initialize();
  // The rebuild comes from the initialization itself, as no payment will follow to cause it.
  EXPECT_EQ(surfaces.builds, 1);
  AddPayZone(*present.Entity());
  Run(3);
  EXPECT_FALSE(present.Entity()->HasPrice());
  // The player stands in the zone, but a cleared gate asks for nothing.
  EXPECT_EQ(Held(Money), 100);
}

TEST_F(ObstaclesTest, StandingAtABrokenThingRepairsItOnce) {
  BrokenThing& present = New<BrokenThing>();
  present.interactable.values = std::make_shared<InteractableValues>();
  present.interactable.values->interactType = EInteractType::Timeout;
  initializeRepairables.Initialize();
  GameEntity& mailbox = *present.Entity();
  Run(0.5f);
  Walk(player, {9, 0, 0});
  Run(2);
  // The exchange empties the list, so the check further down sees only the second visit.
  EXPECT_THAT(std::exchange(body.told, {}), ElementsAre("begin", "end"));
  EXPECT_FALSE(mailbox.IsComplete());
  Walk(player, {});
  // 0.5 + 0.8 = 1.3 passes the 1 s, which 0.8 alone would not.
  Run(0.8f);
  EXPECT_TRUE(mailbox.IsComplete()) << "he went on where he stopped";
  EXPECT_EQ(Held(Stone), 7);
  Run(3);
  // He still stands there, but the reward comes once, and the finished interaction has ended
  // without his leaving.
  EXPECT_EQ(Held(Stone), 7);
  EXPECT_THAT(body.told, ElementsAre("begin", "end"));
  EXPECT_FALSE(player.HasInteracting());
}

TEST_F(ObstaclesTest, AHalfDoneRepairGoesOnAfterARestart) {
  GameEntity& mailbox = Saved(Mailbox);
  // Starts at 0.6: 0.2 s more make 0.8, which is not enough, and another 0.5 make 1.3.
  mailbox.AddInteractableProgress(0.6f);
  BrokenThing& present = New<BrokenThing>();
  present.interactable.values = std::make_shared<InteractableValues>();
  present.interactable.values->interactType = EInteractType::Timeout;
  initializeRepairables.Initialize();
  Run(0.2f);
  EXPECT_FALSE(mailbox.IsComplete());
  Run(0.5f);
  EXPECT_TRUE(mailbox.IsComplete());
}

TEST_F(ObstaclesTest, RepairedThingsStayWhole) {
  GameEntity& mailbox = Saved(Mailbox);
  mailbox.IsComplete(true);
  New<BrokenThing>().interactable.values = std::make_shared<InteractableValues>();
  initializeRepairables.Initialize();
  Run(2);
  // The saved mailbox is joined to its view but closed to interaction, so standing there brings
  // neither a begin nor a second reward.
  EXPECT_TRUE(mailbox.IsRepairablePresent() && mailbox.IsIgnoreInteracting());
  EXPECT_EQ(Held(Stone), 0);
  EXPECT_THAT(body.told, ElementsAre());
}

}  // namespace
}  // namespace world
